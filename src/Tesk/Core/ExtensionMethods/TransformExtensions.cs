using System.Numerics;
using Engine.Objects;

namespace Tesk.Core.ExtensionMethods;

/// <summary>What is often done by an object's place: clear or sort its children, put it back, tell its path.</summary>
public static partial class TransformExtensions
{
    /// <summary>At the end of the frame. Until then they are hidden: what takes their place is shown in the same frame.</summary>
    public static void DestroyChildren(this Transform transform, params ReadOnlySpan<Transform> excluded)
    {
        foreach (var child in transform.Object.Children.ToArray())
        {
            if (excluded.Contains(child.Transform))
                continue;

            child.SetActive(false);
            child.Destroy();
        }
    }

    public static void DestroyChildrenImmediate(this Transform transform, params ReadOnlySpan<Transform> excluded)
    {
        foreach (var child in transform.Object.Children.ToArray())
        {
            if (!excluded.Contains(child.Transform))
                child.DestroyNow();
        }
    }

    /// <summary>Moves all children, in their order.</summary>
    public static void ReParentChildren(this Transform transform, Transform newParent, bool worldPositionStays = true)
    {
        foreach (var child in transform.Object.Children.ToArray())
            child.SetParent(newParent.Object, worldPositionStays);
    }

    public static IEnumerable<Transform> GetChildren(this Transform transform) =>
        transform.Object.Children.Select(child => child.Transform);

    /// <summary>Equal ones may change their order.</summary>
    public static void SortChildren(this Transform transform, Comparison<Transform> comparison)
    {
        var sorted = transform.GetChildren().ToList();
        sorted.Sort(comparison);
        for (int i = 0; i < sorted.Count; i++)
            sorted[i].Object.SiblingIndex = i;
    }

    /// <summary>"/Canvas/Panel/Title"; empty for null.</summary>
    public static string GetPath(this Transform? transform) => transform?.Object.Path ?? "";

    /// <inheritdoc cref="GetPath(Transform)"/>
    public static string GetPath(this SceneObject? target) => target?.Path ?? "";

    /// <inheritdoc cref="GetPath(Transform)"/>
    public static string GetPath(this Component? component) => component?.Object.Path ?? "";

    /// <summary>The path and the component's class.</summary>
    public static string GetFullPath(this Component component) => $"{component.GetPath()} C:{component.GetType().Name}";

    /// <summary>To the middle of the world, unturned. The scale is reset within the parent.</summary>
    public static void Reset(this Transform transform)
    {
        transform.Position = Vector3.Zero;
        transform.Rotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }

    /// <summary>To the middle of the parent, unturned and unscaled.</summary>
    public static void ResetLocal(this Transform transform)
    {
        transform.LocalPosition = Vector3.Zero;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalScale = Vector3.One;
    }

    /// <summary>Calls the listener late in each frame in which the object or one above it has moved.</summary>
    public static void RegisterChangeSignalListener(this Transform transform, Action<Transform> listener) =>
        transform.Object.FindOrAdd<TransformChangeMonitor>().TransformChanged.AddListener(listener);

    public static void UnregisterChangeSignalListener(this Transform transform, Action<Transform> listener) =>
        transform.Object.Find<TransformChangeMonitor>()?.TransformChanged.RemoveListener(listener);
}
