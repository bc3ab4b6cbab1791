using System.Numerics;
using Engine.Drawing;

namespace Tesk.Render;

/// <summary>Gives one renderer a colour or a texture of its own, whatever material it shares with others.</summary>
public static class RendererHelper
{
    public const string DefaultColorPropertyName = "_Color";
    public const string DefaultTexPropertyName = "_MainTex";

    public static void SetPerRendererColor(ARenderer renderer, Color color, string propertyName = DefaultColorPropertyName) =>
        renderer.Values.Set(propertyName, color);

    public static void SetPerRendererTexture(ARenderer renderer, Texture texture) => renderer.Values.Set(DefaultTexPropertyName, texture);
}

/// <summary>All values that one renderer has of its own. They take the place of those that others gave it.</summary>
public sealed class AutoMatPropBlock(ARenderer renderer)
{
    private readonly ShaderValues _values = new();

    public void SetFloat(string name, float value)
    {
        _values.Set(name, value);
        ReapplyPropertyBlock();
    }

    public void SetVector(string name, Vector4 value)
    {
        _values.Set(name, value);
        ReapplyPropertyBlock();
    }

    public float GetFloat(string name) => _values.GetFloat(name);

    public void ReapplyPropertyBlock() => renderer.Values = _values;
}

/// <summary>A number that a tween moves and that several renderers show in their own way.</summary>
public abstract class APropertyBlockTweenHelper(AutoMatPropBlock[] propBlocks)
{
    private float _value;

    public AutoMatPropBlock[] PropBlocks => propBlocks;

    public float GetValue() => _value;

    public void SetValue(float value)
    {
        _value = value;
        OnValueChanged(value);
    }

    protected abstract void OnValueChanged(float value);
}
