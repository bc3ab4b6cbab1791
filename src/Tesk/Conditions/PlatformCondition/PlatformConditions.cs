using Engine.Device;

namespace Tesk.Conditions.PlatformCondition;

public sealed class IsAndroidCondition : ABoolCondition
{
    protected override bool GetValue() => App.Platform == AppPlatform.Android;
}

public sealed class IsIOSCondition : ABoolCondition
{
    protected override bool GetValue() => App.Platform == AppPlatform.Ios;
}
