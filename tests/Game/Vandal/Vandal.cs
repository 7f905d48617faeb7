using System.Text.RegularExpressions;
using Nerith.Home;
using Nerith.Networking;
using Nerith.Robot;
using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>
/// Plays without sense or patience: taps, drags and types at random over a <see cref="BadLine"/>, and now and then ends the game.
/// She prefers what she has rarely pressed, so that she gets about, and each seed has buttons of its own that it likes. The same
/// seed does much the same again.
/// </summary>
sealed partial class Vandal
{
    /// <summary>More presses than any place needs to be left.</summary>
    const int MostStepsHome = 80;

    /// <summary>The same for a stranger, who must play the prologue first.</summary>
    const int MostStepsOfStranger = 600;

    /// <summary>So many of the last deeds are told with a fault.</summary>
    const int Told = 20;

    static readonly string[] words = ["アオバ", "a", "0", "99999999999", "ぽんず😀", "'; --", "<b>"];

    /// <summary>Buttons that usually lead on.</summary>
    static readonly string[] waysOn =
    [
        "btnTapStart", "btnRead", "btnAgree", "btnOk", "btnYes", "nextButton", "closeButton", "btnClose", "btnSkip", "homeToggle"
    ];

    readonly Player player;
    readonly int seed;
    readonly Random luck;
    readonly BadLine line;
    readonly Dictionary<string, int> pressed = [];
    readonly HashSet<string> reported = [];

    /// <summary>All that she has done.</summary>
    public List<string> Trail { get; } = [];

    /// <summary>The screens and dialogs that she has met, by their templates.</summary>
    public HashSet<string> Seen { get; } = [];

    /// <summary>What has gone wrong, and how it came to that.</summary>
    public List<string> Faults { get; } = [];

    public int Steps { get; private set; }

    static string Front => $"{Scenes.Active.Name}/{NameOf(Dialogs.LastOrDefault() ?? MainCanvas.Instance.CurrentView?.Node)}";

    static IEnumerable<Scenode> Dialogs => UIManager.Instance.GetDialogCanvas().NormalLayer.Node.Children
        .Where(static node => node.ActiveSelf && node.Get<DialogPresenter>() is not null);

    static bool IsDownloading => Download.AssetBundleDownloadManager.Instance.IsDownloading;

    static bool IsStranger => !TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.ASSETBUNDLE_DOWNLOADED_8);

    static bool IsHome => Scenes.Active.Name == "Main" && !Loading.IsShown && !Dialogs.Any()
        && MainCanvas.Instance.CurrentView is HomeTopView { IsAnimation: false } && HomeManager.Instance.IsReady;

    /// <summary>Frames from one deed to the next: some let the game play, as it does in a battle.</summary>
    readonly int pace;

    public Vandal(Player player, int seed)
    {
        (this.player, this.seed) = (player, seed);
        luck = new Random(seed);
        line = new BadLine(player, seed);
        pace = new[] { 8, 8, 25, 80 }[seed % 4];
        var log = Log.Sink;
        Log.Sink = (level, text) =>
        {
            if (text.Contains("was refused") && !text.Contains(Wiretap.Refusal))
                Note($"  ({text})");
            log(level, text);
        };
        player.AtEnd(() =>
        {
            Log.Sink = log;
            return ValueTask.CompletedTask;
        });
    }

    /// <summary>Does this many things, then sees whether all is well.</summary>
    /// <param name="goesHome">Whether she must find her way home afterwards.</param>
    /// <returns>Whether she is there.</returns>
    public async Task<bool> Rage(int steps, bool goesHome)
    {
        line.IsBad = true;
        for (var step = 0; step < steps; step++)
        {
            Steps++;
            await Act();
            await player.Frames(luck.Next(10) == 0 ? luck.Next(20, 60) : luck.Next(1, pace + 1));
            Look();
        }
        line.IsBad = false;
        await Rest();
        await CompareMirror();
        if (!goesHome || !await FindHome())
            return false;
        await CompareMirror();
        return true;
    }

    async Task Act()
    {
        var targets = player.Targets();
        var deed = luck.Next(1000);
        if (targets.Count == 0 && deed < 875)
        {
            await TapAnywhere();
            return;
        }
        switch (deed)
        {
            case < 640:
                await Tap(Choose(targets), 1);
                break;
            case < 700:
                await TapAnywhere();
                break;
            case < 760:
                await Tap(Choose(targets), 2);
                break;
            case < 800:
                var (one, other) = (Choose(targets), Choose(targets));
                Note($"taps {one.Path} and {other.Path} at once");
                await Task.WhenAll(player.TapAt(one.X, one.Y), player.TapAt(other.X, other.Y));
                break;
            case < 850:
                var (x, y) = AnyPlace();
                var (right, down) = (luck.Next(-500, 500), luck.Next(-300, 300));
                Note($"drags from {x} {y} by {right} {down}");
                await player.DragAt(x, y, right, down);
                break;
            case < 875:
                var held = Choose(targets);
                Note($"holds {held.Path}");
                await player.DragAt(held.X, held.Y, 0, 0, 0.6);
                break;
            case < 900:
                var (over, above) = AnyPlace();
                Note($"turns the wheel over {over} {above}");
                await player.WheelAt(over, above, luck.Next(-5, 6));
                break;
            case < 915:
                var text = words[luck.Next(words.Length)];
                Note($"types {text}");
                await player.Type(text);
                break;
            case < 960:
                Note("presses back");
                await player.Back();
                break;
            case < 993:
                Note("waits");
                await player.Wait(luck.Next(1, 5));
                break;
            case < 997:
                var hours = luck.Next(1, 30);
                Note($"leaves the game alone for {hours} hours");
                Session.Clock.Advance(TimeSpan.FromHours(hours));
                break;
            default:
                await Restart();
                break;
        }
    }

    async Task Tap(Target target, int times)
    {
        Note($"taps {target.Path}{(times > 1 ? " twice" : "")}");
        await Task.WhenAll(Enumerable.Range(0, times).Select(_ => player.TapAt(target.X, target.Y)));
    }

    async Task TapAnywhere()
    {
        var (x, y) = AnyPlace();
        Note($"taps at {x} {y}");
        await player.TapAt(x, y);
    }

    async Task Restart()
    {
        Note("ends the game and starts it anew");
        await player.RestartGame();
    }

    (int X, int Y) AnyPlace() => (luck.Next(5, 1330), luck.Next(5, 745));

    Target Choose(IReadOnlyList<Target> targets)
    {
        var weights = targets.Select(target => KeyOf(target) is var key && pressed.TryGetValue(key, out var times)
            ? 1 / Math.Pow(1 + times, 2) : Taste(key)).ToList();
        var drawn = luck.NextDouble() * weights.Sum();
        var place = weights.FindIndex(weight => (drawn -= weight) <= 0);
        var chosen = targets[Math.Max(place, 0)];
        pressed[KeyOf(chosen)] = pressed.GetValueOrDefault(KeyOf(chosen)) + 1;
        return chosen;
    }

    /// <summary>How much this seed is drawn to something: from 1 to 20, and to little of it very much.</summary>
    double Taste(string key)
    {
        var mixed = key.Aggregate((uint)seed * 2654435761, static (hash, letter) => (hash ^ letter) * 16777619);
        return Math.Exp(3.0 * (mixed >> 8) / (1 << 24));
    }

    /// <summary>The fields of a list are one thing to her.</summary>
    static string KeyOf(Target target) => Numbers().Replace(target.Path, "#");

    /// <summary>
    /// Lets the game finish what it is at. What a celebration shows is hers only when it closes, so these are tapped away.
    /// </summary>
    async Task Rest()
    {
        for (var calm = 0; calm < 20; calm++)
        {
            await player.Frames(2);
            if (MainCanvas.Instance.CurrentView?.Node.Name.StartsWith("UI_anim") == true && !Dialogs.Any())
            {
                await TapAnywhere();
                calm = 0;
            }
            if ((API.IsRunning || Loading.IsShown || IsDownloading) && !Dialogs.Any())
                calm = 0;
            Look();
        }
    }

    /// <summary>By the back key and by buttons. Where that fails, the game is started anew.</summary>
    async Task<bool> FindHome()
    {
        var most = MostStepsHome;
        for (var step = 0; step < most; step++)
        {
            await player.Wait(0.5);
            await player.WaitFor(static () => !(Loading.IsShown || IsDownloading) || Dialogs.Any(), "the loading screen to go");
            Look();
            if (IsHome)
                return true;
            if (IsStranger)
                most = MostStepsOfStranger;
            var targets = player.Targets();
            var way = targets.Where(static target => waysOn.Any(target.Path.EndsWith) || target.Path.Contains("guard/")).ToList();
            if (step % 2 == 0 && !Dialogs.Any() && Scenes.Active.Name != "Title" && !IsStranger)
            {
                Note("presses back to get home");
                await player.Back();
            }
            else if (way.Count > 0 && step % 8 < 6)
            {
                // The terms are accepted at their end.
                await player.WheelAt(667, 375, 100);
                await Tap(way[luck.Next(way.Count)], 1);
            }
            else if (targets.Count > 0)
                await Tap(Choose(targets), 1);
            else
                await TapAnywhere();
        }
        await Fail($"no way home from {Front}");
        return false;
    }

    async Task CompareMirror()
    {
        if (!LocalUser.Instance.Loaded || API.IsRunning || Loading.IsShown)
            return;
        if ((await player.MirrorFaults()).Count == 0)
            return;
        // An answer may have been on its way.
        await Rest();
        foreach (var fault in await player.MirrorFaults())
            await Fail($"mirror {fault}");
    }

    void Look()
    {
        Seen.Add(Front);
        foreach (var trouble in line.TakeTroubles())
            Note($"  ({trouble})");
        foreach (var error in Logged.TakeErrors())
            Report($"error {error}");
    }

    async Task Fail(string what)
    {
        (await player.Picture($"vandal/{seed}-{Steps}")).Dispose();
        Report(what);
    }

    void Report(string what)
    {
        if (reported.Add(Numbers().Replace(what, "#")))
            Faults.Add($"{what}\n  seed {seed}, step {Steps}, in {Front}:\n  {string.Join("\n  ", Trail.TakeLast(Told))}");
    }

    void Note(string deed) => Trail.Add($"{Steps} {Front}: {deed}");

    static string NameOf(Scenode? node) => node is null ? "" : node.Name.Replace("(Clone)", "");

    [GeneratedRegex(@"\d+")] private static partial Regex Numbers();
}
