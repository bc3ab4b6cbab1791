using Engine.Objects;

namespace Tesk.CustomUI.InfoBubbles;

/// <inheritdoc cref="IInfoBubblePopupTransform"/>
public sealed class InfoBubblePopupTransform : Component, IInfoBubblePopupTransform
{
    public required Transform _InfoBubbleTransform;

    public Transform InfoBubbleTransform => _InfoBubbleTransform;
}
