using Engine.Objects;

namespace Tesk.CustomUI.InfoBubbles;

/// <summary>Names the place within a larger thing that its info bubble points at.</summary>
public interface IInfoBubblePopupTransform
{
    Transform InfoBubbleTransform { get; }
}
