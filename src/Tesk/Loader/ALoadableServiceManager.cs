using Tesk.Core.GlobalManager;

namespace Tesk.Loader;

/// <summary>A service that works before others may use it: it registers when its load item has loaded it.</summary>
public abstract class ALoadableServiceManager<T> : ABaseServiceManager<T>, ILoadable, IDependencyOwner where T : class
{
    protected override bool ApplyDestroyProtectionInAwake => false;

    /// <summary>True for a service that calls <c>OnLoaded</c> at a moment of its own.</summary>
    protected virtual bool OnLoadedCalledManually => false;

    public virtual async Task Load(Action<float> progressCallback)
    {
        ApplyDestroyProtectionType();
        await LoadRoutine(progressCallback);
        if (!OnLoadedCalledManually)
            OnLoaded();
    }

    public virtual IEnumerable<Type> GetDependencies()
    {
        var dependencies = new HashSet<Type>();
        PopulateDependencies(dependencies);
        return dependencies;
    }

    protected abstract Task LoadRoutine(Action<float> progressCallback);

    protected virtual void PopulateDependencies(HashSet<Type> dependencies)
    {
    }
}
