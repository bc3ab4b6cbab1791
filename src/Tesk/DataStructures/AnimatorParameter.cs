namespace Tesk.DataStructures;

/// <summary>A parameter of an animator, known by the hash of its name.</summary>
public sealed class AnimatorParameter
{
    public int AnimatorHash;

    public static implicit operator int(AnimatorParameter parameter) => parameter.AnimatorHash;
}
