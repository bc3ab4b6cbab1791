namespace Tesk.DataStructures.PriorityCollections;

/// <summary>Something that a priority list can keep in order.</summary>
public interface IPriorityItem : IComparable;

/// <summary>The same with the type that it is compared with.</summary>
public interface IPriorityItem<T> : IPriorityItem, IComparable<T>;

/// <summary>Compared by a whole number; its class says whether high or low ones come first.</summary>
public interface IIntPriorityItem : IPriorityItem
{
    int ItemPriority { get; }
}

public interface IIntPriorityItem<T> : IIntPriorityItem, IPriorityItem<T>;

/// <summary>Compared by a number with decimals; its class says whether high or low ones come first.</summary>
public interface IFloatPriorityItem : IPriorityItem
{
    float ItemPriority { get; }
}

public interface IFloatPriorityItem<T> : IFloatPriorityItem, IPriorityItem<T>;
