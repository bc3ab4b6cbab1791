namespace Tesk.Render;

/// <summary>How far a picture is.</summary>
public enum PrerenderState
{
    /// <summary>Its object is being made.</summary>
    Instancing = 0,

    RenderQueued = 1,
    Ready = 2,

    /// <summary>Nobody shows it any more, but somebody may ask again.</summary>
    Releasing = 3,

    Disposed = 4,
}
