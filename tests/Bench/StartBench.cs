using System.Diagnostics;
using System.Runtime;
using Nerith.Formats;
using Nerith.General;
using Nerith.Server;
using Nerith.Title;

namespace Nerith.Bench;

/// <summary>
/// A regular's way from the program's start to home, in a process of its own and in real time. A first process makes the
/// account and fills the cache. The last one draws nothing: without a screen the processor draws, in the program's own memory,
/// and the difference is what a graphics card would take over.
/// </summary>
static class StartBench
{
    /// <summary>The argument with which this program becomes the game that is measured.</summary>
    public const string AsGame = "--as-game";

    static readonly Process self = Process.GetCurrentProcess();
    static double lastSeconds, lastWork, lastCompiling;
    static long lastMemory;

    static double Seconds => (DateTime.Now - self.StartTime).TotalSeconds;

    /// <summary>Of all processors together. It hardly depends on what else the machine is doing.</summary>
    static double Work => System.Environment.CpuUsage.TotalTime.TotalSeconds;

    static double Compiling => JitInfo.GetCompilationTime().TotalSeconds;

    static long Megabytes => System.Environment.WorkingSet >> 20;

    public static void Run(Report _)
    {
        var folder = Directory.CreateTempSubdirectory("bench");
        foreach (var isDrawn in (bool[])[true, true, false])
            using (var game = Process.Start(System.Environment.ProcessPath!, [AsGame, folder.FullName, $"{isDrawn}"]))
                if (!game.WaitForExit(TimeSpan.FromMinutes(2)))
                {
                    game.Kill();
                    Console.WriteLine("  MISSED the game never came home");
                }
        folder.Delete(recursive: true);
    }

    public static void Play(string folder, bool isDrawn)
    {
        DataFolder.Use(folder);
        var isRegular = File.Exists(DataFolder.At("players.db"));
        if (isRegular)
            Console.WriteLine(isDrawn ? "  every frame drawn by the processor" : "  nothing drawn");
        Play(isRegular ? Measure(new Report()) : Visit(), isRegular ? Note : static _ => { }, isDrawn);
    }

    /// <summary>Runs the game in real time until a routine has ended that does what a player does.</summary>
    /// <param name="note">Is told of each step of the start.</param>
    public static void Play(IEnumerator<Wait> visit, Action<string> note, bool isDrawn = true, DownloadThrottle? line = null)
    {
        Log.Sink = static (level, text) => Console.Error.Write(level == LogLevel.Error ? text + "\n" : "");
        note("the runtime starts");
        Application.Prepare();
        UnusedTypes.Load();
        var starting = Task.Run(() => GameServer.Start(
            new ServerOptions(ContentFolder.Public, DataFolder.At("players.db"), Throttle: line, HasResidents: true)));
        using var display = Display.Open("Bench", (int)Canvas.Reference.X, (int)Canvas.Reference.Y, hidden: true);
        note("window and OpenGL");
        Environment.Server = starting.Result.Address;
        note("what is left of the local server's start");
        Loop.Start();
        Loop.IsDrawing = isDrawn;
        Routine.Start(visit).WhenEnded(Loop.Quit);
        Pace.RunUntilQuit();
        Loop.Stop();
    }

    /// <summary>The first visit leaves the graphics driver's compiled shaders behind, as a player's first start does.</summary>
    static IEnumerator<Wait> Visit()
    {
        yield return Wait.For(Regular.Settle());
        Application.Start();
        yield return Wait.Until(static () => Scenes.FindFirst<TitleButtonEx>() is { Interactable: true });
        Scenes.FindFirst<TitlePresenter>()!.TapStart();
        yield return Wait.Until(Regular.IsHome);
        yield return Wait.Frame;
    }

    static IEnumerator<Wait> Measure(Report report)
    {
        Application.Start();
        yield return Wait.Until(static () => Scenes.Active.Name == "Title");
        Note("the title's scene is read");
        yield return Wait.Frame;
        Note("its first frame");
        report.Line("program start to the title", $"{Seconds:0.00} s", "below 3 s", Seconds < 3);

        var title = Scenes.FindFirst<TitlePresenter>()!;
        yield return Wait.Until(() => Scenes.FindFirst<TitleButtonEx>() is { Interactable: true } && !title.IsPlayingTitleCall);
        Note("opening and call (the player watches)");
        var tapped = Seconds;
        title.TapStart();
        yield return Wait.Until(static () => MasterData.Instance.Loaded);
        Note("login and master data");
        yield return Wait.Until(static () => Loading.IsShown && LocalUser.Instance.Loaded);
        Note("the player's data");
        yield return Wait.Until(static () => Scenes.Active.Name == "Main");
        Note("size check and change of scenes");
        yield return Wait.Until(Regular.IsHome);
        Note("terrace, heroines and header are loaded");
        yield return Wait.Frame;
        Note("home's first frame");
        report.Line("title to home", $"{Seconds - tapped:0.00} s", "below 2 s", Seconds - tapped < 2);

        yield return Wait.UnscaledSeconds(3);
        var managed = GC.GetGCMemoryInfo().TotalCommittedBytes >> 20;
        report.Line("memory at home", $"{Megabytes} MB with the server, {managed} MB of it managed", "below 500 MB", Megabytes < 500);
        if (RenderQuality.Affordable < 1)
            Console.WriteLine($"      the machine did not keep up: the 3D picture has {RenderQuality.Affordable:P0} of its width");
    }

    /// <summary>What a step has cost since the one before it.</summary>
    static void Note(string step)
    {
        Console.WriteLine($"      {Seconds - lastSeconds,5:0.00} s {Work - lastWork,5:0.00} s of work, {Compiling - lastCompiling,5:0.00} s of it compiling " +
            $"{Megabytes - lastMemory,5:+0;-0} MB  {step}");
        lastSeconds = Seconds;
        lastWork = Work;
        lastCompiling = Compiling;
        lastMemory = Megabytes;
    }
}
