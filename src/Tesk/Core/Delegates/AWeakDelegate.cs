using System.Linq.Expressions;

namespace Tesk.Core.Delegates;

/// <summary>Builds callbacks that do not keep their object alive, and refuses lambdas, whose object nobody else would hold.</summary>
public abstract class AWeakDelegate
{
    /// <summary>
    /// A callback that does not keep the object behind the given one alive. Once that is gone it calls
    /// <paramref name="ifDisposed"/> and returns nothing.
    /// </summary>
    public static TDelegate Wrap<TDelegate>(TDelegate callback, Action ifDisposed) where TDelegate : Delegate
    {
        CheckMethod(callback);
        if (callback.Target is null)
            throw new ArgumentException("The callback has no object.", nameof(callback));

        var target = new WeakReference(callback.Target);
        var method = callback.Method;
        var result = method.ReturnType;
        var living = Expression.Variable(typeof(object));
        var arguments = Array.ConvertAll(method.GetParameters(), parameter => Expression.Parameter(parameter.ParameterType));
        var body = Expression.Block(
            [living],
            Expression.Assign(living, Expression.Property(Expression.Constant(target), nameof(WeakReference.Target))),
            Expression.Condition(
                Expression.Equal(living, Expression.Constant(null)),
                Expression.Block(result, Expression.Invoke(Expression.Constant(ifDisposed)), Expression.Default(result)),
                Expression.Call(Expression.Convert(living, method.DeclaringType!), method, arguments),
                result));
        return Expression.Lambda<TDelegate>(body, arguments).Compile();
    }

    /// <summary>The object behind a lambda is held by nobody else: it would be gone at the next collection.</summary>
    protected static void CheckMethod(Delegate callback)
    {
        if (callback.Method.Name.StartsWith('<'))
            throw new InvalidOperationException("Delegate must not have its own closure, and must be a class-method");
    }
}
