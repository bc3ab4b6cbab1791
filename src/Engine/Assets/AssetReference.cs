using Engine.Frames;

namespace Engine.Assets;

/// <summary>A data asset by its id, loaded when somebody needs it.</summary>
public sealed class AssetReference<T>(string id) where T : DataAsset
{
    private Task<T>? _loading;

    public string Id => id;

    public bool IsReferenceValid => id.Length > 0;

    /// <summary>The asset when it was loaded.</summary>
    public T? Asset => _loading is { IsCompletedSuccessfully: true } ? _loading.Result : null;

    public bool IsLoading => _loading is { IsCompleted: false };

    /// <summary>Takes a frame, as loading does anywhere.</summary>
    public Task<T> LoadAsync() => _loading ??= LoadLater();

    /// <summary>Has the asset at once, also when a load is under way.</summary>
    public T Load()
    {
        if (_loading is not { IsCompleted: true })
            _loading = Task.FromResult(Assets.Load<T>(id));

        return _loading.Result;
    }

    public void Release() => _loading = null;

    public override string ToString() => "@" + id;

    private async Task<T> LoadLater()
    {
        await Wait.NextFrame();
        return Assets.Load<T>(id);
    }
}
