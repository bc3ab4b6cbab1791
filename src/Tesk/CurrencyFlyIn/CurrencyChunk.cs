using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.View;

namespace Tesk.CurrencyFlyIn;

/// <summary>A coin on its way, or the sum that drops off a balance.</summary>
public sealed class CurrencyChunk : Component
{
    /// <summary>Fades everything that the chunk shows.</summary>
    public required CanvasGroup _Group;
    public required Image _Icon;
    public CurrencyDisplay? _CurrencyDisplay;

    public float Alpha
    {
        get => _Group.Alpha;
        set => _Group.Alpha = value;
    }

    public void SetAmount(ICurrencyAmount amount) => _CurrencyDisplay?.SetAmount(amount);

    /// <summary>For what is no money.</summary>
    public void SetSprite(Sprite? sprite)
    {
        // The next coin then finds another currency than its own, and gets its picture back.
        _CurrencyDisplay?.SetAmount(new CurrencyAmountInt());
        _Icon.Sprite = sprite;
    }
}
