using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Nerith.Robot;

/// <summary>
/// Lets several processes work through one assembly's tests. A process holds only one game, so its tests cannot run side by side;
/// instead each process takes the next test that no other has claimed in the folder that <c>MIRAVALE_TEST_CLAIMS</c> names.
/// Without that folder a process runs them all.
/// </summary>
public sealed class SharedRun(IMessageSink messages) : XunitTestFramework(messages)
{
    static readonly string? claims = Environment.GetEnvironmentVariable("MIRAVALE_TEST_CLAIMS");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    static bool Claim(IXunitTestCase test)
    {
        if (claims is null)
            return true;
        var file = Path.Combine(claims, Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(test.UniqueID))));
        try
        {
            File.Open(file, FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(file))
        {
            return false;
        }
    }

    sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink diagnostics)
        : XunitTestFrameworkExecutor(assembly, sources, diagnostics)
    {
        protected override async void RunTestCases(
            IEnumerable<IXunitTestCase> tests, IMessageSink messages, ITestFrameworkExecutionOptions options)
        {
            var all = tests.ToList();
            // Whoever waits for the tests can see how many there are.
            if (claims is not null)
                File.WriteAllText(Path.Combine(claims, $"all-{all.Count}"), "");
            using var runner = new Runner(TestAssembly, all, DiagnosticMessageSink, messages, options);
            await runner.RunAsync();
        }
    }

    sealed class Runner(ITestAssembly assembly, IEnumerable<IXunitTestCase> all, IMessageSink diagnostics, IMessageSink messages,
        ITestFrameworkExecutionOptions options) : XunitTestAssemblyRunner(assembly, all, diagnostics, messages, options)
    {
        protected override async Task<RunSummary> RunTestCollectionAsync(
            IMessageBus bus, ITestCollection collection, IEnumerable<IXunitTestCase> tests, CancellationTokenSource cancellation)
        {
            var summary = new RunSummary();
            foreach (var test in tests.Where(Claim))
                summary.Aggregate(await base.RunTestCollectionAsync(bus, collection, [test], cancellation));
            return summary;
        }
    }
}
