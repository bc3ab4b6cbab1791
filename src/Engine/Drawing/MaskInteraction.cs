namespace Engine.Drawing;

/// <summary>Where an effect is visible if there are masks, which are effects with <see cref="AEffect.IsMask"/>.</summary>
public enum MaskInteraction
{
    /// <summary>Everywhere.</summary>
    None,

    /// <summary>Only where a mask is. Without any mask, it is invisible.</summary>
    VisibleInsideMask,

    /// <summary>Only where no mask is.</summary>
    VisibleOutsideMask,
}
