using Engine.Animation;
using Engine.Drawing;
using Engine.Text;
using Engine.Ui;

namespace Tesk.View.Behaviour;

/// <summary>Lets a camera draw only while its view is shown.</summary>
public sealed class ViewCameraBehaviour : AComponentEnablingViewBehaviour<Camera>;

/// <summary>Has a mesh in the world come and go with its view.</summary>
public sealed class ViewMeshRendererBehaviour : AComponentEnablingViewBehaviour<MeshRenderer>;

/// <summary>Has a trail come and go with its view; each time it begins anew.</summary>
public sealed class ViewTrailRendererBehaviour : AComponentEnablingViewBehaviour<Trail>;

/// <summary>Lets a mask cut off what lies outside of it only while its view is shown.</summary>
public sealed class ViewRectMask2DBehaviour : AComponentEnablingViewBehaviour<Mask>;

/// <summary>Has a text come and go with its view.</summary>
public sealed class ViewTextLabelBehaviour : AComponentEnablingViewBehaviour<Label>;

/// <summary>Hands out the particle system of its object; the particles go on as they are.</summary>
public sealed class ViewParticleSystemBehaviour : AComponentViewBehaviour<ParticleSystem>;

/// <summary>Holds an animator still while its view is hidden, unless it is told to let it run on.</summary>
public sealed class ViewAnimatorBehaviour : AComponentEnablingViewBehaviour<Animator>
{
    public bool _IgnoreViewVisibility;

    protected override void OnViewVisibilityChanged(bool state)
    {
        if (!_IgnoreViewVisibility)
            base.OnViewVisibilityChanged(state);
    }
}

/// <summary>Hides a view by making it transparent and letting the pointer through, while its object stays active.</summary>
public sealed class ViewCanvasGroupBehaviour : AComponentViewBehaviour<CanvasGroup>
{
    // What the group does while it is shown.
    public bool _Interactable = true;
    public bool _BlocksRaycasts = true;

    protected override void OnViewVisibilityChanged(bool state)
    {
        if (!TryGetAttachedComponent(out var group))
            return;

        group.Alpha = state ? 1 : 0;
        group.Interactable = state && _Interactable;
        group.BlocksPointer = state && _BlocksRaycasts;
    }
}
