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

    protected override void OnActivate() => Show();

    private void Show()
    {
        if (Find<Graphic>() is not { Material: { } shared } graphic)
            return;

        var own = shared.Copy();
        own.Set("_Shading", new Vector4(_look.Shininess, 1 - _look.Glossiness, _look.MidtoneBoost, 0));
        graphic.Material = own;
    }
}
