using Tesk.Core.GlobalManager;
using Tesk.DataStructures.Variables;
using Tesk.Saving;

namespace Tesk.GameServices.CloudSave.SyncTriggers;

/// <summary>When the player has changed one of some saves, such as his name.</summary>
public sealed class SavesSyncTrigger : ADelayedSyncTrigger
{
    public List<AVariable> _Saves = [];

    private IEnumerable<IPersistentDataContainer> Saves => _Saves.OfType<IPersistentDataContainer>();

    public override void Register()
    {
        foreach (var save in Saves)
            save.OnDirtyChangeEvent += OnDirtyChange;
    }

    public override void Unregister()
    {
        foreach (var save in Saves)
            save.OnDirtyChangeEvent -= OnDirtyChange;

        base.Unregister();
    }

    private void OnDirtyChange(IPersistentDataContainer save, DirtyFlag previous)
    {
        // What changes before is no choice of the player, but for example the copy from the cloud.
        if (save.IsDirty && AGame.IsLoaded)
            TriggerAfterDelay();
    }
}
