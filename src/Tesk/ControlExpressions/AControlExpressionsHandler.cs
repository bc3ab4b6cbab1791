using System.Diagnostics.CodeAnalysis;
using Tesk.Core.Data;

namespace Tesk.ControlExpressions;

/// <summary>What a short text in data asks for, such as "OpenScreen*Shop".</summary>
public abstract class AControlExpressionAction
{
    /// <summary>Whether the game knows what the text names.</summary>
    public virtual bool HasTarget => true;

    /// <returns>Whether it was done.</returns>
    public abstract bool InvokeAction();

    /// <summary>Whether the window that carries the text should make room.</summary>
    public virtual bool ShouldCloseWindowOnInvoke() => true;
}

/// <summary>Knows one kind of control expressions.</summary>
public abstract class AControlExpressionsHandler : EnhancedDataAsset
{
    public const char ExpressionSeparator = '*';

    public abstract string ExpressionPrefix { get; }

    public bool CanHandleExpressions(string? expression) => TryGetAction(expression, out _);

    public AControlExpressionAction? GetAction(string? expression) => TryGetAction(expression, out var action) ? action : null;

    public string[] DivideExpression(string? expression) => string.IsNullOrEmpty(expression) ? [] : expression.Split(ExpressionSeparator);

    protected virtual bool TryGetAction(string? expression, [NotNullWhen(true)] out AControlExpressionAction? action)
    {
        action = DivideExpression(expression) is [var prefix, var argument, ..] && prefix == ExpressionPrefix ? CreateAction(argument) : null;
        return action is not null;
    }

    /// <returns>Null for an argument that makes no sense.</returns>
    protected abstract AControlExpressionAction? CreateAction(string argument);
}
