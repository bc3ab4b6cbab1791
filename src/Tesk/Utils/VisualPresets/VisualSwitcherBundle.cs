using Engine.Objects;

namespace Tesk.Utils.VisualPresets;

/// <summary>All that a view can take from a look.</summary>
public sealed class VisualSwitcherBundle
{
    public List<IVisualSwitcher?> _Switchers = [];

    public VisualSwitcherBundle()
    {
    }

    public VisualSwitcherBundle(params List<IVisualSwitcher?> switchers)
    {
        _Switchers = switchers;
    }

    public void ApplyPresets(IVisualPreset? preset)
    {
        if (preset is null)
            return;

        foreach (var switcher in _Switchers)
            switcher?.TryApplyPreset(preset);
    }

    public void ApplyPresets(IEnumerable<IVisualPreset?>? presets)
    {
        foreach (var preset in presets ?? [])
            ApplyPresets(preset);
    }

    public void ApplyPresets(VisualPresetBundle? bundle) => ApplyPresets(bundle?.EnumeratePresets());

    /// <summary>Up to the first one that is missing.</summary>
    public void ApplyPresets(IEnumerable<VisualPresetBundle?>? bundles)
    {
        foreach (var bundle in (bundles ?? []).TakeWhile(bundle => bundle is not null))
            ApplyPresets(bundle);
    }

    public void ApplyPresets(VisualPresetDefinition? definition) => ApplyPresets(definition?.Bundle);
}

/// <summary>Stands on a scene object, such as the picture of an avatar, and gives it each look that it is handed.</summary>
public sealed class VisualPresetDisplay : Component
{
    public VisualSwitcherBundle _Switchers = new();

    public void ApplyPresets(IVisualPreset? preset) => _Switchers.ApplyPresets(preset);

    public void ApplyPresets(VisualPresetBundle? bundle) => _Switchers.ApplyPresets(bundle);

    public void ApplyPresets(VisualPresetDefinition? definition) => _Switchers.ApplyPresets(definition);
}
