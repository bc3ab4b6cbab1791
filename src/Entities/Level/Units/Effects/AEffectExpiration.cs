namespace Entities.Level.Units.Effects;

/// <summary>What ends an effect that acts every so often.</summary>
public abstract class AEffectExpiration
{
    public abstract bool IsExpired(AEffectData data);
}

/// <summary>The usual end of a burn or a repair: its seconds are over.</summary>
public sealed class DurationEffectExpiration : AEffectExpiration
{
    public float _Duration = 1;

    public override bool IsExpired(AEffectData data) => data.CurrentTime >= _Duration;
}

/// <summary>The effect lasts as long as its unit.</summary>
public sealed class NoExpiration : AEffectExpiration
{
    public override bool IsExpired(AEffectData data) => false;
}
