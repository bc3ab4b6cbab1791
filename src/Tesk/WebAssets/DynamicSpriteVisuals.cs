using Tesk.Core.GlobalManager;
using Tesk.Serialization;
using Tesk.Utils.VisualPresets;

namespace Tesk.WebAssets;

/// <summary>A picture that a look names by its web address.</summary>
public sealed class DynamicSpriteVisualID : ABaseVisualID;

/// <summary>The web addresses of the pictures of one look.</summary>
[JsonTypeName("DynamicSpriteVisualPreset")]
public sealed class DynamicSpriteVisualPreset : AVisualPreset<DynamicSpriteVisualID, string>
{
    public override int SortOrder => 30;
}

/// <summary>Gives displays the web pictures that a look names.</summary>
public sealed class DynamicSpriteVisualSwitcher : AVisualSwitcher<DynamicSpriteDisplay, DynamicSpriteVisualID>
{
    public override int SortOrder => 30;

    protected override void ApplyValue(DynamicSpriteDisplay target, object? value)
    {
        if (value is string address)
            target.SetDynamicSprite(AGame.Service<WebAssetManager>()?.GetWebSprite(address, loadInstantly: false));
    }
}
