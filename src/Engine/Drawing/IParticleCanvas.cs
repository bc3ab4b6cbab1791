namespace Engine.Drawing;

/// <summary>Draws the particle systems on its object and below, in place of the cameras.</summary>
internal interface IParticleCanvas
{
    void Add(ParticleSystem system);

    void Remove(ParticleSystem system);
}
