using System.Diagnostics.CodeAnalysis;
using Tesk.DataStructures.Variables.PersistentVariables;

namespace Tesk.Saving;

/// <summary>A saved variable as its container file and the cloud see it.</summary>
public interface IPersistentDataContainer : IDirtyFlag, IPersistentVariable
{
    /// <summary>Tells the flag from before.</summary>
    event Action<IPersistentDataContainer, DirtyFlag>? OnDirtyChangeEvent;

    /// <summary>Names the file in which the value lies.</summary>
    DataContainerDefinition ContainerDefinition { get; }

    /// <summary>False when there is no value to write.</summary>
    bool TrySerializeData([NotNullWhen(true)] out string? data);

    /// <summary>Takes a value that comes from outside the file. One that cannot be read changes nothing.</summary>
    bool TryLoadDataFromExternalString(string data, DirtyFlag dirtyFlag);
}
