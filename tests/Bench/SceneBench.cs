using Nerith.Formats;
using Nerith.General;
using Nerith.Title;
using Nerith.Server;

namespace Nerith.Bench;

/// <summary>Frames of the whole game as a player sees them: the title, and the home with its header.</summary>
static class SceneBench
{
    /// <summary>Thirty frames a second.</summary>
    const double Aim = 33.3;

    public static void Run(Report report)
    {
        var folder = Directory.CreateTempSubdirectory("bench");
        DataFolder.Use(folder.FullName);
        Log.Sink = static (level, text) => Console.Error.Write(level == LogLevel.Error ? text + "\n" : "");
        Application.Prepare();
        var server = Task.Run(() => GameServer.Start(new ServerOptions(ContentFolder.Public, DataFolder.At("players.db")))).Result;
        Environment.Server = server.Address;
        using var display = Display.Open("Bench", (int)Canvas.Reference.X, (int)Canvas.Reference.Y, hidden: true);
        Loop.Start();
        var isSettled = false;
        Routine.Start(Regular.Settle()).WhenEnded(() => isSettled = true);
        PlayUntil(() => isSettled);

        Application.Start();
        PlayUntil(static () => Scenes.FindFirst<TitleButtonEx>() is { Interactable: true }
            && !Scenes.FindFirst<TitlePresenter>()!.IsPlayingTitleCall);
        Measure(report, "the title");
        Scenes.FindFirst<TitlePresenter>()!.TapStart();
        PlayUntil(Regular.IsHome);
        Measure(report, "the home");
        Time.Scale = 0;
        report.Garbage("the home while nothing moves", static () => Loop.Step(1 / 30f));

        Loop.Stop();
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        folder.Delete(recursive: true);
    }

    static void Measure(Report report, string scene)
    {
        foreach (var quality in (QualityLevels[])[QualityLevels.LOW, QualityLevels.MEDIUM])
        {
            GameQualitySettings.Instance.SetQuality(quality);
            report.Frames($"{scene} at {quality}", Aim);
        }
    }

    static void PlayUntil(Func<bool> isThere)
    {
        var limit = DateTime.UtcNow.AddMinutes(2);
        for (Loop.IsDrawing = false; !isThere(); Thread.Sleep(5))
        {
            if (DateTime.UtcNow > limit)
                throw new TimeoutException($"The game does not get past the scene \"{Scenes.Active.Name}\".");
            Loop.Step(1 / 30f);
        }
        Loop.IsDrawing = true;
    }
}
