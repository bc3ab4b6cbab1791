namespace Tesk.CustomUI.Progress.LinearFill;

/// <summary>Fills a sprite from one side.</summary>
public sealed class SpriteLinearFillController : ASpriteFillController
{
    public const string START_X_PROPERTY_NAME = "_StartX";
    public const string END_X_PROPERTY_NAME = "_EndX";
    public const string START_Y_PROPERTY_NAME = "_StartY";
    public const string END_Y_PROPERTY_NAME = "_EndY";

    public FillMode _FillMode;

    public enum FillMode
    {
        VerticalFromBottom = 0,
        VerticalFromTop = 1,
        HorizontalFromLeft = 2,
        HorizontalFromRight = 3,
    }

    public override string ShaderFullName => "Custom/LinearFill";

    public float StartX
    {
        get => GetMaterialProperty(START_X_PROPERTY_NAME);
        set => SetMaterialProperty(START_X_PROPERTY_NAME, value);
    }

    public float EndX
    {
        get => GetMaterialProperty(END_X_PROPERTY_NAME);
        set => SetMaterialProperty(END_X_PROPERTY_NAME, value);
    }

    public float StartY
    {
        get => GetMaterialProperty(START_Y_PROPERTY_NAME);
        set => SetMaterialProperty(START_Y_PROPERTY_NAME, value);
    }

    public float EndY
    {
        get => GetMaterialProperty(END_Y_PROPERTY_NAME);
        set => SetMaterialProperty(END_Y_PROPERTY_NAME, value);
    }

    public override void ResetFill() => (StartX, EndX, StartY, EndY) = (0, 1, 0, 1);

    protected override void ShowFill(float progress) => (StartX, EndX, StartY, EndY) = _FillMode switch
    {
        FillMode.VerticalFromBottom => (0f, 1f, 0f, progress),
        FillMode.VerticalFromTop => (0f, 1f, 1 - progress, 1f),
        FillMode.HorizontalFromLeft => (0f, progress, 0f, 1f),
        FillMode.HorizontalFromRight => (1 - progress, 1f, 0f, 1f),
        _ => throw new ArgumentOutOfRangeException("fillMode", _FillMode, null),
    };
}
