namespace Tesk.Core.GlobalManager;

/// <summary>Calls what belongs to others: a failure is logged and stops nobody else.</summary>
internal static class Guard
{
    /// <returns>Whether it went through.</returns>
    public static bool Call(Action call)
    {
        try
        {
            call();
            return true;
        }
        catch (Exception failure)
        {
            Debug.LogException(failure, call.Target);
            return false;
        }
    }
}
