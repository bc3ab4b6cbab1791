using Engine.Objects;
using Tesk.Data;
using Tesk.Localization;

namespace Tesk.CustomUI.InfoBubbles;

/// <summary>What a tap elsewhere does to a bubble.</summary>
public enum InfoBubbleCloseOnDeselectTiming
{
    OnPointerUp = 0,
    Immediately = 1,
    None = 2,
}

/// <summary>What a bubble shows, and how it closes.</summary>
public interface IInfoBubbleDefinition
{
    ITemplate? Template { get; }

    bool HideAfterTime { get; }

    InfoBubbleCloseOnDeselectTiming CloseOnDeselect { get; }

    /// <summary>Seconds of game time.</summary>
    float ShowDuration { get; }
}

/// <summary>A bubble as designed: what it is made from, and when it goes away by itself.</summary>
public class InfoBubbleDefinition : AUniqueDefinition, IInfoBubbleDefinition
{
    /// <summary>Has an <see cref="AInfoBubbleController"/> at its root.</summary>
    public ITemplate? _Template;

    public bool _HideAfterTime;
    public InfoBubbleCloseOnDeselectTiming _CloseOnDeselect;
    public float _ShowDuration = 2;

    public ITemplate? Template => _Template;

    public bool HideAfterTime => _HideAfterTime;

    public InfoBubbleCloseOnDeselectTiming CloseOnDeselect => _CloseOnDeselect;

    public float ShowDuration => _ShowDuration;
}

/// <summary>A bubble whose title and explanation are written in the data.</summary>
public sealed class SimpleInfoBubbleDefinition : InfoBubbleDefinition
{
    public LocalizedTextField _Title = new();
    public LocalizedTextField _Description = new();

    public LocalizedTextField Title => _Title;

    public LocalizedTextField Description => _Description;
}
