using System.Diagnostics;
using System.Reflection;

namespace Nerith.Makers.Content;

/// <summary>
/// Further processes of a build program, which make steps of the same phase. The engine draws in one thread of a
/// process, so that a phase full of pictures would leave most processors idle.
/// </summary>
sealed class BuildHelpers(BuildPhase phase) : IDisposable
{
    /// <summary>The option with which a helper is started, followed by its phase.</summary>
    public const string Option = "--help-with";

    /// <summary>Processors for each process: OpenGL keeps some busy when there is no graphics card.</summary>
    const int ProcessorsEach = 2;

    /// <summary>
    /// Steps that each process works on: while one is drawn, the others are painted and packed. More would only wait, and
    /// keep them from the other processes.
    /// </summary>
    public const int StepsAtOnce = 3;

    /// <summary>Helpers are worth their start as soon as there is more to make than this process works on. It makes one film at a time.</summary>
    readonly int many = (phase == BuildPhase.Films ? 1 : StepsAtOnce) + 1;

    readonly List<Process> helpers = [];
    int made;

    /// <summary>Has the helpers started when there turns out to be much to make.</summary>
    public void CountMade()
    {
        if (Interlocked.Increment(ref made) != many)
            return;
        // The program itself is one of those that share the processors.
        for (var i = 1; i < System.Environment.ProcessorCount / ProcessorsEach; i++)
            helpers.Add(Start());
    }

    public void Dispose()
    {
        foreach (var helper in helpers)
        {
            // This asks the helper to end; it still finishes the step that it is at.
            helper.StandardInput.Close();
            helper.WaitForExit();
            helper.Dispose();
        }
    }

    /// <summary>In a helper: whether the program that it helps has ended, or needs no more help.</summary>
    public static CancellationToken UntilDismissed()
    {
        var dismissal = new CancellationTokenSource();
        new Thread(() =>
        {
            while (Console.In.Read() >= 0)
                continue;
            dismissal.Cancel();
        }) { IsBackground = true }.Start();
        return dismissal.Token;
    }

    Process Start()
    {
        var program = System.Environment.ProcessPath!;
        var start = new ProcessStartInfo(program) { RedirectStandardInput = true };
        // "dotnet Studio.dll" or the program's own executable.
        if (Path.GetFileNameWithoutExtension(program) == "dotnet")
            start.ArgumentList.Add(Assembly.GetEntryAssembly()!.Location);
        start.ArgumentList.Add(Option);
        start.ArgumentList.Add($"{phase}");
        return Process.Start(start)!;
    }
}
