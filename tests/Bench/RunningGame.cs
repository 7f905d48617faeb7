using System.Diagnostics;
using Nerith.Formats;
using Nerith.General;
using Nerith.Server;
using Nerith.Title;
using Nerith.UI;

namespace Nerith.Bench;

/// <summary>The whole game with its server, on the device of a <see cref="Regular"/>, just before the title opens.</summary>
sealed class RunningGame : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("bench");
    readonly Display display;

    public RunningGame()
    {
        DataFolder.Use(folder.FullName);
        Log.Sink = static (level, text) => Console.Error.Write(level == LogLevel.Error ? text + "\n" : "");
        Application.Prepare();
        UnusedTypes.Load();
        Server = Task.Run(() => GameServer.Start(
            new ServerOptions(ContentFolder.Public, DataFolder.At("players.db"), HasResidents: true))).Result;
        Environment.Server = Server.Address;
        display = Display.Open("Bench", (int)Canvas.Reference.X, (int)Canvas.Reference.Y, hidden: true);
        Loop.Start();
        var settling = Routine.Start(Regular.Settle());
        PlayUntil(() => settling.IsDone);
    }

    public GameServer Server { get; }

    public static long Megabytes => System.Environment.WorkingSet >> 20;

    /// <summary>With nothing in front of the terrace.</summary>
    public static RunningGame AtHome()
    {
        var game = new RunningGame();
        Application.Start();
        game.PlayUntil(static () => Scenes.FindFirst<TitleButtonEx>() is { Interactable: true });
        Scenes.FindFirst<TitlePresenter>()!.TapStart();
        game.PlayUntil(Regular.SeesTerrace);
        return game;
    }

    /// <summary>One drawn frame at the pace at which the player sees them.</summary>
    /// <param name="touch">What the player does in it.</param>
    /// <returns>How long it took, and how much work it was for all processors together.</returns>
    public (double Milliseconds, double Work) Frame(Action? touch = null)
    {
        var (start, work) = (Stopwatch.GetTimestamp(), System.Environment.CpuUsage.TotalTime);
        if (touch is not null)
            MainThread.Post(touch);
        Loop.Step(1 / 30f);
        Display.Current!.Gl.Finish();
        var time = Stopwatch.GetElapsedTime(start);
        var done = (System.Environment.CpuUsage.TotalTime - work).TotalMilliseconds;
        if (TimeSpan.FromSeconds(1 / 30.0) - time is { Ticks: > 0 } rest)
            Thread.Sleep(rest);
        return (time.TotalMilliseconds, done);
    }

    /// <summary>As a tap on the section in the header does, until its first screen stands there.</summary>
    public void GoTo(Section section)
    {
        var former = MainCanvas.Instance.GetTopContentView();
        // Whoever stands on the terrace already is not led there once more.
        GoTo($"{section}", () => Header.Instance.SetSection(section, isCallOnValueChanged: true),
            () => MainCanvas.Instance.GetTopContentView() is { IsOpen: true } view
                && (section == Section.Home ? Regular.SeesTerrace() : view != former));
    }

    public void GoTo(string place, Action enter, Func<bool> hasArrived)
    {
        const int patience = 60, most = 30 * 60;
        for (var frame = 0; Loading.IsShown || !hasArrived(); frame++)
        {
            if (frame > most)
                throw new TimeoutException($"There is no way from {Scenes.Active.Name} to {place}.");
            // While the last change still ends, the game refuses the next, as it does a player who taps too early.
            if (frame % patience == 0 && !Loading.IsShown)
                enter();
            Frame();
        }
    }

    /// <summary>Without drawing; afterwards, frames are drawn.</summary>
    public void PlayUntil(Func<bool> isThere)
    {
        // Steps and not minutes: the machine may stop this program for the sake of others.
        var left = 20_000;
        for (Loop.IsDrawing = false; !isThere(); Thread.Sleep(5))
        {
            if (left-- == 0)
                throw new TimeoutException($"The game does not get past the scene \"{Scenes.Active.Name}\".");
            Loop.Step(1 / 30f);
        }
        Loop.IsDrawing = true;
    }

    public void Dispose()
    {
        Loop.Stop();
        display.Dispose();
        Task.Run(() => Server.DisposeAsync().AsTask()).Wait();
        folder.Delete(recursive: true);
    }
}
