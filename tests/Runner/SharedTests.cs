using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Runner;

/// <summary>
/// Shares tests between processes: each takes the next one that no other has started. For each, there is a file in
/// <paramref name="folder"/>. It contains the name of the test while that is running, then how many passed and failed.
/// </summary>
internal sealed class SharedTests(string folder, IMessageSink log) : XunitTestFramework(log)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink, folder);

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink log, string folder)
        : XunitTestFrameworkExecutor(assembly, sources, log)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> tests, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            using var runner = new AssemblyRunner(TestAssembly, tests, DiagnosticMessageSink, results, options, folder);
            await runner.RunAsync();
        }
    }

    private sealed class AssemblyRunner(
        ITestAssembly assembly, IEnumerable<IXunitTestCase> tests, IMessageSink log, IMessageSink results, ITestFrameworkExecutionOptions options, string folder)
        : XunitTestAssemblyRunner(assembly, tests, log, results, options)
    {
        protected override async Task<RunSummary> RunTestCollectionAsync(
            IMessageBus messages, ITestCollection collection, IEnumerable<IXunitTestCase> tests, CancellationTokenSource cancellation)
        {
            var total = new RunSummary();
            foreach (var group in tests.GroupBy(GetGroup))
            {
                string path = Path.Combine(folder, group.Key);
                if (!TryCreate(path, group.First().DisplayName))
                    continue;

                var summary = await base.RunTestCollectionAsync(messages, collection, group, cancellation);
                await File.WriteAllTextAsync(path, $"{summary.Total - summary.Skipped - summary.Failed} {summary.Failed}\n", CancellationToken.None);
                total.Aggregate(summary);
            }

            return total;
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
