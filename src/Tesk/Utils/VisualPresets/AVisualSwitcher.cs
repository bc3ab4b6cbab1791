using Engine.Objects;

namespace Tesk.Utils.VisualPresets;

/// <summary>Writes the values of some visual ids into targets of one view. What a look does not name stays as it is.</summary>
public interface IVisualSwitcher
{
    int SortOrder { get; }

    void TryApplyPreset(IVisualPreset preset);
}

/// <summary>Ties one target of a view to the visual id whose value it takes.</summary>
public sealed class VisualSwitcherElement<TComponent, TVisualID> where TVisualID : ABaseVisualID
{
    public bool _Enabled = true;
    public TComponent? _Target;
    public TVisualID? _VisualId;

    public VisualSwitcherElement()
    {
    }

    public VisualSwitcherElement(TComponent target, TVisualID visualId, bool enabled = true)
    {
        (_Target, _VisualId, _Enabled) = (target, visualId, enabled);
    }

    public bool Enabled => _Enabled;

    public TComponent? Target => _Target;

    public TVisualID? VisualId => _VisualId;
}

/// <summary>Writes one kind of value, such as colours, into a list of targets.</summary>
public abstract class AVisualSwitcher<TComponent, TVisualID> : IVisualSwitcher
    where TComponent : class
    where TVisualID : ABaseVisualID
{
    public List<VisualSwitcherElement<TComponent, TVisualID>> _Elements = [];

    public abstract int SortOrder { get; }

    public void TryApplyPreset(IVisualPreset preset)
    {
        if (preset is IVisualPreset<TVisualID> fitting)
            ApplyPreset(fitting);
    }

    public void ApplyPreset(IVisualPreset<TVisualID> preset)
    {
        foreach (var element in _Elements)
        {
            if (!element.Enabled || element.Target is null || !element.VisualId.Exists() || !preset.TryGet(element.VisualId, out object? value))
                continue;

            if (element.Target.Exists())
                ApplyValue(element.Target, value);
            else
                OnTargetDestroyed(element);
        }
    }

    protected virtual void OnTargetDestroyed(VisualSwitcherElement<TComponent, TVisualID> element)
    {
    }

    protected abstract void ApplyValue(TComponent target, object? value);
}
