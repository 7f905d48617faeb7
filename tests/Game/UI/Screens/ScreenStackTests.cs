using Nerith.UI;
using static Nerith.UI.CanvasLayer;

namespace Nerith.Game.Tests;

/// <summary>The order in which screens open, are covered, return and close.</summary>
public sealed class ScreenStackTests
{
    readonly List<string> told = [];

    static MainCanvas Canvas => MainCanvas.Instance;

    /// <summary>Writes down all that it hears.</summary>
    sealed class Witness : UIPresenter<(string Name, List<string> Told)>
    {
        Action<string> tell = _ => { };

        public override void ReturnUpdate(bool isOverlay) => tell(isOverlay ? "front of overlays" : "front");

        public override void ReturnUpdated() => tell("back");

        protected override void OnAwake((string Name, List<string> Told) data)
        {
            Node.Name = data.Name;
            tell = what => data.Told.Add($"{data.Name} {what}");
            tell("wakes");
            baseView.AfterOpen += () => tell("open");
            baseView.AfterHide += () => tell("hidden");
            baseView.AfterClose += () => tell("closed");
        }

        protected override void Dispose() => tell("gone");
    }

    sealed class Waking : Component
    {
        public Action? Woken { get; set; }

        protected override void OnEnable() => Woken?.Invoke();
    }

    static Scenode Template => Snippet.Read("""<Screen presenter="Witness"/>""");

    UIView Open(CanvasLayer layer, string name) => Canvas.AddView(layer, Template, (name, told))!;

    void Heard(string expected)
    {
        Assert.Equal(expected, string.Join(", ", told));
        told.Clear();
    }

    static void AssertInFront(UIView view)
    {
        var group = view.Node.Get<CanvasGroup>()!;
        Assert.Same(view, Canvas.CurrentView);
        Assert.Equal((true, 1f, 1f, true), (view.Node.ActiveInHierarchy, group.Alpha, view.Transform.LocalScale.X, group.BlocksTouches));
    }

    /// <summary>What stands in the overlay layer from back to front; "·" is the dimming.</summary>
    static string Pile() => string.Join(' ', Canvas.GetOverlayCanvas()!.Node.Tree()
        .Where(node => node.ActiveInHierarchy && (node.Name == "backgroundObj" || node.Get<UIView>() is not null))
        .Select(node => node.Get<UIView>() is null ? "·" : node.Name));

    [Fact]
    public async Task Content_covers_content_and_gives_it_back()
    {
        await using var player = await Session.Offline();
        var a = Open(Content, "A");
        Assert.Equal((0f, 1.15f), (a.Node.Get<CanvasGroup>()!.Alpha, a.Transform.LocalScale.X));
        await player.Wait(0.3);
        Heard("A wakes");
        await player.Wait(0.15);
        Heard("A open");

        Open(Content, "B");
        await player.Wait(0.45);
        Heard("A front, B wakes, A hidden, B open");
        Assert.False(a.Node.ActiveSelf);

        Canvas.CloseView(Content);
        await player.Wait(0.25);
        Heard("B closed, A front, A back, B gone");
        AssertInFront(a);

        Canvas.CloseView(Content);
        await player.Wait(0.25);
        Heard("A closed, A gone");
        Assert.False(Canvas.GetCurrentCanvas()!.Node.ActiveSelf);
        Assert.Null(Targets.At(new(600, 300)));
    }

    [Fact]
    public async Task Overlays_pile_up_over_the_dimming_and_the_back_key_takes_them_away()
    {
        await using var player = await Session.Offline();
        var a = Open(Content, "A");
        Open(Overlay, "X");
        Open(Overlay, "Y");
        Open(Overlay, "Z");
        await player.Wait(0.45);
        Heard("A wakes, A front, X wakes, A front, Y wakes, A front, Z wakes, A open, X open, Y open, Z open");
        Assert.Equal("X Y · Z", Pile());

        (string Heard, string Pile)[] steps =
        [
            ("Y front of overlays, Z closed, Z gone", "X · Y"),
            ("X front of overlays, Y closed, Y gone", "· X"),
            ("A front, X closed, X gone", "")
        ];
        foreach (var (heard, pile) in steps)
        {
            await player.Back();
            await player.Wait(0.25);
            Heard(heard);
            Assert.Equal(pile, Pile());
        }
        AssertInFront(a);
    }

    [Fact]
    public async Task Screens_opened_in_a_hurry_each_hide_the_one_below()
    {
        await using var player = await Session.Offline();
        Header.Instance.ChangeHeaderMode(HeaderMode.UI);
        var a = Open(Content, "A");
        await player.Wait(0.1);
        var b = Open(Content, "B");
        await player.Wait(0.1);
        var c = Open(Content, "C");
        await player.Wait(0.3);
        await player.Back();
        Canvas.CloseView(Content);
        await player.Wait(0.5);

        Assert.Equal((false, false), (a.Node.ActiveSelf, b.Node.ActiveSelf));
        AssertInFront(c);
        await player.Back();
        await player.Wait(0.25);
        AssertInFront(b);
    }

    [Fact]
    public async Task Back_pressed_twice_in_a_hurry_closes_one_screen()
    {
        await using var player = await Session.Offline();
        Header.Instance.ChangeHeaderMode(HeaderMode.UI);
        var backs = 0;
        Open(Content, "A").Node.Add<Waking>().Woken = () => BackButtonManager.RegisterBackAction(() => backs++);
        await player.Wait(0.45);
        Open(Content, "B");
        await player.Wait(0.45);
        await player.Back();
        await player.Wait(0.1);
        await player.Back();
        Assert.Equal(0, backs);
        await player.Wait(0.45);
        await player.Back();
        Assert.Equal(1, backs);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_back_key_closes_a_screen_over_others_before_it_asks_them_or_their_scene(bool isOfScene)
    {
        await using var player = await Session.Offline();
        Header.Instance.ChangeHeaderMode(HeaderMode.UI);
        var (backs, answers) = (0, 0);
        if (isOfScene)
            BackButtonManager.RegisterBackAction(() => backs++);
        var a = Open(Content, "A");
        if (!isOfScene)
            a.BackAction(() => backs++);
        await player.Wait(0.45);
        var block = BackButtonManager.RegisterBackAction(null);
        var dialog = BackButtonManager.RegisterBackAction(() => answers++, isOverScreens: true);
        var b = Open(Content, "B");
        await player.Wait(0.45);
        await player.Back();
        dialog.Dispose();
        await player.Back();
        await player.Wait(0.25);
        AssertInFront(b);
        Assert.Equal((0, 1), (backs, answers));

        block.Dispose();
        await player.Back();
        await player.Wait(0.25);
        AssertInFront(a);
        Assert.Equal(0, backs);
        await player.Back();
        Assert.Equal(1, backs);
    }

    [Theory]
    [InlineData(Content)]
    [InlineData(Overlay)]
    public async Task A_screen_may_open_while_another_closes(CanvasLayer layer)
    {
        await using var player = await Session.Offline();
        var a = Open(layer, "A");
        var b = Open(layer, "B");
        await player.Wait(0.45);
        Canvas.CloseView(layer);
        Canvas.CloseView(layer);
        var c = Open(layer, "C");
        await player.Wait(0.45);

        Assert.Equal((false, layer == Overlay), (b.IsAlive, a.Node.ActiveSelf));
        AssertInFront(c);
        Assert.Equal(layer == Overlay ? "A · C" : "", Pile());
        c.Close();
        await player.Wait(0.25);
        AssertInFront(a);
    }

    [Fact]
    public async Task Whoever_stops_waiting_for_a_screen_closes_that_one_and_no_other()
    {
        await using var player = await Session.Offline();
        var x = Open(Overlay, "X");
        var waiting = x.Subscribe();
        var y = Open(Overlay, "Y");
        y.Subscribe(_ => told.Add("Y awaited"));
        waiting.Dispose();
        await player.Wait(1);
        AssertInFront(y);

        told.Clear();
        y.Close();
        await player.Wait(0.6);
        Heard("X front of overlays, Y closed, Y gone, Y awaited, X closed, X gone");
    }

    [Fact]
    public async Task A_forced_close_brings_back_what_it_covered()
    {
        await using var player = await Session.Offline();
        var a = Open(Content, "A");
        Open(Content, "B").ForceClose();
        await player.Wait(0.25);
        AssertInFront(a);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Screens_that_are_cleared_away_in_mid_flight_leave_nothing_locked(bool withTheirWindow)
    {
        await using var player = await Session.Offline();
        var backs = 0;
        BackButtonManager.RegisterBackAction(() => backs++);
        Open(Content, "A");
        Open(Content, "B");
        Open(Overlay, "X");
        told.Clear();
        if (withTheirWindow)
            WindowManager.Instance.Node.Destroy();
        else
            Canvas.DeleteAllView();
        await player.Wait(0.5);
        await player.Back();

        Assert.Equal(["A gone", "B gone", "X gone"], told.Where(line => line != "A front").Order());
        Assert.Equal((null, null, 1), (Canvas.CurrentView, Targets.At(new(600, 300)), backs));
    }

    [Fact]
    public async Task Each_window_keeps_its_own_screens()
    {
        await using var player = await Session.Offline();
        WindowManager.Instance.ChangeTo(WindowType.Home);
        var a = Open(Content, "A");
        await player.Wait(0.45);
        Assert.Same(a.Node, UIManager.Instance.AddedTransform.Node.Find("Home/ContentLayer/UISafeArea/A"));

        Assert.True(WindowManager.Instance.ChangeTo(WindowType.Simple));
        Assert.False(WindowManager.Instance.ChangeTo(WindowType.Simple));
        Assert.Equal((false, 0), (a.Node.ActiveInHierarchy, Canvas.ContentViewCount));
        WindowManager.Instance.ChangeTo(WindowType.Home);
        AssertInFront(a);
    }

    [Fact]
    public async Task A_stage_leaves_touches_to_the_world_and_a_menu_over_it_does_not()
    {
        await using var player = await Session.Offline();
        Canvas.AddView(Content, Snippet.Read("""<Screen stage="true"/>"""));
        var menu = Canvas.AddView(Content, Snippet.Read("""<Screen backWindowActive="inactive"/>"""))!;
        await player.Wait(0.45);
        Assert.NotNull(Targets.At(new(600, 300)));
        Assert.False(WindowManager.Instance.CurrentWindow!.Node.ActiveSelf);

        menu.Close();
        await player.Wait(0.25);
        Assert.Null(Targets.At(new(600, 300)));
        Assert.True(WindowManager.Instance.CurrentWindow!.Node.ActiveSelf);
    }

    [Fact]
    public async Task A_context_of_the_wrong_kind_opens_nothing()
    {
        await using var player = await Session.Offline();
        Assert.Null(Canvas.AddView(Content, Template, 5));
        Assert.Contains("does not take Int32", Assert.Single(Robot.Logged.TakeErrors()));
        await player.Frames();
        Assert.Equal((0, null), (Canvas.ContentViewCount, Targets.At(new(600, 300))));
    }

    [Fact]
    public async Task An_animation_shorter_than_the_opening_still_closes_its_screen()
    {
        await using var player = await Session.Offline();
        var x = Open(Overlay, "X");
        var animation = Canvas.AddView(Overlay, Snippet.Read("""
            <Screen presenter="AnimationPresenterBase" with="Animator">
              <controller><AnimatorLayer><AnimatorState name="Blink" length="0.1"/></AnimatorLayer></controller>
            </Screen>
            """))!;
        await player.Wait(1.5);
        Assert.False(animation.IsAlive);
        AssertInFront(x);
    }
}
