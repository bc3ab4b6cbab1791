namespace Tesk.Logic;

/// <summary>How a node makes one answer of several; the last two ask none.</summary>
public enum LogicGate
{
    AND = 0,
    OR = 1,
    XOR = 2,
    NAND = 3,
    NOR = 4,
    XNOR = 5,
    TRUE = 6,
    FALSE = 7,
}

/// <summary>What the nodes of a question may ask for. Derive from it to hand something down.</summary>
public class LogicParams
{
    public static readonly LogicParams EMPTY = new();
}

/// <summary>One yes or no that a gate takes in.</summary>
public interface ILogicState
{
    bool GetState(LogicParams parameters);
}

/// <summary>Without inputs no gate is open; its opposite then is. Inputs that no longer matter are not asked.</summary>
public static class LogicGates
{
    public static bool GetState(LogicGate gate, IReadOnlyList<ILogicState>? inputs) => GetState(gate, inputs, LogicParams.EMPTY);

    public static bool GetState(LogicGate gate, IReadOnlyList<ILogicState>? inputs, LogicParams parameters) => gate switch
    {
        LogicGate.AND => AND(inputs, parameters),
        LogicGate.OR => OR(inputs, parameters),
        LogicGate.XOR => XOR(inputs, parameters),
        LogicGate.NAND => !AND(inputs, parameters),
        LogicGate.NOR => !OR(inputs, parameters),
        LogicGate.XNOR => !XOR(inputs, parameters),
        LogicGate.TRUE => true,
        LogicGate.FALSE => false,
        _ => throw new ArgumentOutOfRangeException(nameof(gate), gate, null),
    };

    public static bool AND(IReadOnlyList<ILogicState>? inputs, LogicParams parameters) =>
        inputs is { Count: > 0 } && inputs.All(input => input.GetState(parameters));

    public static bool OR(IReadOnlyList<ILogicState>? inputs, LogicParams parameters) => inputs?.Any(input => input.GetState(parameters)) == true;

    /// <summary>Exactly one.</summary>
    public static bool XOR(IReadOnlyList<ILogicState>? inputs, LogicParams parameters) =>
        inputs?.Where(input => input.GetState(parameters)).Take(2).Count() == 1;
}
