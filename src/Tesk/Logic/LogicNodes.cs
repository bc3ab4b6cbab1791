using Engine.Assets;

namespace Tesk.Logic;

/// <summary>A yes or no that data puts together from others.</summary>
public abstract class BaseLogicNode : DataAsset, ILogicState
{
    public abstract bool GetState(LogicParams parameters);
}

/// <typeparam name="T">What the node is about.</typeparam>
public abstract class BaseLogicNode<T> : BaseLogicNode;

/// <summary>Puts the answers of other nodes together by a gate.</summary>
public class GateLogicNode<T> : BaseLogicNode<T>
{
    [FormerName("Gate")]
    public LogicGate _Gate;

    [FormerName("Inputs")]
    public List<BaseLogicNode> _Inputs = [];

    public LogicGate Gate => _Gate;

    public IReadOnlyList<BaseLogicNode> Inputs => _Inputs;

    public override bool GetState(LogicParams parameters) => LogicGates.GetState(_Gate, _Inputs, parameters);
}

/// <summary>Gives the answer of the one node that it holds.</summary>
public class SingleLogicNode<TLogicNode, T> : BaseLogicNode where TLogicNode : BaseLogicNode<T>
{
    [FormerName("Logic")]
    public TLogicNode _Logic = null!;

    public TLogicNode Logic => _Logic;

    public override bool GetState(LogicParams parameters) => _Logic.GetState(parameters);
}
