using System.Numerics;

namespace Engine.Objects;

/// <summary>A named way to make an object tree. Templates are compared by identity.</summary>
public interface ITemplate
{
    string Name { get; }

    /// <summary>An inert copy that answers questions before anything is made. Nobody changes it or puts it in a scene.</summary>
    SceneObject Prototype { get; }

    /// <summary>Makes a copy under a parent, or at the root of the active scene, keeping its own local place.</summary>
    SceneObject Create(SceneObject? parent = null);

    /// <summary>Makes an inert copy, which <see cref="TemplateExtensions.PutUnder"/> wakes when it is ready.</summary>
    SceneObject Build();
}

/// <param name="build">Builds the tree without a parent and returns the component at its root.</param>
public sealed class Template<T>(string name, Func<T> build) : ITemplate where T : Component
{
    private T? _prototype;

    public string Name => name;

    public T Prototype => _prototype ??= BuildPrototype();

    SceneObject ITemplate.Prototype => Prototype.Object;

    public T Create(SceneObject? parent = null)
    {
        var copy = build();
        copy.Object.PutUnder(parent);
        return copy;
    }

    public T Create(Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        var copy = build();
        copy.Transform.Position = position;
        copy.Transform.Rotation = rotation;
        copy.Object.PutUnder(parent, keepWorldPlace: true);
        return copy;
    }

    SceneObject ITemplate.Create(SceneObject? parent) => Create(parent).Object;

    SceneObject ITemplate.Build() => build().Object;

    public override string ToString() => name;

    private T BuildPrototype()
    {
        Prototypes.ForgetAtEnd(() => _prototype = null);
        return build();
    }
}

/// <summary>Prototypes hold data of the running game, and end with it.</summary>
internal static class Prototypes
{
    private static readonly List<Action> Forgetting = [];

    public static void ForgetAtEnd(Action forget) => Forgetting.Add(forget);

    public static void ForgetAll()
    {
        Forgetting.ForEach(static forget => forget());
        Forgetting.Clear();
    }
}

/// <summary>Brings finished trees into the scene.</summary>
public static class TemplateExtensions
{
    /// <summary>Wakes an inert tree under a parent or at the root of the active scene.</summary>
    public static void PutUnder(this SceneObject tree, SceneObject? parent, bool keepWorldPlace = false)
    {
        if (parent is null)
            tree.MoveTo(Scenes.Current.Active, keepWorldPlace);
        else
            tree.SetParent(parent, keepWorldPlace);
    }
}
