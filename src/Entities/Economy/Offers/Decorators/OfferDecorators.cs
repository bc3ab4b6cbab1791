using Engine.Assets;
using Tesk.Saving.DefinitionTranslation;

namespace Entities.Economy.Offers.Decorators;

/// <summary>A mark that an offer can carry, such as a golden plate.</summary>
public abstract class AOfferDecoratorDefinition : SavedDefinition;

/// <summary>A mark that says everything by being there.</summary>
public sealed class OfferDecoratorDefinition : AOfferDecoratorDefinition;

/// <summary>A mark that shows something of its offer.</summary>
public abstract class OfferDecoratorWithContext : AOfferDecoratorDefinition
{
    public abstract Type ContextType { get; }
}

/// <typeparam name="T">What it shows.</typeparam>
public abstract class OfferDecoratorWithContext<T> : OfferDecoratorWithContext where T : ADecoratorContext
{
    public override Type ContextType => typeof(T);
}

/// <summary>What a mark shows of one offer.</summary>
public abstract class ADecoratorContext;

/// <summary>A mark of one offer.</summary>
public sealed class OfferDecoratorConfig : IAuthored
{
    public AOfferDecoratorDefinition _Decorator = null!;
    public ADecoratorContext? _Context;

    public AOfferDecoratorDefinition Decorator => _Decorator;

    public ADecoratorContext? Context => _Context;

    public void Check(DataReport report, string field)
    {
        report.Require(_Decorator is not null, field, "has no decorator");
        if (_Decorator is OfferDecoratorWithContext needy)
            report.Require(needy.ContextType.IsInstanceOfType(_Context), field, $"needs a context of the kind {needy.ContextType.Name}");
    }
}

/// <summary>All marks that offers can carry. An unknown id gives one without a context.</summary>
public sealed class OfferDecoratorDefinitionsTranslator
    : ADefinitionsTranslator<AOfferDecoratorDefinition, OfferDecoratorDefinition, OfferDecoratorDefinitionsTranslator>;
