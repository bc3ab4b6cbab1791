using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;

namespace Tesk.Render.Paint;

/// <summary>How a surface takes the light.</summary>
public sealed record UnitMaterial(Color Color, float Shininess = 0, float Glossiness = 0, float MidtoneBoost = 0)
{
    public UnitMaterial() : this(Color.White)
    {
    }

    /// <summary>For materials with the shader "Custom/Colorized".</summary>
    internal void WriteTo(Material material) => material.Set("_Shading", new Vector4(Shininess, 1 - Glossiness, MidtoneBoost, 0));
}

/// <summary>Gives the graphic of its object a shine of its own. Its material has to have the shader "Custom/Colorized".</summary>
public sealed class UIColorizedEffect : Component
{
    private UnitMaterial _look = new();

    public void ApplyMaterial(UnitMaterial material)
    {
        _look = material;
        Show();
    }

    /// <summary>Gives the picture its own copy of the material that it has.</summary>
    internal void Show()
    {
        if (Find<Graphic>() is not { Material: { } shared } graphic)
            return;

        var own = shared.Copy();
        _look.WriteTo(own);
        graphic.Material = own;
    }

    protected override void OnActivate() => Show();
}
