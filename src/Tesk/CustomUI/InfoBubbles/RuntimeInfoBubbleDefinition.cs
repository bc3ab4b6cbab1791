using Engine.Objects;
using Tesk.Utils;

namespace Tesk.CustomUI.InfoBubbles;

/// <summary>Made for one showing from a definition that the data gives.</summary>
public abstract class ARuntimeInfoBubbleDefinition<TDefinition>(TDefinition? baseDefinition) : IInfoBubbleDefinition
    where TDefinition : InfoBubbleDefinition
{
    public TDefinition? BaseDefinition => baseDefinition;

    public virtual ITemplate? Template => baseDefinition?.Template;

    public virtual bool HideAfterTime => baseDefinition?.HideAfterTime ?? false;

    public virtual InfoBubbleCloseOnDeselectTiming CloseOnDeselect => baseDefinition?.CloseOnDeselect ?? default;

    public virtual float ShowDuration => baseDefinition?.ShowDuration ?? 0;
}

/// <summary>Takes only the template and the times from the data; what the bubble tells comes from code.</summary>
public abstract class ARuntimeInfoBubbleDefinition(InfoBubbleDefinition? baseDefinition)
    : ARuntimeInfoBubbleDefinition<InfoBubbleDefinition>(baseDefinition);

/// <summary>Brings the thing along that the bubble explains.</summary>
public class RuntimeInfoBubbleDefinition<TData, TDefinition>(TDefinition? baseDefinition, TData? data = default)
    : ARuntimeInfoBubbleDefinition<TDefinition>(baseDefinition) where TDefinition : InfoBubbleDefinition
{
    public TData? Data => data;
}

/// <summary>Explains a thing of the game in a bubble whose data needs no texts of its own.</summary>
public class RuntimeInfoBubbleDefinition<TData>(InfoBubbleDefinition? baseDefinition, TData? data = default)
    : RuntimeInfoBubbleDefinition<TData, InfoBubbleDefinition>(baseDefinition, data);

/// <summary>Values for the places in the texts.</summary>
public sealed class UniversalInfoBubbleData
{
    public SerializableDictionary<string, string> _Parameters = new();

    public SerializableDictionary<string, string> Parameters
    {
        get => _Parameters;
        set => _Parameters = value;
    }

    public void AddParameter(string key, string value) => _Parameters[key] = value;

    public void RemoveParameter(string key) => _Parameters.Remove(key);
}

/// <summary>A bubble whose title and description come from the data, with values of the moment in them.</summary>
public sealed class UniversalInfoBubbleDefinition(SimpleInfoBubbleDefinition? baseDefinition, UniversalInfoBubbleData? data = null)
    : RuntimeInfoBubbleDefinition<UniversalInfoBubbleData, SimpleInfoBubbleDefinition>(baseDefinition, data);
