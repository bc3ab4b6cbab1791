using Engine.Assets;
using Engine.Frames;
using Tesk.Core.GlobalManager;
using Tesk.Core.GlobalManager.Reboot;

namespace Tesk.Core.Data;

/// <summary>Authored data that is told when the game starts and ends, also when it starts anew inside one process.</summary>
public abstract class EnhancedDataAsset : DataAsset
{
    /// <summary>One asset that fails does not keep the others from starting.</summary>
    [ExecuteOnReboot(1000)]
    public static async Task OnReboot()
    {
        var assets = FindAll<EnhancedDataAsset>();
        foreach (var asset in assets)
            Guard.Call(asset.PlayModeEnded);

        await Wait.NextFrame();
        foreach (var asset in assets)
            Guard.Call(asset.PlayModeStarted);
    }

    /// <summary>Builds what the asset keeps in memory while the game runs.</summary>
    protected virtual void PlayModeStarted()
    {
    }

    protected virtual void PlayModeEnded()
    {
    }

    protected override void OnEnabled() => PlayModeStarted();

    protected override void OnDisabled() => PlayModeEnded();
}
