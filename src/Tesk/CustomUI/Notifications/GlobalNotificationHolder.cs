using Engine.Frames;
using Engine.Signals;
using Tesk.Core.Data;

namespace Tesk.CustomUI.Notifications;

/// <summary>A fixed place of the tree. Its counts begin at 0 with each start.</summary>
public sealed class GlobalNotificationHolder : EnhancedDataAsset, INotificationHolder
{
    public List<GlobalNotificationHolder> _GlobalChildHolders = [];

    private readonly List<DynamicNotificationHolder> _dynamicChildHolders = [];
    private int _ownUnseenCount;

    public Signal StateUpdatedSignal { get; } = new();

    /// <summary>Whether the player is looking: what comes now is seen at once.</summary>
    public bool IsObserved { get; set; }

    public float OwnEnabledTimestamp { get; private set; }

    /// <summary>A rise makes all of them unseen again; a fall leaves the unseen ones until nothing is left.</summary>
    public int OwnNotificationsCount
    {
        get;
        set
        {
            bool isRise = value > field;
            field = value;
            if (value == 0)
                _ownUnseenCount = 0;

            if (isRise)
            {
                OwnEnabledTimestamp = (float)Clock.SinceStart;
                if (!IsObserved)
                    _ownUnseenCount = value;
            }

            StateUpdatedSignal.Dispatch();
        }
    }

    public bool OwnNotificationEnabled
    {
        get => OwnNotificationsCount > 0;
        set => OwnNotificationsCount = value ? 1 : 0;
    }

    public int OwnUnseenCount
    {
        get => _ownUnseenCount;
        set
        {
            if (value == _ownUnseenCount || (value > _ownUnseenCount && IsObserved))
                return;

            _ownUnseenCount = value;
            StateUpdatedSignal.Dispatch();
        }
    }

    public bool OwnUnseenEnabled
    {
        get => OwnUnseenCount > 0;
        set => OwnUnseenCount = value ? 1 : 0;
    }

    public int TotalNotificationsCount =>
        OwnNotificationsCount + _GlobalChildHolders.Sum(child => child.TotalNotificationsCount) + _dynamicChildHolders.Sum(child => child.OwnNotificationsCount);

    public int TotalUnseenCount =>
        OwnUnseenCount + _GlobalChildHolders.Sum(child => child.TotalUnseenCount) + _dynamicChildHolders.Sum(child => child.OwnUnseenCount);

    /// <summary>Shows just what waits now, with nothing of it seen.</summary>
    public void Recount(int count)
    {
        OwnNotificationsCount = count;
        OwnUnseenCount = count;
    }

    /// <summary>Has the changes of the fixed children travel upwards.</summary>
    public void Initialize()
    {
        foreach (var child in _GlobalChildHolders)
            child.StateUpdatedSignal.AddListener(OnChildUpdated);
    }

    public void AddDynamicHolder(DynamicNotificationHolder holder)
    {
        _dynamicChildHolders.Add(holder);
        holder.StateUpdatedSignal.AddListener(OnChildUpdated);
    }

    public void RemoveDynamicHolder(DynamicNotificationHolder holder)
    {
        _dynamicChildHolders.Remove(holder);
        holder.StateUpdatedSignal.RemoveListener(OnChildUpdated);

        // What it counted is gone with it.
        StateUpdatedSignal.Dispatch();
    }

    private void OnChildUpdated() => StateUpdatedSignal.Dispatch();
}
