namespace Tesk.Render;

/// <summary>A part of a pictured object that came from a pool and goes back there after the picture.</summary>
public interface IPoolablePrerenderObject
{
    bool IsPooled { get; set; }

    void Despawn();
}
