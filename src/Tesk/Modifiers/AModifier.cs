using Engine.Localization;
using Tesk.Modifiers.Variables;

namespace Tesk.Modifiers;

/// <summary>What all modifiers share: an id, the source that gave them, and whom they may reach.</summary>
public abstract class AModifier : IModifier
{
    public AModifierApplyConstraint? _Constraint;

    public string? ID { get; private protected set; }

    public AModifierApplyConstraint? Constraint => _Constraint;

    public IModifierProvider? Provider { get; private protected set; } = IModifierProvider.UNDEFINED;

    public abstract Type VariableOwnerType { get; }

    public bool HasApplicableConstraint() => Constraint?.CanConstraint(this) ?? true;

    public abstract IModifier GetCopy();

    /// <summary>Without a constraint the copy keeps the modifier's own.</summary>
    public IModifier GetCopy(string? id, AModifierApplyConstraint? defaultConstraint, IModifierProvider? provider)
    {
        var copy = GetCopy();
        copy.Initialize(id, defaultConstraint, provider ?? IModifierProvider.UNDEFINED);
        return copy;
    }

    public virtual void Initialize(string? id, AModifierApplyConstraint? defaultConstraint, IModifierProvider? provider)
    {
        ID = id;
        Provider = provider;
        _Constraint = defaultConstraint ?? _Constraint;
    }

    public abstract bool CanConstraintOwner(IModifierReceiver? receiver);

    public abstract void TryApplyTo(IModifierReceiver? receiver);

    public abstract void TryRemoveFrom(IModifierReceiver? receiver);

    public abstract string GetStringValue();

    /// <summary>For modifiers that put more than their value into a text.</summary>
    public virtual void PopulateLocalizeParams(LocalizedString text)
    {
    }
}

/// <summary>One with a value, which a copy can replace.</summary>
public abstract class AModifier<T> : AModifier, IModifier<T>
{
    public T _Value = default!;

    public virtual T Value => _Value;

    public virtual IModifier<T> GetCopy(string? id, T value, AModifierApplyConstraint? defaultConstraint, IModifierProvider? provider)
    {
        var copy = (AModifier<T>)GetCopy(id, defaultConstraint, provider);
        copy._Value = value;
        return copy;
    }

    public virtual void Initialize(string? id, T value, AModifierApplyConstraint? constraint, IModifierProvider? provider)
    {
        Initialize(id, constraint, provider);
        _Value = value;
    }
}

/// <summary>One for a single stat: it finds the stat's variable on each receiver that has it, and passes the others by.</summary>
/// <typeparam name="T">The value.</typeparam>
/// <typeparam name="TVariable">The variable that the modifier writes into.</typeparam>
/// <typeparam name="TVariableOwner">What receivers implement that have this stat.</typeparam>
/// <typeparam name="TSelf">The modifier itself.</typeparam>
public abstract class AModifier<T, TVariable, TVariableOwner, TSelf> : AModifier<T>
    where TVariable : AModifiableVariable
    where TVariableOwner : class, IModifierReceiver
    where TSelf : AModifier<T, TVariable, TVariableOwner, TSelf>, new()
{
    public override Type VariableOwnerType => typeof(TVariableOwner);

    public override bool CanConstraintOwner(IModifierReceiver? receiver) => FindOwner(receiver) is not null;

    public override void TryApplyTo(IModifierReceiver? receiver)
    {
        if (FindOwner(receiver) is { } owner)
            ApplyTo(owner);
    }

    public override void TryRemoveFrom(IModifierReceiver? receiver)
    {
        if (FindOwner(receiver) is { } owner)
            RemoveFrom(owner);
    }

    public override IModifier GetCopy() => GetCopyExplicit();

    public virtual TSelf GetCopyExplicit() => new() { ID = ID, _Constraint = _Constraint, Provider = Provider, _Value = _Value };

    protected abstract TVariable GetVariable(TVariableOwner owner);

    protected abstract void ApplyTo(TVariableOwner owner);

    protected virtual void RemoveFrom(TVariableOwner owner) => GetVariable(owner).RemoveModifier(ID);

    private TVariableOwner? FindOwner(IModifierReceiver? receiver) =>
        receiver is TVariableOwner owner && Constraint?.CanApplyTo(receiver) != false ? owner : null;
}
