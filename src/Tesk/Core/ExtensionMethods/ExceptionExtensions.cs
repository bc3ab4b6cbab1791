namespace Tesk.Core.ExtensionMethods;

/// <summary>Walks from a failure to its causes.</summary>
public static class ExceptionExtensions
{
    /// <summary>The failure, its cause, the cause of that one and so on.</summary>
    public static IEnumerable<Exception> InnerExceptionsAndSelf(this Exception? exception)
    {
        for (; exception is not null; exception = exception.InnerException)
            yield return exception;
    }
}
