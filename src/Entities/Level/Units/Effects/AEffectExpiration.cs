namespace Entities.Level.Units.Effects;

public abstract class AEffectExpiration
{
    public abstract bool IsExpired(AEffectData data);
}

public sealed class DurationEffectExpiration : AEffectExpiration
{
    public float _Duration = 1;

    public override bool IsExpired(AEffectData data) => data.CurrentTime >= _Duration;
}

public sealed class NoExpiration : AEffectExpiration
{
    public override bool IsExpired(AEffectData data) => false;
}
