namespace Tesk.View;

/// <summary>A part of the tree by which screens and windows show and hide what is on them.</summary>
public interface IViewBehaviour;

/// <summary>Shows and hides the views that are linked to it.</summary>
public interface IParentViewBehaviour : IViewBehaviour
{
    /// <summary>Children named while the object is built; null once they are linked.</summary>
    List<ABaseViewBehaviour?>? ManualChildViewBehaviours { get; set; }

    bool LinkViewBehavior(ABaseViewBehaviour view);

    bool UnlinkViewBehavior(ABaseViewBehaviour view);

    bool IsViewBehaviorLinked(ABaseViewBehaviour view);
}

/// <summary>Is shown and hidden by the parent view to which it is linked.</summary>
public interface IChildViewBehaviour : IViewBehaviour
{
    ViewBehaviourLinkType LinkType { get; set; }
}

/// <summary>Stands in the middle of the tree: its own children come and go with it when its parent decides.</summary>
public interface IChildParentViewBehaviour : IChildViewBehaviour, IParentViewBehaviour;

/// <summary>The top of a tree of views: the controller of a screen or a window.</summary>
public interface IMasterViewBehaviour : IParentViewBehaviour;

/// <summary>Stands on a root object of a screen's scene.</summary>
public interface IScreenRootViewBehaviour : IParentViewBehaviour;

/// <summary>The top of a part of a screen, which joins the screen's own controller.</summary>
public interface IChildScreenRootViewBehaviour : IScreenRootViewBehaviour, IChildParentViewBehaviour
{
    void FindAndLinkToScreenController();
}

/// <summary>Hears the back key while it has the focus.</summary>
public interface IBackKeyHandler
{
    void HandleBackKeyPress();
}
