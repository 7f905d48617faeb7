using System.Diagnostics;
using Nerith.ADV;
using Nerith.General;
using Nerith.UI;

namespace Nerith.Bench;

/// <summary>A story at MEDIUM: three heroines talk on the terrace.</summary>
static class TalkBench
{
    const int Scenario = 90011;

    public static void Run(Report report)
    {
        using var game = RunningGame.AtHome();
        // A player has seen the home and a loading screen before the first tap.
        Loading.Instance.Show(LoadingType.Tips);
        Draw(frames: 10);
        Loading.Instance.Hide();
        Draw(frames: 30);

        var arguments = new Dictionary<string, object?>();
        arguments.AddScenarioSceneArgument(new ScenarioData { id = Scenario });
        var waited = Stopwatch.StartNew();
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.ADVScenario, arguments);
        for (var last = TimeSpan.Zero; EventPresenter.Reference?.Talk.IsOpen != true && last.TotalMinutes < 1;)
        {
            // The game's time follows the clock, so that a fade counts as long as a player waits for it.
            Thread.Sleep(Math.Max(33 - (int)(waited.Elapsed - last).TotalMilliseconds, 0));
            var passed = waited.Elapsed - last;
            last += passed;
            Loop.Step((float)passed.TotalSeconds);
        }
        var seconds = waited.Elapsed.TotalSeconds;
        report.Line("from the tap to the first line", $"{seconds:0.0} s", "below 2 s", seconds < 2);
        report.Frames("three heroines talking", 33.3);
    }

    static void Draw(int frames)
    {
        for (; frames > 0; frames--)
            Loop.Step(1 / 30f);
    }
}
