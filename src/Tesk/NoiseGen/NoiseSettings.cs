using System.Numerics;
using Engine.Assets;

namespace Tesk.NoiseGen;

/// <summary>Layers of noise, each finer and weaker than the one before.</summary>
public abstract class ABaseNoiseSettings : DataAsset
{
    public int Seed = 1234;
    public float Strength = 1;
    public int NumLayers = 1;
    public float BaseRoughness = 1;

    /// <summary>How much finer each layer is.</summary>
    public float Roughness = 2;

    /// <summary>How much of its strength each layer leaves to the next.</summary>
    public float Persistence = .5f;
    public Vector3 Center;

    /// <summary>Lower values count as nothing.</summary>
    public float MinValue;
}

/// <summary>Makes soft hills.</summary>
public sealed class SimpleNoiseSettings : ABaseNoiseSettings;

/// <summary>Makes sharp ridges, with finer ones on top of them.</summary>
public sealed class RigidNoiseSettings : ABaseNoiseSettings
{
    public float WeightMultiplier = .8f;
}

/// <summary>One of several noises that are laid over each other, which can be switched off alone.</summary>
public sealed class NoiseLayer
{
    public bool Enabled = true;

    /// <summary>For whoever puts layers together.</summary>
    public bool UseFirstLayerAsMask;
    public ABaseNoiseSettings? NoiseSettings;

    public INoiseFilter? GetNoiseFilter(int? seed = null) => NoiseFilterFactory.CreateNoiseFilter(NoiseSettings, seed);
}
