using System.Diagnostics;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Nerith.Formats;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Nerith.Robot;

/// <summary>
/// Lets several processes work through one assembly's tests. A process holds only one game, so its tests cannot run side by side;
/// instead each process takes the next test that no other has claimed in the folder that <c>MIRAVALE_TEST_CLAIMS</c> names.
/// Without that folder a process runs them all. Those that took longest the last time come first, so that in the end nobody waits
/// for one of them alone.
/// </summary>
public sealed class SharedRun(IMessageSink messages) : XunitTestFramework(messages)
{
    static readonly string? claims = Environment.GetEnvironmentVariable("MIRAVALE_TEST_CLAIMS");

    /// <summary>How many milliseconds each test took the last time, a file for each.</summary>
    static readonly string times = Path.GetFullPath("../times", ContentFolder.Built);

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    static bool Claim(IXunitTestCase test)
    {
        if (claims is null)
            return true;
        var file = Path.Combine(claims, NameOf(test));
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

    static string NameOf(IXunitTestCase test) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(test.UniqueID)));

    /// <summary>The milliseconds of a test; the most there are for one that has never run.</summary>
    static long TimeOf(IXunitTestCase test)
    {
        try
        {
            return long.TryParse(File.ReadAllText(Path.Combine(times, NameOf(test))), out var known) ? known : long.MaxValue;
        }
        catch (IOException)
        {
            return long.MaxValue;
        }
    }

    /// <summary>Whether a test takes minutes, which also holds where it has never run.</summary>
    static bool IsLong(IXunitTestCase test) => test.Traits.TryGetValue("Length", out var lengths) && lengths.Contains("long");

    static void KeepTime(IXunitTestCase test, TimeSpan time)
    {
        try
        {
            Directory.CreateDirectory(times);
            File.WriteAllText(Path.Combine(times, NameOf(test)), $"{(long)time.TotalMilliseconds}");
        }
        catch (IOException)
        {
            // Another process writes it at the same moment, or the disk is full. It only decides an order.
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
            var inOrder = claims is null ? tests : tests.OrderByDescending(TimeOf).ThenByDescending(IsLong);
            foreach (var test in inOrder.Where(Claim))
            {
                var begun = Stopwatch.GetTimestamp();
                summary.Aggregate(await base.RunTestCollectionAsync(bus, collection, [test], cancellation));
                KeepTime(test, Stopwatch.GetElapsedTime(begun));
            }
            return summary;
        }
    }
}
