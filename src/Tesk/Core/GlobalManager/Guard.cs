namespace Tesk.Core.GlobalManager;

/// <summary>Calls what belongs to others: a failure is logged and stops nobody else.</summary>
internal static class Guard
{
    public static void Call(Action call)
    {
        try
        {
            call();
        }
        catch (Exception failure)
        {
            Debug.LogException(failure, call.Target);
        }
    }
}
