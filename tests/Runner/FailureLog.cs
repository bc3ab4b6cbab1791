using Xunit;
using Xunit.Abstractions;

namespace Runner;

/// <summary>Prints the tests that fail, and those that can't run on this machine.</summary>
internal sealed class FailureLog(TextWriter output) : LongLivedMarshalByRefObject, IMessageSink
{
    private readonly AutoResetEvent _finished = new(false);

    public bool HasFailures { get; private set; }

    public bool OnMessage(IMessageSinkMessage message)
    {
        if (message is IFailureInformation failure)
            Print(message, failure);
        else if (message is ITestSkipped skipped)
            output.WriteLine($"{skipped.Test.DisplayName} was skipped: {skipped.Reason}");
        else if (message is ITestAssemblyFinished)
            _finished.Set();

        return true;
    }

    /// <summary>Waits for the tests of an assembly.</summary>
    public void WaitUntilFinished() => _finished.WaitOne();

    /// <summary>Prints a test that doesn't end.</summary>
    public void ReportHang(string name, TimeSpan limit) => output.WriteLine($"{name} failed:\nIt didn't end within {limit.TotalMinutes} minutes.\n");

    private void Print(IMessageSinkMessage message, IFailureInformation failure)
    {
        HasFailures = true;
        string name = message is ITestMessage { Test: var test } ? test.DisplayName : message.GetType().Name;
        output.WriteLine($"{name} failed:\n{string.Join('\n', failure.Messages)}\n{string.Join('\n', failure.StackTraces)}\n");
    }
}
