using System.Diagnostics.CodeAnalysis;
using Engine.Assets;
using Engine.Objects;
using Tesk.CustomUI.InfoBubbles;
using Tesk.Utils.VisualPresets;

namespace Entities.InfoBubbles;

/// <summary>A bubble whose texts and pictures are looks. Those that come later may change what earlier ones have set.</summary>
public interface IVisualInfoBubbleDefinition : IInfoBubbleDefinition
{
    IEnumerable<VisualPresetBundle> GetVisuals();
}

/// <summary>A bubble that shows the same look each time.</summary>
public sealed class VisualInfoBubbleDefinition : InfoBubbleDefinition, IVisualInfoBubbleDefinition
{
    public VisualPresetBundle? _Visual;

    public IEnumerable<VisualPresetBundle> GetVisuals() => _Visual is null ? [] : [_Visual];
}

/// <summary>Made for one showing: what the button brings along, and then what the data gives.</summary>
public sealed class DynamicVisualInfoBubbleDefinition(InfoBubbleDefinition? baseDefinition, IEnumerable<VisualPresetBundle?> visuals)
    : ARuntimeInfoBubbleDefinition(baseDefinition), IVisualInfoBubbleDefinition
{
    private readonly List<VisualPresetBundle> _visuals =
        [.. visuals.OfType<VisualPresetBundle>(), .. (baseDefinition as IVisualInfoBubbleDefinition)?.GetVisuals() ?? []];

    public override InfoBubbleCloseOnDeselectTiming CloseOnDeselect => InfoBubbleCloseOnDeselectTiming.OnPointerUp;

    public IEnumerable<VisualPresetBundle> GetVisuals() => _visuals;
}

/// <summary>Explains whatever its looks show at the moment.</summary>
public class VisualInfoBubbleButton : AInfoBubbleButton
{
    public InfoBubbleDefinition? _Definition;

    /// <summary>The button's own look.</summary>
    public VisualPresetBundle? _AdditiveVisual;

    /// <summary>The looks of the thing that the button stands for.</summary>
    public IEnumerable<VisualPresetBundle?>? DynamicAdditiveVisuals { get; set; }

    public VisualPresetBundle? DynamicAdditiveVisual
    {
        get => DynamicAdditiveVisuals?.FirstOrDefault();
        set => DynamicAdditiveVisuals = [value];
    }

    public override bool TryGetBubbleDefinition([NotNullWhen(true)] out IInfoBubbleDefinition? definition)
    {
        definition = new DynamicVisualInfoBubbleDefinition(_Definition, (DynamicAdditiveVisuals ?? []).Append(_AdditiveVisual));
        return true;
    }
}

/// <summary>Shows a title and a text that come as looks, such as those of a rule.</summary>
public sealed class VisualInfoBubbleController : AInfoBubbleController<IVisualInfoBubbleDefinition>
{
    /// <summary>A title and a text, as rules have them.</summary>
    public static readonly Template<AInfoBubbleController> Template = new("Bubbles/Visual", static () =>
    {
        var (bubble, title, text) = BubbleTemplates.AddTexts();
        var texts = new LocalizedStringVisualSwitcher
        {
            _Elements = [new(BubbleTemplates.Localized(title), Id("rule-title")), new(BubbleTemplates.Localized(text), Id("rule-text"))],
        };
        return BubbleTemplates.Finish(bubble, new VisualInfoBubbleController
        {
            _Pivot = BubbleTemplates.AddTip(bubble), _Visual = new VisualSwitcherBundle(texts),
        });
    });

    public VisualSwitcherBundle? _Visual;

    protected override void SetDefinition(IVisualInfoBubbleDefinition definition)
    {
        base.SetDefinition(definition);
        foreach (var look in definition.GetVisuals())
            _Visual?.ApplyPresets(look);
    }

    private static StringVisualID Id(string name) => Assets.Load<StringVisualID>("visuals/" + name);
}

/// <summary>Shows one look, such as that of a wrapped reward.</summary>
public sealed class VisualPresetBundleInfoBubbleController : AInfoBubbleController<RuntimeInfoBubbleDefinition<VisualPresetBundle>>
{
    public required VisualPresetDisplay _VisualPresetDisplay;

    protected override void SetDefinition(RuntimeInfoBubbleDefinition<VisualPresetBundle> definition)
    {
        base.SetDefinition(definition);
        _VisualPresetDisplay.ApplyPresets(definition.Data);
    }
}
