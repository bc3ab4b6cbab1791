using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Signals;

namespace Tesk.Render;

/// <summary>Where a picture will arrive. All who ask for the same picture share it.</summary>
public sealed class Texture2DToken
{
    public Promise<Texture> TexturePromise { get; } = new();

    public void SetTexture(Texture texture) => TexturePromise.Dispatch(texture);
}

/// <summary>One picture and those who show it.</summary>
public class PrerenderData(Component requester) : IDisposable
{
    private readonly List<Component> _activeRequests = [requester];

    public Texture? Texture { get; private set; }

    public PrerenderState State { get; set; } = PrerenderState.Instancing;

    public Texture2DToken TextureToken { get; } = new();

    public int RequestCount => _activeRequests.Count;

    public bool HasAnyRequests => RequestCount > 0;

    public void AddRequest(Component requester)
    {
        if (!_activeRequests.Contains(requester))
            _activeRequests.Add(requester);
    }

    public void RemoveRequest(Component requester) => _activeRequests.Remove(requester);

    public virtual void SetTexture(Texture texture)
    {
        Texture = texture;
        TextureToken.SetTexture(texture);
    }

    public virtual void Dispose()
    {
        if (Texture is not null)
            Graphics.Device.Forget(Texture);

        GC.SuppressFinalize(this);
    }
}

/// <summary>Also holds the thing itself, until it has been pictured.</summary>
public sealed class PrerenderData<TInstance>(Component requester) : PrerenderData(requester) where TInstance : Component
{
    /// <summary>What is pictured, from its making to its picture.</summary>
    public TInstance? Instance { get; set; }

    /// <summary>From where it is pictured: others are framed before its turn comes.</summary>
    public Vector3 CameraPosition { get; set; }

    public override void SetTexture(Texture texture)
    {
        base.SetTexture(texture);
        Instance = null;
    }
}
