using Engine.Device;

namespace Tesk.Conditions.PlatformCondition;

/// <summary>Whether the game's data should take this for a phone of the first family.</summary>
public sealed class IsAndroidCondition : ABoolCondition
{
    protected override bool GetValue() => App.Platform == AppPlatform.Android;
}

/// <summary>The same for phones of the second family.</summary>
public sealed class IsIOSCondition : ABoolCondition
{
    protected override bool GetValue() => App.Platform == AppPlatform.Ios;
}
