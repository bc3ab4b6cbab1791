using Tesk.Core.Data;
using Tesk.Data;

namespace Tesk.Saving;

/// <summary>When a container file is first read.</summary>
public enum DataContainerDefinitionLoadMode
{
    OnDemand = 0,
    WhenEnabled = 1,
}

/// <summary>When a container file is closed again.</summary>
public enum DataContainerDefinitionUnloadMode
{
    /// <summary>The file is closed with the last definition that names it.</summary>
    WhenNotReferenced = 0,
    OnDomainReload = 1,
    DoNotUnload = 2,
}

/// <summary>Names a container file. Definitions with the same name share it.</summary>
public sealed class DataContainerDefinition : EnhancedDataAsset
{
    private static readonly Dictionary<string, DataContainerStorage> _cachedContainerStorages = [];

    public string _UniqueFilePath = "";
    public DataContainerDefinitionLoadMode _LoadMode;
    public DataContainerDefinitionUnloadMode _UnloadMode;

    public string UniqueFilePath => _UniqueFilePath;

    /// <summary>Made at the first call, and again after it was disposed.</summary>
    public DataContainerStorage ContainerStorage
    {
        get
        {
            if (_cachedContainerStorages.TryGetValue(_UniqueFilePath, out var storage))
                return storage;

            bool loadsNow = _LoadMode == DataContainerDefinitionLoadMode.WhenEnabled;
            storage = new DataContainerStorage(_UniqueFilePath, loadsNow);
            storage.OnDisposed += disposed => _cachedContainerStorages.Remove(disposed.UniqueSaveID);
            return _cachedContainerStorages[_UniqueFilePath] = storage;
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();

        // During start-up no save can be read yet; the first variable will ask for it.
        if (_LoadMode == DataContainerDefinitionLoadMode.WhenEnabled && GlobalData.IsRuntimeLoaded)
            ContainerStorage.RequestSavedData();
    }

    protected override void OnDisabled()
    {
        bool isShared = FindAll<DataContainerDefinition>()
            .Any(other => other != this && other._UniqueFilePath == _UniqueFilePath);
        if (_UnloadMode == DataContainerDefinitionUnloadMode.WhenNotReferenced && !isShared)
            _cachedContainerStorages.GetValueOrDefault(_UniqueFilePath)?.Dispose();

        base.OnDisabled();
    }
}
