namespace Tesk.CustomUI.Progress;

/// <summary>Bends a value before it is shown.</summary>
public interface IProgressTransform
{
    float ApplyTransform(float progress);
}

/// <summary>A link in the chain through which a display sends its value.</summary>
public abstract class AProgressTransform : IProgressTransform
{
    public abstract float ApplyTransform(float progress);
}

/// <summary>Full at half of the way, and back to nothing at its end.</summary>
public sealed class HalvedMirroredProgressTransform : AProgressTransform
{
    public override float ApplyTransform(float progress) => progress <= .5f ? progress * 2 : Math.Abs(1 - progress) * 2;
}
