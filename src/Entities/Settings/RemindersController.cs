using Engine.Frames;
using Engine.Objects;
using Engine.Ui.Controls;
using Tesk.Core.GlobalManager;
using Tesk.Notifications;

namespace Entities.Settings;

/// <summary>Switches reminders on and off. It shows what came of it: the system may say no.</summary>
public sealed class RemindersController : Component
{
    public required Toggle _RemindersToggle;

    private static NotificationsManager? Service => AGame.Service<NotificationsManager>();

    protected override void OnActivate()
    {
        Refresh();
        _RemindersToggle.Changed.AddListener(OnChanged);
    }

    protected override void OnDeactivate() => _RemindersToggle.Changed.RemoveListener(OnChanged);

    private void OnChanged(bool isOn) => Set(isOn).Forget(nameof(RemindersController));

    private async Task Set(bool isOn)
    {
        if (Service is { } service)
            await service.TrySetEnabled(isOn);

        Refresh();
    }

    private void Refresh() => _RemindersToggle.SetSilently(Service?.IsNotificationsEnabled == true);
}
