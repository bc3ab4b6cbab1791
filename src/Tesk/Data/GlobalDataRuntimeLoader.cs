using Tesk.Loader;

namespace Tesk.Data;

/// <summary>
/// The load item that brings all settings into memory. Whatever reads or writes saves loads after it.
/// </summary>
public sealed class GlobalDataRuntimeLoader : ILoadable, IDependencyRepresentative
{
    public IEnumerable<Type> GetRepresentedTypes() => [typeof(GlobalData)];

    public Task Load(Action<float> progressCallback) => GlobalData.Instance.Load(progressCallback);
}
