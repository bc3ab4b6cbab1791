using System.Diagnostics.CodeAnalysis;
using Engine.Drawing;
using Engine.Signals;

namespace Tesk.WebAssets;

/// <summary>Whether a picture from the web is there yet.</summary>
public enum DynamicSpriteState
{
    InitializedNotLoading = 0,
    Loading = 1,
    LoadedSuccessfully = 2,
    FailedToLoad = 3,
}

/// <summary>A picture that may still be on its way.</summary>
public interface IDynamicSpriteAssetController : IDisposable
{
    /// <summary>The picture or the state has changed.</summary>
    Signal OnSpriteUpdated { get; }

    DynamicSpriteState State { get; }

    bool TryGetCurrentSprite([NotNullWhen(true)] out Sprite? sprite);
}

/// <summary>A picture that is there from the start.</summary>
public sealed class ClassicDynamicSpriteAssetController(Sprite? sprite) : IDynamicSpriteAssetController
{
    public Signal OnSpriteUpdated { get; } = new();

    public DynamicSpriteState State => sprite is null ? DynamicSpriteState.FailedToLoad : DynamicSpriteState.LoadedSuccessfully;

    public bool TryGetCurrentSprite([NotNullWhen(true)] out Sprite? current)
    {
        current = sprite;
        return current is not null;
    }

    public void Dispose()
    {
    }
}
