namespace Tesk.Conditions;

/// <summary>A question about the present state of the game that data carries to gate content.</summary>
public interface ICondition
{
    bool Evaluate();
}
