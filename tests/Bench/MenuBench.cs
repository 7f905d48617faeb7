using System.Diagnostics;
using System.Runtime;
using Nerith.General;
using Nerith.UI;

namespace Nerith.Bench;

/// <summary>
/// Opens every menu and dialog that is one tap away from a section, and tells its worst frame until it stands still, and what it
/// then asks of the processor. "./bench menus Quest Shop 2" goes two taps deep in these sections.
/// </summary>
sealed class MenuBench(Report report, RunningGame game)
{
    const int Response = 5, LongestOpening = 90, RestFrames = 30, MostMeasures = 3;

    /// <summary>The runtime counts as at rest when it compiles fewer methods in <see cref="RestFrames"/>.</summary>
    const int FewMethods = 20, LongestCompiling = 600;

    const double MostMilliseconds = 50, MostAtRest = 0.1;

    static readonly Section[] sections =
        [Section.Home, Section.GrowUp, Section.Formation, Section.Quest, Section.Shop, Section.Gacha];

    /// <summary>What goes on for the player to see: a skill's movie, and the guide's figure with her lights.</summary>
    static readonly string[] lively = ["UI_sub_GachaSkillMovie", "UI_sub_tutorialGuideChara"];

    readonly HashSet<string> known = [];
    int opened, slow, busy;

    static UIView? Front => MainCanvas.Instance.CurrentView;

    static Scenode? FrontDialog => Dialog.Instance.DialogCount > 0
        ? UIManager.Instance.GetDialogCanvas().NormalLayer.Node.Children.LastOrDefault() : null;

    static string Place => $"{Front?.Node.Name} {FrontDialog?.Name}".Replace("(Clone)", "").Trim();

    static bool IsSettled => Front is null or { IsOpen: true };

    public static void Run(Report report)
    {
        using var game = RunningGame.AtHome();
        var bench = new MenuBench(report, game);
        // What the home itself compiles when it is first drawn is no menu's.
        bench.Settle();
        foreach (var section in sections)
        {
            if (report.Words.Any(word => Enum.TryParse<Section>(word, out _)) && !report.Words.Contains($"{section}"))
                continue;
            game.GoTo(section);
            bench.Visit(() => game.GoTo(section), report.Count ?? 1);
        }
        report.Line("menus that open without a jerk", $"{bench.opened - bench.slow} of {bench.opened}", "all", bench.slow == 0);
        report.Line("menus that rest, or show what moves", $"{bench.opened - bench.busy} of {bench.opened}", "all", bench.busy == 0);
    }

    /// <param name="comeBack">Leads to the menu whose buttons are tried, from wherever one of them has led.</param>
    void Visit(Action comeBack, int depth)
    {
        // What a section tells a player who comes for the first time.
        CloseDialogs();
        var here = Place;
        foreach (var name in ButtonsHere().Select(static button => button.Node.Name).Distinct().ToList())
        {
            if (Place != here)
                comeBack();
            if (Place != here)
                return;
            if (ButtonsHere().FirstOrDefault(button => button.Node.Name == name) is not { } button)
                continue;
            if (Open(button) && depth > 1 && Place != here)
                Visit(() =>
                {
                    comeBack();
                    ButtonsHere().FirstOrDefault(again => again.Node.Name == name)?.Click();
                    Settle();
                }, depth - 1);
            CloseDialogs();
            for (var tries = 0; tries < 3 && Place != here && !Loading.IsShown; tries++)
            {
                BackButtonManager.Instance.Click();
                Settle();
            }
        }
    }

    static List<Button> ButtonsHere() => Front is { } view
        ? [.. view.Node.AllBelow<Button>().Where(static button => button.TakesInput)]
        : [];

    /// <returns>Whether a menu has opened that was not known yet.</returns>
    bool Open(Button button)
    {
        var (before, scene) = (Place, Scenes.Active);
        var worst = (Milliseconds: 0.0, Work: 0.0, Number: 0);
        for (var i = 0; i < LongestOpening && (i < Response || Place != before && (i < RestFrames || !IsSettled)); i++)
            if (game.Frame(i == 0 ? button.Click : null) is var frame && frame.Milliseconds > worst.Milliseconds)
                worst = (frame.Milliseconds, frame.Work, i);
        if (Place == before || Scenes.Active != scene || Loading.IsShown || !known.Add(Place))
            return false;
        Settle();
        LetRuntimeRest();
        var rest = WorkAtRest();
        opened++;
        slow += worst.Milliseconds > MostMilliseconds ? 1 : 0;
        var rests = rest <= MostAtRest || lively.Any(Place.Contains);
        busy += rests ? 0 : 1;
        report.Line(Place,
            $"frame {worst.Number} takes {worst.Milliseconds:0} ms ({worst.Work:0} ms of work), at rest {rest:P0} of a processor",
            $"{MostMilliseconds} ms and {MostAtRest:P0}", worst.Milliseconds <= MostMilliseconds && rests);
        return true;
    }

    /// <summary>
    /// The part of a processor that the menu asks for while nobody touches it. A picture behind it may change every few seconds:
    /// so what is busy is measured again, and only what never rests stays busy.
    /// </summary>
    double WorkAtRest()
    {
        var least = double.MaxValue;
        for (var tries = 0; tries < MostMeasures && least > MostAtRest; tries++)
        {
            var (start, work) = (Stopwatch.GetTimestamp(), System.Environment.CpuUsage.TotalTime);
            for (var i = 0; i < RestFrames; i++)
                game.Frame();
            var part = (System.Environment.CpuUsage.TotalTime - work) / Stopwatch.GetElapsedTime(start);
            least = Math.Min(least, part);
        }
        return least;
    }

    /// <summary>
    /// Waits while the runtime compiles methods again that have turned out to be used often. That takes a third of a processor for
    /// seconds after the start, and would be charged to the first menus.
    /// </summary>
    void LetRuntimeRest()
    {
        for (var frames = 0; frames < LongestCompiling; frames += RestFrames)
        {
            var compiled = JitInfo.GetCompiledMethodCount();
            for (var i = 0; i < RestFrames; i++)
                game.Frame();
            if (JitInfo.GetCompiledMethodCount() - compiled < FewMethods)
                return;
        }
    }

    void CloseDialogs()
    {
        for (Settle(); Dialog.Instance.DialogCount > 0; Settle())
            Dialog.Instance.RemoveCurrentDialog();
    }

    void Settle()
    {
        for (var i = 0; i < LongestOpening && (i < RestFrames || !IsSettled); i++)
            game.Frame();
    }
}
