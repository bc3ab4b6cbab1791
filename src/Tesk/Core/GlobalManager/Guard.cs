namespace Tesk.Core.GlobalManager;

/// <summary>Calls what belongs to others: a failure is logged and stops nobody else.</summary>
public static class Guard
{
    /// <returns>Whether it went through.</returns>
    public static bool Call(Action call) => Call(call.Target, call, static (_, call) => call());

    /// <summary>The same without a new delegate for each call.</summary>
    /// <param name="target">Named in the log.</param>
    /// <param name="argument">Given to the call as well.</param>
    /// <param name="call">What may fail.</param>
    public static bool Call<T, TArgument>(T target, TArgument argument, Action<T, TArgument> call)
    {
        try
        {
            call(target, argument);
            return true;
        }
        catch (Exception failure)
        {
            Debug.LogException(failure, target);
            return false;
        }
    }
}
