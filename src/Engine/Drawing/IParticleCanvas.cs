using System.Numerics;

namespace Engine.Drawing;

/// <summary>Draws the particle systems on its object and below, in place of the cameras.</summary>
internal interface IParticleCanvas
{
    /// <summary>From the units of the canvas to the world.</summary>
    Matrix4x4 ToWorld { get; }

    void Add(ParticleSystem system);

    void Remove(ParticleSystem system);
}
