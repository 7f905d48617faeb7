using System.Numerics;
using System.Text.RegularExpressions;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>
/// Presses every button of every screen that it finds from a section on, and comes back the way players do: by the back key, the
/// header's back button or its section. It knows nothing of the game but what can be seen, and notes what no player should meet: an
/// error in the log, a list that shows nothing and doesn't say so, a control that looks alive and does nothing, a locked section that
/// doesn't say why, a text that is cut off, a yes or no without a question, arrow keys that stray to what costs something, and a
/// place without a way out.
/// </summary>
sealed partial class Explorer(TestPlayer player, Section section, int mostPresses)
{
    /// <summary>Tries to leave a place before it counts as a trap.</summary>
    const int MostTriesToLeave = 40;

    /// <summary>Frames after which the game is taken to have stopped for good.</summary>
    const int MostFramesToRest = 3000;

    /// <summary>Failures after which a way that was there once is given up.</summary>
    const int MostFailures = 2;

    /// <summary>The highest rank of what can be pressed, which is kept for the end.</summary>
    const int LeadsOut = 2;

    const string BackButton = "/backButton", Sections = "/grandMenu/";

    /// <summary>Frames from a press to each look whether it has done anything.</summary>
    static readonly int[] glances = [2, 3, 5, 10, 20, 40];

    /// <summary>Buttons that close a window or lead on from it, and those that end a battle.</summary>
    static readonly string[] waysOut =
    [
        "btnClose", "closeButton", "btnCancel", "cancelButton", "btnNo", "btnSkip", "nextButton", "btnOk", "okButton", "btnYes",
        "btnTapStart", "btnMenu", "btnRetire", "fullScreen"
    ];

    readonly Dictionary<string, Place> places = [];

    /// <summary>What the header offers is the same everywhere, and pressed only once.</summary>
    readonly Place header = new();

    readonly HashSet<string> reported = [];
    readonly Random luck = new(1);
    int presses;

    /// <summary>What no player should meet, and how it came to it.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>All that it has done.</summary>
    public List<string> Trail { get; } = [];

    /// <summary>The screens and dialogs that it has found, and what it has not come to press there.</summary>
    public IEnumerable<string> Findings => places.OrderBy(static place => place.Key)
        .Select(static place => $"{place.Key}: {place.Value.Ways.Count} pressed"
            + string.Concat(place.Value.Untried.Order().Select(static kind => $"\n    not {kind}")));

    /// <summary>What is known of a screen or dialog.</summary>
    sealed class Place
    {
        /// <summary>Where each kind of control has led.</summary>
        public Dictionary<string, string> Ways { get; } = [];

        /// <summary>Kinds that have been seen here and not been pressed yet.</summary>
        public HashSet<string> Untried { get; } = [];

        /// <summary>How often it has found nothing new here.</summary>
        public int Visits { get; set; }

        /// <summary>What has done nothing so far, such as a reset while there is nothing to reset. It is pressed once more.</summary>
        public HashSet<string> Idle { get; } = [];

        /// <summary>How often a way was not there when it was needed, or led elsewhere.</summary>
        public Dictionary<string, int> Failures { get; } = [];
    }

    static IEnumerable<Scenode> Dialogs => UIManager.Instance.GetDialogCanvas().NormalLayer.Node.Children
        .Where(static node => node.ActiveSelf && node.Get<DialogPresenter>() is not null);

    static bool IsBusy => API.IsRunning || Loading.IsShown || Download.AssetBundleDownloadManager.Instance.IsDownloading
        || MainCanvas.Instance.CurrentView is { IsAnimation: true };

    /// <summary>The dialog, menu or screen that is in front.</summary>
    static Scenode? FrontNode => Dialogs.LastOrDefault() ?? (Header.IsInstance ? Header.Instance.OpenMenu : null)
        ?? MainCanvas.Instance.CurrentView.Alive()?.Node;

    /// <summary>Its template. In scenes without screens, such as a battle, the scene's name.</summary>
    static string Front => FrontNode?.Name.Replace("(Clone)", "") ?? Scenes.Active.Name;

    static bool IsHeader(Target target) => target.Path.Contains("/Header/");

    /// <summary>
    /// What can be pressed here, without the ways to other sections, unless they are locked. Only from the home on, the header's
    /// menu counts too.
    /// </summary>
    List<Target> Offers() => [.. player.Targets().Where(target => !target.Path.EndsWith(BackButton)
        && (!target.Path.Contains(Sections) || TestPlayer.ControlAt(target) is { LooksDisabled: true })
        && (section == Section.Home || !IsHeader(target)))];

    Place PlaceOf(Place here, Target target) => IsHeader(target) ? header : here;

    /// <summary>Presses what there is to press from here on, until nothing new can be reached or it has pressed enough.</summary>
    public async Task Explore()
    {
        await Rest();
        for (var start = Front; presses < mostPresses; await Rest())
        {
            var here = Look();
            var offers = Offers();
            if (Choose(here, offers) is { Path: not null } target)
            {
                await Press(PlaceOf(here, target), target);
                continue;
            }
            // What is known and not on offer, such as the entries of a tab that has been left, is given up after a while.
            if (++here.Visits > MostFailures)
                here.Untried.Clear();
            if (WayToNews() is { } way)
            {
                if (offers.Find(target => KindOf(target) == way) is { Path: not null } known)
                    await Press(here, known);
                else
                    Fail(here, way);
            }
            else if (Front == start)
                break;
            else
                await Leave();
        }
    }

    /// <summary>Something that has not been pressed. What leads away comes last, so that it sees the rest first.</summary>
    Target Choose(Place here, List<Target> offers)
    {
        bool IsIdle(Target target) => PlaceOf(here, target).Idle.Contains(KindOf(target));

        var first = offers.Where(target => PlaceOf(here, target).Untried.Contains(KindOf(target)))
            .OrderBy(target => IsIdle(target) ? LeadsOut : Rank(target)).FirstOrDefault();
        // Of a list's entries, the first may be chosen already.
        return first.Path is not null && IsIdle(first) ? offers.FindLast(target => KindOf(target) == KindOf(first)) : first;
    }

    /// <summary>Notes what can be seen here, and what is wrong with it.</summary>
    Place Look()
    {
        if (!places.TryGetValue(Front, out var here))
        {
            places[Front] = here = new();
            TryArrows();
        }
        foreach (var target in Offers())
            if (!PlaceOf(here, target).Ways.ContainsKey(KindOf(target)))
                PlaceOf(here, target).Untried.Add(KindOf(target));
        foreach (var error in Logged.TakeErrors())
            Report($"error {error}");
        foreach (var fault in Legibility.Faults())
            Report(fault);
        if (Dialogs.LastOrDefault() is { } dialog && AsksNothing(dialog))
            Report("はい or いいえ, and no question");
        foreach (var list in FrontNode?.AllBelow<ScrollView>().Where(IsBlank) ?? [])
            Report($"{list.Node.Name} is empty and doesn't say why");
        foreach (var control in FrontNode?.AllBelow<Control>().Where(IsDisguised) ?? [])
            Report($"{control.Node.Name} is off and looks alive");
        return here;
    }

    /// <summary>Arrow keys that leave a window, such as upwards to the header, must not come to what costs something.</summary>
    void TryArrows()
    {
        if (FrontNode is not { } window)
            return;
        foreach (var control in Control.Active.Where(control => control is { IsSelectable: true, IsInReach: true }
            && control.Node.IsBelow(window)).ToList())
            foreach (var direction in new[] { Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY })
                if (FocusSearch.Next(control, direction, aside: default) is { Costs: true } next && !next.Node.IsBelow(window))
                    Report($"an arrow leads from {control.Node.Name} to {next.Node.Name}, which costs something");
    }

    /// <summary>Whether the player is to say yes or no, and no sentence asks.</summary>
    public static bool AsksNothing(Scenode dialog)
    {
        var texts = dialog.AllBelow<Text>().Select(static text => text.Value).ToList();
        return texts.Contains(Word.DIALOG_OK) && texts.Contains(Word.DIALOG_CANCEL)
            && !texts.Exists(static text => Question().IsMatch(text));
    }

    /// <summary>
    /// Whether a control is off and looks as if it were not: no part of it has another look then, and no lock lies over it.
    /// </summary>
    public static bool IsDisguised(Control control) =>
        control is { Interactable: false, IsTouchable: true } and (Button or Toggle) && control.Node.Get<Graphic>() is not null
            && !control.Node.AllBelow<Shape>().Any(static shape =>
                Theme.Current.Look(shape.Style, ShapeState.Disabled) != Theme.Current.Look(shape.Style, ShapeState.Normal));

    /// <summary>Whether a list shows nothing, and no word in its middle says that there is nothing.</summary>
    public static bool IsBlank(ScrollView list)
    {
        var quad = (Quadnode)list.Transform;
        var (low, high) = (quad.ToScreen(quad.Rect.At(new(0.25f))), quad.ToScreen(quad.Rect.At(new(0.75f))));

        bool IsInMiddle(Vector2 position) => position.X > low.X && position.X < high.X && position.Y > low.Y && position.Y < high.Y;

        return !ShowsAnything(list.Node) && !FrontNode!.AllBelow<Text>().Any(text => text.Value.Length > 0
            && !text.Node.IsBelow(list.Node) && IsInMiddle(text.Quad.ToScreen(text.Quad.Rect.Center)));
    }

    static bool ShowsAnything(Scenode node) =>
        node.ActiveSelf && node.Get<ScrollBar>() is null && node.Get<CanvasGroup>() is not { IsActive: true, Alpha: < 0.01f }
            && (node.Get<Graphic>() is { IsActive: true, Alpha: > 0, Color.A: > 0 } and not HitArea || node.Children.Any(ShowsAnything));

    async Task Press(Place here, Target target)
    {
        var (from, kind) = (Front, KindOf(target));
        presses++;
        here.Untried.Remove(kind);
        Note($"presses {target.Path}");
        var control = TestPlayer.ControlAt(target);
        var isChosen = control is Toggle { IsOn: true } or { LooksSelected: true };
        // It follows every press, also those that do nothing.
        TapEffect.GetTapEffect?.Active(false);
        var before = new Impression();
        await player.Frames(glances[^1] / 4);
        var restless = new Impression().ChangesSince(before).ToHashSet();
        before = new Impression();
        await player.TapAt(target.X, target.Y);
        // Where there is no screen, what a control changes may be in the 3D world, of which it sees too little.
        var isHeard = isChosen || !IsForPresses(control) || FrontNode is null;
        for (var glance = 0; !isHeard && glance < glances.Length; glance++)
        {
            await player.Frames(glances[glance]);
            isHeard = IsBusy || Front != from || new Impression().ChangesSince(before).Any(node => !restless.Contains(node));
        }
        if (!isHeard && here.Idle.Add(kind))
        {
            here.Untried.Add(kind);
            return;
        }
        if (!isHeard)
            Report($"{kind} looks alive and does nothing");
        await Rest();
        if (here.Ways.TryGetValue(kind, out var known) && known != Front)
            Fail(here, kind);
        here.Ways[kind] = Front;
    }

    /// <summary>Pictures of things are held, a scroll bar is dragged, and a field waits for text.</summary>
    static bool IsForPresses(Control? control) => control is not (null or ScrollBar or TextField)
        && control.Node.Above<ItemIcon>() is null && !Handlers.Has<ILongPress>(control.Node);

    /// <summary>The next press on the shortest known way to something that has not been pressed.</summary>
    string? WayToNews()
    {
        var ways = new Queue<(string Place, string? First)>([(Front, null)]);
        var met = new HashSet<string> { Front };
        while (ways.TryDequeue(out var way))
        {
            if (!places.TryGetValue(way.Place, out var place))
                continue;
            if (way.First is not null && place.Untried.Count > 0)
                return way.First;
            foreach (var (kind, next) in place.Ways)
                if (place.Failures.GetValueOrDefault(kind) < MostFailures && met.Add(next))
                    ways.Enqueue((next, way.First ?? kind));
        }
        return null;
    }

    static void Fail(Place here, string kind) => here.Failures[kind] = here.Failures.GetValueOrDefault(kind) + 1;

    /// <summary>Leaves the place that is in front by the back key, the header or a button: in no order, but the same each time.</summary>
    async Task Leave()
    {
        var from = Front;
        presses++;
        for (var attempt = 0; attempt < MostTriesToLeave; attempt++)
        {
            var targets = player.Targets();
            var ways = targets.Where(target => Rank(target) == LeadsOut || target.Path.EndsWith(BackButton)
                || target.Path.EndsWith($"{Sections}sections/{section}Toggle", StringComparison.OrdinalIgnoreCase)).ToList();
            // The guide's words go on wherever one taps.
            if (ways.Count == 0)
                ways = Offers();
            var way = luck.Next(ways.Count + 1);
            Note(way < ways.Count ? $"leaves by {ways[way].Path}" : "presses the back key");
            await (way < ways.Count ? player.TapAt(ways[way].X, ways[way].Y) : player.Back());
            await player.Frames(10);
            await Rest();
            if (Front != from)
                return;
        }
        (await player.Picture($"explorer/trap-{from}")).Dispose();
        Report($"no way out of {from}");
        throw new RobotException($"There is no way out of {from}.");
    }

    /// <summary>Lets the game finish what it is at.</summary>
    async Task Rest()
    {
        for (var (calm, frames) = (0, 0); calm < 6; calm++, frames += 2)
        {
            await player.Frames(2);
            if (IsBusy && !Dialogs.Any())
                calm = 0;
            if (frames > MostFramesToRest)
            {
                Report($"no rest in {Front}: API {API.IsRunning}, loading {Loading.IsShown}");
                return;
            }
        }
    }

    static int Rank(Target target) =>
        waysOut.Any(name => target.Path.EndsWith($"/{name}")) ? LeadsOut : TestPlayer.ControlAt(target) is Toggle ? 1 : 0;

    /// <summary>The entries of a list are one thing to it.</summary>
    static string KindOf(Target target) => Numbers().Replace(target.Path, "#");

    void Report(string what)
    {
        if (reported.Add(Numbers().Replace(what, "#")))
            Faults.Add($"{what}\n  in {Front}, after\n  {string.Join("\n  ", Trail.TakeLast(8))}");
    }

    void Note(string deed) => Trail.Add($"{presses} {Front}: {deed}");

    [GeneratedRegex(@"\d+")] private static partial Regex Numbers();

    [GeneratedRegex(@"[？?]|か。?$", RegexOptions.Multiline)] private static partial Regex Question();
}
