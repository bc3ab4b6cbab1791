using Tesk.Utils.VisualPresets;

namespace Tesk.CustomUI.AtomicUI;

/// <summary>Has a name to show.</summary>
public interface INameTextSource
{
    string Name { get; }
}

/// <summary>Has a text to show that explains it.</summary>
public interface IDescriptionTextSource
{
    string Description { get; }
}

/// <summary>Has a look: presets of one or several kinds.</summary>
public interface IVisualPresetSource;

/// <summary>Has a look of one certain kind, such as a picture or a colour.</summary>
public interface IVisualPresetSource<out TPreset> : IVisualPresetSource where TPreset : IVisualPreset
{
    TPreset Preset { get; }
}

/// <summary>Has a look that lies in a bundle, from which each view takes the kinds that it can show.</summary>
public interface IVisualPresetBundleSource
{
    VisualPresetBundle? GetVisualPresetBundle();
}

/// <summary>Brings the pictures by which views show it.</summary>
public interface ISpritePresetSource : IVisualPresetSource<SpriteVisualPreset>
{
    SpriteVisualPreset SpritePreset { get; }

    SpriteVisualPreset IVisualPresetSource<SpriteVisualPreset>.Preset => SpritePreset;
}

/// <summary>Brings the colours in which views show it.</summary>
public interface IColorPresetSource : IVisualPresetSource<ColorVisualPreset>
{
    ColorVisualPreset ColorPreset { get; }

    ColorVisualPreset IVisualPresetSource<ColorVisualPreset>.Preset => ColorPreset;
}

/// <summary>Brings the texts that views write about it, in the player's language.</summary>
public interface ILocalizationPresetSource : IVisualPresetSource<LocalizedStringVisualPreset>
{
    LocalizedStringVisualPreset LocalizedStringPreset { get; }

    LocalizedStringVisualPreset IVisualPresetSource<LocalizedStringVisualPreset>.Preset => LocalizedStringPreset;
}
