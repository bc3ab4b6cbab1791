using System.Diagnostics.CodeAnalysis;
using Engine.Assets;
using Engine.Signals;
using Tesk.ControlExpressions;
using Tesk.Core.GlobalManager;
using Tesk.DataStructures;
using Tesk.Localization;
using Tesk.Rewards;
using Tesk.Serialization;
using Tesk.View.Windows;
using Tesk.WebAssets;

namespace Tesk.News.NewsComponent;

/// <summary>Something that a news carries besides its texts.</summary>
public abstract class ANewsComponent
{
    public virtual void Initialize()
    {
    }
}

/// <summary>Does something when the player asks for it.</summary>
public interface INewsComponentWithAction
{
    /// <summary>It was done.</summary>
    Signal OnActionInvoked { get; }

    /// <returns>Whether it was done.</returns>
    bool InvokeAction(NewsInstance owner);
}

/// <summary>Also answers to a tap on the news in the list, when that opens no window.</summary>
public interface INewsComponentWithDirectAction : INewsComponentWithAction;

/// <summary>Opens its news in a window of its own.</summary>
public interface ICustomWindowNewsComponent
{
    /// <returns>False for the usual window.</returns>
    bool TryGetCustomWindowDefinition([NotNullWhen(true)] out WindowDefinition? window);
}

/// <summary>A button that leads to what the news is about.</summary>
[JsonTypeName("ControlExprNewsComp")]
public sealed class ControlExpressionNewsComponent : ANewsComponent, INewsComponentWithDirectAction, IAuthored
{
    public string _ButtonTextPlain = "";
    public LocalizedTextField? _ButtonText;
    public string _ControlExpression = "";

    public Signal OnActionInvoked { get; } = new();

    public string GetControlExpressionButtonText() => NewsTextConfig.Choose(_ButtonText, _ButtonTextPlain);

    public bool ShouldCloseWindowOnInvoke() => TryGetAction(out var action) && action!.ShouldCloseWindowOnInvoke();

    public bool InvokeAction(NewsInstance owner)
    {
        if (!InvokeControlExpression(owner))
            return false;

        OnActionInvoked.Dispatch();
        return true;
    }

    void IAuthored.Check(DataReport report, string field) => report.Require(
        Assets.All<AControlExpressionsHandler>().Exists(handler => handler.GetAction(_ControlExpression)?.HasTarget == true),
        $"{field}.{nameof(_ControlExpression)}", $"'{_ControlExpression}' leads nowhere");

    private bool InvokeControlExpression(NewsInstance owner)
    {
        if (AGame.Service<NewsManager>() is not { } news || !AGame.IsServiceRegistered<ControlExpressionsManager>())
            return false;

        if (!TryGetAction(out var action))
        {
            Debug.LogError("Invalid control expression");
            return false;
        }

        if (!action!.InvokeAction())
            return false;

        news.RecordNewsActionCompleted(owner.ID);
        return true;
    }

    private bool TryGetAction(out AControlExpressionAction? action)
    {
        action = null;
        return AGame.Service<ControlExpressionsManager>()?.TryGetExpressionAction(_ControlExpression, out action) == true;
    }
}

/// <summary>A gift that comes with a news, once.</summary>
public abstract class ARewardNewsComponent : ANewsComponent, INewsComponentWithDirectAction
{
    public Signal OnActionInvoked { get; } = new();

    public abstract IRewardInstance Reward { get; }

    public abstract bool IsAlreadyClaimed(NewsInstance owner);

    public abstract bool ClaimReward(NewsInstance owner);

    public virtual bool InvokeAction(NewsInstance owner)
    {
        if (!ClaimReward(owner))
            return false;

        OnActionInvoked.Dispatch();
        return true;
    }
}

/// <summary>A picture from the web that says everything: the news opens in a window of its own, without words.</summary>
[JsonTypeName("NewsImageOnlyWindowComp")]
public sealed class NewsImageOnlyWindowComponent : ANewsComponent
{
    public string _ImageURL = "";

    /// <summary>Fetched when somebody wants to see it.</summary>
    public IDynamicSpriteAssetController? MainImage { get; private set; }

    public override void Initialize() => MainImage = AGame.Service<WebAssetManager>()?.GetWebSprite(_ImageURL, loadInstantly: false);
}

/// <summary>Makes a news count as new again.</summary>
[JsonTypeName("NewsReminderComp")]
public sealed class NewsReminderComponent : ANewsComponent
{
    public bool _IsPeriodicReminder;
    public UTimeSpan _ReminderCycle = new();

    /// <summary>Dates without a zone are universal, as everywhere in the news.</summary>
    public List<UDateTime> _Reminders = [];

    public bool IsDue(DateTime opened, DateTime now) => _IsPeriodicReminder
        ? now - opened >= _ReminderCycle
        : _Reminders.Exists(reminder => reminder.Value.ConvertToUtc() is var date && opened <= date && date <= now);
}
