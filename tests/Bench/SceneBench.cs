using Nerith.General;
using Nerith.Title;

namespace Nerith.Bench;

/// <summary>Frames of the whole game as a player sees them: the title, and the home with its header.</summary>
static class SceneBench
{
    /// <summary>Thirty frames a second.</summary>
    const double Aim = 33.3;

    public static void Run(Report report)
    {
        using var game = new RunningGame();
        Application.Start();
        game.PlayUntil(static () => Scenes.FindFirst<TitleButtonEx>() is { Interactable: true }
            && !Scenes.FindFirst<TitlePresenter>()!.IsPlayingTitleCall);
        Measure(report, "the title");
        Scenes.FindFirst<TitlePresenter>()!.TapStart();
        game.PlayUntil(Regular.SeesTerrace);
        Measure(report, "the home");
        Time.Scale = 0;
        report.Garbage("the home while nothing moves", static () => Loop.Step(1 / 30f));
    }

    static void Measure(Report report, string scene)
    {
        foreach (var quality in (QualityLevels[])[QualityLevels.LOW, QualityLevels.MEDIUM])
        {
            GameQualitySettings.Instance.SetQuality(quality);
            report.Frames($"{scene} at {quality}", Aim);
        }
    }
}
