/*
 * Drives one running game through sections and scenes, lap after lap, and reports the slowest
 * change to each place, the highest memory seen and the memory after each lap. A lap visits the
 * sections first, then enters each scene from home and returns there. Measure times each of these
 * steps and keeps the maxima in the locals of Run, from which the report is written at the end.
 */
using System.Diagnostics;
using Nerith.ADV;
using Nerith.DressRoom;
using Nerith.General;
using Nerith.Home;
using Nerith.Photo;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.Bench;

/// <summary>
/// Laps through the sections that are open to a new account, then to each other scene and back: how long every change takes, and
/// what the game holds afterwards. "./bench laps 3" drives three.
/// </summary>
static class LapBench
{
    const int Laps = 20, MostMegabytes = 700, Story = 90011;
    const double MostSeconds = 2;

    /// <summary>
    /// Home stands last, because the scenes that follow are entered from there.
    /// </summary>
    static readonly Section[] sections =
        [Section.Quest, Section.Formation, Section.GrowUp, Section.Gacha, Section.Shop, Section.Home];

    /// <summary>
    /// Enter and Leave only set a change going; game.GoTo gets them together with the condition
    /// that tells when the place is reached.
    /// </summary>
    static readonly (string Name, Action<RunningGame> Enter, Func<bool> IsThere, Action Leave)[] scenes =
    [
        ("a battle", FightBench.Begin, static () => FightBench.IsOnStage, FightBench.Leave),
        ("a story", static _ => Change(SceneType.ADVScenario, new() { [ScenarioData.key] = new ScenarioData { id = Story } }),
            static () => EventPresenter.Reference?.Talk.IsOpen == true, GoHome),
        ("a heroine", static _ =>
        {
            var arguments = new Dictionary<string, object?>();
            arguments.AddCommunicateHeroineID(Heroine);
            // As the header does; the scene takes it away when the heroine stands there.
            Loading.Instance.Show(LoadingType.Tips);
            Change(SceneType.Communicate, arguments);
        }, static () => IsIn(SceneType.Communicate), GoHome),
        ("the dress room", static _ => new DressRoomSceneArgument { HeroineID = Heroine }.Enter(),
            static () => IsIn(SceneType.DressRoom), GoHome),
        ("the photo studio", static _ => PhotoStudioSceneManager.Enter(Heroine), static () => IsIn(SceneType.PhotoStudio), GoHome)
    ];

    /// <summary>
    /// Read when a scene is entered and not when the table above is made, since it needs a home
    /// that has its character.
    /// </summary>
    static int Heroine => HomeManager.Instance.CharacterData!.Heroine_ID;

    public static void Run(Report report)
    {
        using var game = RunningGame.AtHome();
        var (megabytes, highest) = (new List<long>(), 0L);
        var slowest = new Dictionary<string, double>();
        var laps = report.Count ?? Laps;
        for (var i = 0; i < laps; i++)
        {
            foreach (var section in sections)
                Measure($"{section}", () => game.GoTo(section));
            foreach (var (name, enter, isThere, leave) in scenes)
            {
                Measure(name, () => game.GoTo(name, () => enter(game), isThere));
                // The way back is a place of its own in the report, and it ends only when the
                // terrace is seen.
                Measure($"home from {name}", () => game.GoTo("home", leave, Regular.SeesTerrace));
            }
            // Taken at the end of a lap, at home, so the readings of different laps can be
            // compared.
            megabytes.Add(RunningGame.Megabytes);
            Console.WriteLine($"      lap {i + 1}: {megabytes[^1]} MB");
        }
        foreach (var (place, seconds) in slowest)
            report.Line($"to {place}, the slowest of {laps}", $"{seconds:0.0} s", $"at most {MostSeconds} s", seconds <= MostSeconds);
        report.Line("the most memory on the way", $"{highest} MB", $"below {MostMegabytes} MB", highest < MostMegabytes);
        // A single lap has no second one to compare with.
        if (laps > 1)
            report.Line($"memory after each of {laps} laps", $"{string.Join(", ", megabytes)} MB", "the last at most 5% above the second",
                megabytes[^1] <= megabytes[1] * 1.05);

        void Measure(string place, Action go)
        {
            var clock = Stopwatch.StartNew();
            go();
            // Keeps the worst over all laps; a place not yet visited counts as 0. Times of 1.2,
            // 0.9 and 1.5 s leave 1.5.
            slowest[place] = Math.Max(slowest.GetValueOrDefault(place), clock.Elapsed.TotalSeconds);
            // Memory is sampled when a change is over, so a short peak in the middle of one does
            // not show.
            highest = Math.Max(highest, RunningGame.Megabytes);
        }
    }

    /// <summary>
    /// The type of the scene is not enough: the loading screen may still cover it.
    /// </summary>
    static bool IsIn(SceneType scene) => LevelManager.Instance.CurrentSceneType == scene && !Loading.IsShown;

    static void GoHome() => Change(SceneType.Main, null);

    static void Change(SceneType scene, Dictionary<string, object?>? arguments)
    {
        // Open views are removed only if the change was accepted; otherwise they stay as they are.
        if (LevelManager.Instance.ChangeTo(scene, arguments))
            MainCanvas.Instance.DeleteAllView();
    }
}
