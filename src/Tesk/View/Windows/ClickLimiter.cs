using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using Tesk.Core.GlobalManager;

namespace Tesk.View.Windows;

/// <summary>Lies over everything and lets clicks through on chosen objects only.</summary>
public sealed class ClickLimiter : EventBehaviour, IPointerClick
{
    private static readonly List<PointerHit> Hits = [];

    /// <summary>Whether the limiter keeps a click that it would let through.</summary>
    public bool BlockClickOnAllowedObject;

    /// <summary>Whether it goes with the first click that it lets through.</summary>
    public bool DestroyOnClickPass = true;

    /// <summary>Whether what lies below an allowed object counts too.</summary>
    public bool IncludeChildObjects = true;

    /// <summary>A click hit nothing that is allowed.</summary>
    public event Action? OnClickLimitedEvent;

    public event Action<SceneObject>? OnClickPassedEvent;

    public List<SceneObject> AllowedObjects { get; } = [];

    /// <summary>Null while there is no window service.</summary>
    public static ClickLimiter? CreateNew(IEnumerable<SceneObject>? allowedObjects = null)
    {
        if (AGame.Service<WindowManager>() is not { } manager)
            return null;

        var limiter = new SceneObject(nameof(ClickLimiter), isRectangle: true).Add(new ClickLimiter());
        limiter.AllowedObjects.AddRange(allowedObjects ?? []);
        limiter.Object.Add(new ClickArea());
        manager.AddViewToTopUI(limiter.Transform, limiter);
        limiter.Object.Rectangle.Fill();
        return limiter;
    }

    public void OnPointerClick(PointerEvent gesture)
    {
        if (AllowedObjects.Count == 0)
            return;

        HitTest.FindAll(gesture.Position, Hits);
        var target = Hits.Find(hit => FindAllowed(hit.Object) is not null).Object;
        Hits.Clear();
        if (FindAllowed(target) is not { } allowed)
        {
            OnClickLimitedEvent?.Invoke();
            return;
        }

        // Left open, the click would go to whatever else lies above the allowed object.
        OnClickPassedEvent?.Invoke(allowed);
        if (!BlockClickOnAllowedObject)
            target.SendUp(PointerAction.Click, gesture);

        if (DestroyOnClickPass)
            Object.Destroy();
    }

    private SceneObject? FindAllowed(SceneObject? hit)
    {
        for (var at = hit; at is not null; at = IncludeChildObjects ? at.Parent : null)
        {
            if (AllowedObjects.Contains(at))
                return at;
        }

        return null;
    }
}
