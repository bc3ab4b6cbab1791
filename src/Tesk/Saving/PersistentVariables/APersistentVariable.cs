namespace Tesk.Saving;

/// <summary>A saved object that knows nothing of its variable: mark the variable dirty after changing it.</summary>
public abstract class APersistentVariable<T> : ABasePersistentVariable<T> where T : class, new()
{
    protected override T GetDefaultValue() => new();
}
