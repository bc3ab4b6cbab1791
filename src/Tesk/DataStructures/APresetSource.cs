using System.Diagnostics.CodeAnalysis;
using Engine.Assets;
using Engine.Objects;

namespace Tesk.DataStructures;

/// <summary>Whether a definition shares its preset with others or has one of its own.</summary>
public enum SourceType
{
    /// <summary>The preset of a data asset, which others use too.</summary>
    SOPreset = 0,

    /// <summary>One of its own, written in place.</summary>
    RefPreset = 1,
}

/// <summary>A data asset that holds a preset.</summary>
public interface IPresetSourceSO<out TInterface>
{
    TInterface? Preset { get; }
}

/// <summary>Lets a definition share a preset or bring its own.</summary>
public abstract class APresetSource<TInterface, TReference, TAsset>
    where TInterface : class
    where TReference : class, TInterface
    where TAsset : DataAsset, IPresetSourceSO<TInterface>
{
    public SourceType _Source;
    public TAsset? _SObject;
    public TReference? _Reference;

    public TInterface? Preset => _Source == SourceType.RefPreset ? _Reference : _SObject.OrNull()?.Preset;

    public bool TryGetPreset([NotNullWhen(true)] out TInterface? preset)
    {
        preset = Preset;
        return preset is not null;
    }
}
