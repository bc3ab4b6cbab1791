using Xunit;
using Xunit.Abstractions;

namespace Runner;

/// <summary>Prints the tests that fail.</summary>
internal sealed class FailureLog(TextWriter output) : LongLivedMarshalByRefObject, IMessageSink
{
    private readonly AutoResetEvent _finished = new(false);

    public bool HasFailures { get; private set; }

    public bool OnMessage(IMessageSinkMessage message)
    {
        if (message is IFailureInformation failure)
            Print(message, failure);
        else if (message is ITestAssemblyFinished)
            _finished.Set();

        return true;
    }

    /// <summary>Waits for the tests of an assembly.</summary>
    public void WaitUntilFinished() => _finished.WaitOne();

    private void Print(IMessageSinkMessage message, IFailureInformation failure)
    {
        HasFailures = true;
        string name = message is ITestMessage { Test: var test } ? test.DisplayName : message.GetType().Name;
        output.WriteLine($"{name} failed:\n{string.Join('\n', failure.Messages)}\n{string.Join('\n', failure.StackTraces)}\n");
    }
}
