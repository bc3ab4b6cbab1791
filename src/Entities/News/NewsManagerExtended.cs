using Tesk.CustomUI.Notifications;
using Tesk.News;

namespace Entities.News;

/// <summary>Also counts what is new at the button of the news.</summary>
public sealed class NewsManagerExtended : NewsManager
{
    public GlobalNotificationHolder? _NewNewsNotifHolder;

    protected override void UpdateNumberOfUnreadNews() => _NewNewsNotifHolder?.Recount(GetNumberOfNewNews());
}
