using System.Diagnostics.CodeAnalysis;
using Engine.Objects;

namespace Tesk.View.Behaviour;

/// <summary>Tells one component of its own object whenever its parent view wants it shown or hidden.</summary>
public abstract class AComponentViewBehaviour<TComponent> : AViewBehaviour where TComponent : Component
{
    private TComponent? _component;

    public TComponent? AttachedComponent => _component.OrNull();

    public bool HasAttachedComponent => _component.Exists();

    public override void OnShowView(ABaseParentViewBehaviour? parentView)
    {
        OnViewVisibilityChanged(true);
        base.OnShowView(parentView);
    }

    public override void OnHideView(ABaseParentViewBehaviour? parentView)
    {
        OnViewVisibilityChanged(false);
        base.OnHideView(parentView);
    }

    public bool TryGetAttachedComponent([NotNullWhen(true)] out TComponent? component)
    {
        component = AttachedComponent;
        return component is not null;
    }

    protected override void OnCreate()
    {
        _component = Find<TComponent>();
        base.OnCreate();
    }

    protected override void OnDispose()
    {
        _component = null;
        base.OnDispose();
    }

    /// <summary>Before the view itself is shown or hidden, also while its object is inactive.</summary>
    protected virtual void OnViewVisibilityChanged(bool state)
    {
    }
}

/// <summary>Switches a component on while the view is wanted.</summary>
public abstract class AComponentEnablingViewBehaviour<TComponent> : AComponentViewBehaviour<TComponent>
    where TComponent : Component
{
    protected override void OnViewVisibilityChanged(bool state)
    {
        if (TryGetAttachedComponent(out var component))
            component.Enabled = state;
    }
}
