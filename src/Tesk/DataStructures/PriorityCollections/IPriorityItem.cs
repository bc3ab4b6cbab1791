namespace Tesk.DataStructures.PriorityCollections;

/// <summary>Something that a priority list can keep in order.</summary>
public interface IPriorityItem : IComparable;

public interface IPriorityItem<T> : IPriorityItem, IComparable<T>;

public interface IIntPriorityItem : IPriorityItem
{
    int ItemPriority { get; }
}

public interface IIntPriorityItem<T> : IIntPriorityItem, IPriorityItem<T>;

public interface IFloatPriorityItem : IPriorityItem
{
    float ItemPriority { get; }
}

public interface IFloatPriorityItem<T> : IFloatPriorityItem, IPriorityItem<T>;
