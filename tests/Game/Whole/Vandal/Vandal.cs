using System.Text.RegularExpressions;
using Nerith.Home;
using Nerith.Networking;
using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>
/// Plays without sense or patience: taps, drags and types at random over a <see cref="BadLine"/>, and now and then ends the game.
/// It prefers what it has rarely pressed, so that it gets about, and each seed has buttons of its own that it likes. The same
/// seed does much the same again.
/// </summary>
sealed partial class Vandal
{
    /// <summary>More presses than any place needs to be left.</summary>
    const int MostStepsHome = 80;

    /// <summary>The same for a stranger, who must play the prologue first.</summary>
    const int MostStepsOfStranger = 600;

    /// <summary>Frames after which the game is taken to have stopped for good.</summary>
    const int MostFramesToRest = 20_000;

    /// <summary>So many of the last deeds are told with a fault.</summary>
    const int Told = 20;

    static readonly string[] words = ["アオバ", "a", "0", "99999999999", "ぽんず😀", "'; --", "<b>"];

    /// <summary>Buttons that usually lead on.</summary>
    static readonly string[] waysOn =
    [
        "btnTapStart", "btnRead", "btnAgree", "btnOk", "btnYes", "nextButton", "closeButton", "btnClose", "btnSkip", "homeToggle"
    ];

    readonly TestPlayer player;
    readonly int seed;
    readonly Random luck;
    readonly BadLine line;
    readonly Dictionary<string, int> pressed = [];
    readonly HashSet<string> reported = [];

    /// <summary>What it does, and how often.</summary>
    readonly (int Share, Func<Task> Do)[] deeds;

    /// <summary>Frames from one deed to the next: some let the game play, as it does in a battle.</summary>
    readonly int pace;

    /// <summary>All that can be pressed now.</summary>
    IReadOnlyList<Target> targets = [];

    /// <summary>All that it has done.</summary>
    public List<string> Trail { get; } = [];

    /// <summary>The screens and dialogs that it has met, by their templates.</summary>
    public HashSet<string> Seen { get; } = [];

    /// <summary>What has gone wrong, and how it came to that.</summary>
    public List<string> Faults { get; } = [];

    public int Steps { get; private set; }

    static string Front => $"{Scenes.Active.Name}/{NameOf(Dialogs.LastOrDefault() ?? MainCanvas.Instance.CurrentView?.Node)}";

    static IEnumerable<Scenode> Dialogs => UIManager.Instance.GetDialogCanvas().NormalLayer.Node.Children
        .Where(static node => node.ActiveSelf && node.Get<DialogPresenter>() is not null);

    static bool IsDownloading => Download.AssetBundleDownloadManager.Instance.IsDownloading;

    static bool IsCelebrating => MainCanvas.Instance.CurrentView?.Node.Name.StartsWith("UI_anim") == true;

    static bool IsStranger => !TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.ASSETBUNDLE_DOWNLOADED_8);

    static bool IsHome => Scenes.Active.Name == "Main" && !Loading.IsShown && !Dialogs.Any()
        && MainCanvas.Instance.CurrentView is HomeTopView { IsAnimation: false } && HomeManager.Instance.IsReady;

    public Vandal(TestPlayer player, int seed)
    {
        (this.player, this.seed) = (player, seed);
        luck = new Random(seed);
        line = new BadLine(player, seed);
        pace = new[] { 8, 8, 25, 80 }[seed % 4];
        deeds =
        [
            (640, () => Tap(Choose(), 1)), (60, TapAnywhere), (60, () => Tap(Choose(), 2)), (40, TapTwoThings), (50, Drag), (25, Hold),
            (25, TurnWheel), (15, Type), (45, Back), (33, Wait), (4, LeaveAlone), (3, Restart)
        ];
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

    /// <summary>Goes to a place, or as far on the way there as the game lets it.</summary>
    public async Task Begin(Place place, Random luck)
    {
        Note($"goes to {place.Name}");
        try
        {
            await place.Enter(player, luck);
        }
        catch (RobotException hindrance)
        {
            Note($"gets no further: {hindrance.Message}");
        }
        Look();
        // The last of the steps there may have sent what matters most.
        line.StrikeNext();
    }

    /// <summary>Does this many things, then sees whether all is well.</summary>
    /// <param name="goesHome">Whether it must find its way home afterwards.</param>
    /// <returns>Whether it is there.</returns>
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
        targets = player.Targets();
        var drawn = luck.Next(deeds.Sum(static deed => deed.Share));
        await deeds.First(deed => (drawn -= deed.Share) < 0).Do();
    }

    async Task TapTwoThings()
    {
        var (one, other) = (Choose(), Choose());
        Note($"taps {one.Path} and {other.Path} at once");
        await Task.WhenAll(player.TapAt(one.X, one.Y), player.TapAt(other.X, other.Y));
    }

    async Task Drag()
    {
        var (place, right, down) = (AnyPlace(), luck.Next(-500, 500), luck.Next(-300, 300));
        Note($"drags from {place.Path} by {right} {down}");
        await player.DragAt(place.X, place.Y, right, down);
    }

    async Task Hold()
    {
        var held = Choose();
        Note($"holds {held.Path}");
        await player.DragAt(held.X, held.Y, 0, 0, 0.6);
    }

    async Task TurnWheel()
    {
        var place = AnyPlace();
        Note($"turns the wheel over {place.Path}");
        await player.WheelAt(place.X, place.Y, luck.Next(-5, 6));
    }

    async Task Type()
    {
        var text = words[luck.Next(words.Length)];
        Note($"types {text}");
        await player.Type(text);
    }

    async Task Back()
    {
        Note("presses back");
        await player.Back();
    }

    async Task Wait()
    {
        Note("waits");
        await player.Wait(luck.Next(1, 5));
    }

    Task LeaveAlone()
    {
        var hours = luck.Next(1, 30);
        Note($"leaves the game alone for {hours} hours");
        Session.Clock.Advance(TimeSpan.FromHours(hours));
        return Task.CompletedTask;
    }

    async Task Restart()
    {
        Note("ends the game and starts it anew");
        await player.RestartGame();
    }

    async Task Tap(Target target, int times)
    {
        Note($"taps {target.Path}{(times > 1 ? " twice" : "")}");
        await Task.WhenAll(Enumerable.Range(0, times).Select(_ => player.TapAt(target.X, target.Y)));
    }

    Task TapAnywhere() => Tap(AnyPlace(), 1);

    Target AnyPlace()
    {
        var (x, y) = (luck.Next(5, 1330), luck.Next(5, 745));
        return new($"{x} {y}", x, y);
    }

    /// <summary>Something that can be pressed; any place where nothing can.</summary>
    Target Choose()
    {
        if (targets.Count == 0)
            return AnyPlace();
        var weights = targets.Select(target => KeyOf(target) is var key && pressed.TryGetValue(key, out var times)
            ? 1 / Math.Pow(1 + times, 2) : Taste(key)).ToList();
        var drawn = luck.NextDouble() * weights.Sum();
        var index = weights.FindIndex(weight => (drawn -= weight) <= 0);
        var chosen = targets[Math.Max(index, 0)];
        pressed[KeyOf(chosen)] = pressed.GetValueOrDefault(KeyOf(chosen)) + 1;
        return chosen;
    }

    /// <summary>How much this seed is drawn to something: from 1 to 20, and to little of it very much.</summary>
    double Taste(string key)
    {
        var mixed = key.Aggregate((uint)seed * 2654435761, static (hash, letter) => (hash ^ letter) * 16777619);
        return Math.Exp(3.0 * (mixed >> 8) / (1 << 24));
    }

    /// <summary>The fields of a list are one thing to it.</summary>
    static string KeyOf(Target target) => Numbers().Replace(target.Path, "#");

    /// <summary>
    /// Lets the game finish what it is at. What a celebration shows belongs to the player only when it closes, so these are tapped away.
    /// </summary>
    async Task Rest()
    {
        for (var (calm, frames) = (0, 0); calm < 20; calm++)
        {
            await player.Frames(2);
            if ((frames += 2) > MostFramesToRest)
            {
                await Fail($"no rest in {Front}: API {API.IsRunning}, loading {Loading.IsShown}, download {IsDownloading}");
                return;
            }
            if (IsCelebrating && !Dialogs.Any())
            {
                await TapAnywhere();
                calm = 0;
            }
            if ((API.IsRunning || Loading.IsShown || IsDownloading) && !Dialogs.Any())
                calm = 0;
            Look();
        }
    }

    /// <summary>By the back key and by buttons, as any player would try.</summary>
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
            targets = player.Targets();
            var way = targets.Where(static target => waysOn.Any(target.Path.EndsWith) || target.Path.Contains("guard/")).ToList();
            if (step % 2 == 0 && !Dialogs.Any() && Scenes.Active.Name != "Title" && !IsStranger)
                await Back();
            else if (way.Count > 0 && step % 8 < 6)
            {
                // The terms are accepted at their end.
                await player.WheelAt(667, 375, 100);
                await Tap(way[luck.Next(way.Count)], 1);
            }
            else
                await Tap(Choose(), 1);
        }
        await Fail($"no way home from {Front}");
        return false;
    }

    async Task CompareMirror()
    {
        // A dialog may have kept it from tapping a celebration away.
        if (!LocalUser.Instance.Loaded || API.IsRunning || Loading.IsShown || IsCelebrating)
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
