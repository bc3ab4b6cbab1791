namespace Entities.Level.Units;

/// <summary>A unit or a part of it, such as a tower on the ship or an enemy's weapon.</summary>
public interface IUnitComponent
{
    IUnit? OwnerUnit { get; }
}
