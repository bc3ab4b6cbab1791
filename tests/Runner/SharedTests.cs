using System.Diagnostics;
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Runner;

/// <summary>
/// Shares tests between processes: each takes the next one that no other has started. For each, there is a file in
/// <paramref name="folder"/>. It contains the name of the test while that is running, then how many passed and failed.
/// </summary>
/// <param name="filter">A part of the names of the tests to run.</param>
internal sealed class SharedTests(string folder, string filter, FailureLog log) : XunitTestFramework(log)
{
    /// <summary>No test takes nearly as long, even if all cores are busy with something else.</summary>
    private static readonly TimeSpan TimeLimit = TimeSpan.FromMinutes(5);

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, log, folder, filter);

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, FailureLog log, string folder, string filter)
        : XunitTestFrameworkExecutor(assembly, sources, log)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> tests, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            var selected = tests.Where(test => test.DisplayName.Contains(filter, StringComparison.Ordinal));
            using var runner = new AssemblyRunner(TestAssembly, selected, log, results, options, folder);
            await runner.RunAsync();
        }
    }

    private sealed class AssemblyRunner(
        ITestAssembly assembly, IEnumerable<IXunitTestCase> tests, FailureLog log, IMessageSink results, ITestFrameworkExecutionOptions options, string folder)
        : XunitTestAssemblyRunner(assembly, tests, log, results, options)
    {
        protected override async Task<RunSummary> RunTestCollectionAsync(
            IMessageBus messages, ITestCollection collection, IEnumerable<IXunitTestCase> tests, CancellationTokenSource cancellation)
        {
            var total = new RunSummary();
            foreach (var group in tests.GroupBy(GetGroup))
            {
                string path = Path.Combine(folder, group.Key);
                string name = group.First().DisplayName;
                if (!TryCreate(path, name))
                    continue;

                if (WindowsSkips.Find(group.First()) is { } reason)
                {
                    messages.QueueMessage(new TestSkipped(new XunitTest(group.First(), name), reason));
                    await File.WriteAllTextAsync(path, "0 0\n", CancellationToken.None);
                    continue;
                }

                await using var limit = new Timer(_ => End(path, name), null, TimeLimit, Timeout.InfiniteTimeSpan);
                var summary = await base.RunTestCollectionAsync(messages, collection, group, cancellation);
                await File.WriteAllTextAsync(path, $"{summary.Total - summary.Skipped - summary.Failed} {summary.Failed}\n", CancellationToken.None);
                total.Aggregate(summary);
            }

            return total;
        }

        /// <summary>Nothing can stop a test that hangs, so the process ends with it. <c>./check</c> starts another one for the other tests.</summary>
        private void End(string path, string name)
        {
            log.ReportHang(name, TimeLimit);
            File.WriteAllText(path, "0 1\n");
            Process.GetCurrentProcess().Kill();
        }

        /// <summary>Tests with a class fixture stay together. Otherwise, each of them would create it again.</summary>
        private static string GetGroup(IXunitTestCase test)
        {
            var type = test.TestMethod.TestClass.Class;
            return type.Interfaces.Any(static type => type.Name.StartsWith("Xunit.IClassFixture", StringComparison.Ordinal)) ? type.Name : test.UniqueID;
        }

        /// <summary>Only one process can create the file.</summary>
        private static bool TryCreate(string path, string content)
        {
            try
            {
                using var writer = new StreamWriter(new FileStream(path, FileMode.CreateNew));
                writer.WriteLine(content);
                return true;
            }
            catch (IOException) when (File.Exists(path))
            {
                return false;
            }
        }
    }
}
