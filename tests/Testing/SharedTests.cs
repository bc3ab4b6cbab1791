using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Testing;

/// <summary>
/// A process can only run one game at a time, so <c>./check</c> starts several that share the tests: each takes the next one that no
/// other has started. TEST_CLAIMS names the folder where they claim them. Without it, all tests run.
/// </summary>
public sealed class SharedTests(IMessageSink log) : XunitTestFramework(log)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        Environment.GetEnvironmentVariable("TEST_CLAIMS") is { Length: > 0 } folder
            ? new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink, folder)
            : base.CreateExecutor(assembly);

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink log, string folder)
        : XunitTestFrameworkExecutor(assembly, sources, log)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> tests, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            using var runner = new Runner(TestAssembly, tests, DiagnosticMessageSink, results, options, folder);
            await runner.RunAsync();
        }
    }

    private sealed class Runner(
        ITestAssembly assembly, IEnumerable<IXunitTestCase> tests, IMessageSink log, IMessageSink results, ITestFrameworkExecutionOptions options, string folder)
        : XunitTestAssemblyRunner(assembly, tests, log, results, options)
    {
        protected override async Task<RunSummary> RunTestCollectionAsync(
            IMessageBus messages, ITestCollection collection, IEnumerable<IXunitTestCase> tests, CancellationTokenSource cancellation)
        {
            var summary = new RunSummary();
            foreach (var claimed in tests.GroupBy(GetClaim).Where(group => TryClaim(group.Key)))
                summary.Aggregate(await base.RunTestCollectionAsync(messages, collection, claimed, cancellation));

            return summary;
        }

        /// <summary>Tests with a class fixture stay together. Otherwise, each of them would create it again.</summary>
        private static string GetClaim(IXunitTestCase test)
        {
            var type = test.TestMethod.TestClass.Class;
            return type.Interfaces.Any(static type => type.Name.StartsWith("Xunit.IClassFixture", StringComparison.Ordinal)) ? type.Name : test.UniqueID;
        }

        /// <summary>Only one process can create the file.</summary>
        private bool TryClaim(string name)
        {
            string path = Path.Combine(folder, name);
            try
            {
                new FileStream(path, FileMode.CreateNew).Dispose();
                return true;
            }
            catch (IOException) when (File.Exists(path))
            {
                return false;
            }
        }
    }
}
