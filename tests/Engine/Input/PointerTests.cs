using System.Numerics;
using R3;

namespace Nerith.Engine.Tests;

public sealed class PointerTests : IDisposable
{
    static readonly List<string> seen = [];
    readonly Quadnode root;

    public PointerTests()
    {
        seen.Clear();
        Loop.Start();
        root = Canvas.Create("canvas").Quad;
    }

    public void Dispose() => Loop.Stop();

    sealed class Presses : Component, IPress, IClick
    {
        public void OnPointerDown(Pointer pointer) => seen.Add($"{Node} down");
        public void OnPointerUp(Pointer pointer) => seen.Add($"{Node} up");
        public void OnPointerClick(Pointer pointer) => seen.Add($"{Node} click");
    }

    sealed class Drags : Component, IDrag, IDrop
    {
        public bool IsVertical;

        public void OnDragPossible(Pointer pointer) => seen.Add($"{Node} possible");
        public bool Wants(Pointer pointer) => !IsVertical || MathF.Abs(pointer.Delta.Y) > MathF.Abs(pointer.Delta.X);
        public void OnBeginDrag(Pointer pointer) => seen.Add($"{Node} begin");
        public void OnDrag(Pointer pointer) => seen.Add($"{Node} by {pointer.Delta.X} {pointer.Delta.Y}");
        public void OnEndDrag(Pointer pointer) => seen.Add($"{Node} end");
        public void OnDrop(Pointer pointer) => seen.Add($"{Node} drop");
    }

    sealed class Hovers : Component, IHover
    {
        public void OnPointerEnter(Pointer pointer) => seen.Add($"{Node} enter");
        public void OnPointerExit(Pointer pointer) => seen.Add($"{Node} exit");
    }

    static Quadnode Target(Quadnode parent, string name, float width = 100, float height = 100)
    {
        var quad = parent.Add(name, new(width, height));
        quad.Node.Add<HitArea>();
        return quad;
    }

    /// <summary>
    /// Lets a pointer do something at a place that counts from the middle of the picture, and runs a frame.
    /// </summary>
    static string Do(DeviceEventKind kind, float x = 0, float y = 0)
    {
        seen.Clear();
        Input.Feed(new(kind, Position: Canvas.Reference / 2 + new Vector2(x, y)));
        Loop.Step(1 / 30f);
        return string.Join(", ", seen);
    }

    static string? At(float x, float y) => Targets.At(Canvas.Reference / 2 + new Vector2(x, y))?.Name;

    [Fact]
    public void The_topmost_thing_that_takes_touches_lies_under_the_pointer()
    {
        var below = Target(root, "below", 400, 400);
        var group = root.Add("group", new(200, 200));
        var front = Target(group, "front");
        var decoration = Target(front, "decoration", 40, 40);
        decoration.Node.Get<HitArea>()!.IsTarget = false;
        Assert.Equal(("front", "below", null), (At(0, 0), At(60, 0), At(300, 0)));

        // Turned and moved things are touched where they are seen.
        front.LocalPosition = new(100, 0, 0);
        front.LocalAngles = new(0, 0, 45);
        Assert.Equal(("front", "below"), (At(165, 0), At(145, 45)));
        front.LocalScale = new(1, 0, 1);
        Assert.Equal("below", At(100, 0));
        front.LocalScale = new(1, 1, 0);
        front.LocalAngles = default;
        front.LocalPosition = default;
        Assert.Equal("front", At(0, 0));

        group.Node.Add<RectangleMask>();
        group.SizeDelta = new(50, 50);
        Assert.Equal(("front", "below"), (At(20, 0), At(40, 0)));

        var lets = group.Node.Add<CanvasGroup>();
        lets.BlocksTouches = false;
        Assert.Equal("below", At(0, 0));
        front.Node.Add<CanvasGroup>().IgnoresParents = true;
        Assert.Equal("front", At(0, 0));

        var over = Canvas.Create("over");
        Target(over.Quad, "cover");
        Assert.Equal("cover", At(0, 0));
        over.Order = -1;
        Assert.Equal("front", At(0, 0));
        below.Node.ActiveSelf = false;
        front.Node.ActiveSelf = false;
        Assert.Equal("cover", At(0, 0));
    }

    [Fact]
    public void A_canvas_before_a_camera_is_touched_where_it_is_seen()
    {
        var camera = new Scenode("camera").Add<Camera>();
        camera.Transform.LocalPose = new(new(3, 2, 1), Angles.ToRotation(new(20, 130, 0)), Vector3.One);
        foreach (var isFlat in new[] { true, false })
        {
            camera.IsOrthographic = isFlat;
            var canvas = Canvas.Create("before");
            canvas.Camera = camera;
            canvas.Distance = 7;
            Loop.Step(1 / 30f);
            var target = Target(canvas.Quad, "target", 50, 50);
            target.AnchoredPosition = new(300, -200);
            Assert.Equal(("target", null), (At(320, -220), At(270, -200)));
            var screen = canvas.ToScreen(target.Position);
            Assert.True(Vector2.Distance(screen, Canvas.Reference / 2 + new Vector2(300, -200)) < 0.1f, $"{screen}");
            Assert.True(Vector3.Distance(camera.WorldToScreen(target.Position), new(screen, 7)) < 0.1f);
            Assert.True(Vector3.Distance(canvas.ToWorld(screen), target.Position) < 0.01f);
            canvas.Node.DestroyNow();
        }
    }

    [Fact]
    public void A_press_goes_to_the_nearest_that_handles_it_and_clicks_where_it_began()
    {
        var outer = Target(root, "outer", 300, 300);
        outer.Node.Add<Presses>();
        var inner = Target(outer, "inner");
        inner.Node.Add<Hovers>();
        Assert.Equal("inner enter, outer down", Do(DeviceEventKind.PointerDown));
        Assert.Equal("inner exit", Do(DeviceEventKind.PointerMoved, 100));
        Assert.Equal("outer up, outer click", Do(DeviceEventKind.PointerUp, 100));

        inner.Node.Add<Presses>();
        inner.Node.Add<Presses>();
        Assert.Equal("inner enter, inner down, inner down", Do(DeviceEventKind.PointerDown));
        Assert.Equal("inner exit, inner up, inner up", Do(DeviceEventKind.PointerUp, 100));

        // A node that appears under a pointer at rest is noticed too.
        Do(DeviceEventKind.PointerMoved);
        seen.Clear();
        inner.Node.ActiveSelf = false;
        inner.Node.ActiveSelf = true;
        Target(root, "dialog");
        Loop.Step(1 / 30f);
        Assert.Equal(["inner exit"], seen);
    }

    [Fact]
    public void A_drag_takes_the_press_away_from_what_it_moves()
    {
        var list = Target(root, "list", 300, 300);
        list.Node.Add<Drags>().IsVertical = true;
        var carousel = list.Add("carousel", new(200, 100));
        carousel.Node.Add<Drags>();
        var button = Target(carousel, "button");
        button.Node.Add<Presses>();
        Assert.Equal("carousel possible, button down", Do(DeviceEventKind.PointerDown));
        Assert.Equal("", Do(DeviceEventKind.PointerMoved, 8));
        Assert.Equal("button up, carousel begin, carousel by 12 0", Do(DeviceEventKind.PointerMoved, 20));
        Assert.Equal("carousel by 0 5", Do(DeviceEventKind.PointerMoved, 20, 5));
        Assert.Equal("carousel drop, carousel end", Do(DeviceEventKind.PointerUp, 20, 5));

        // A handler that refuses this direction leaves the drag to one further up.
        carousel.Node.Get<Drags>()!.IsVertical = true;
        list.Node.Get<Drags>()!.IsVertical = false;
        Do(DeviceEventKind.PointerDown);
        Assert.Equal("button up, list begin, list by 20 0", Do(DeviceEventKind.PointerMoved, 20));
    }

    [Fact]
    public void A_trigger_hears_only_what_somebody_listens_to()
    {
        var outer = Target(root, "outer", 300, 300);
        outer.Node.Add<Presses>();
        var trigger = Target(outer, "inner").Node.Add<PointerTrigger>();
        var clicks = 0;
        trigger.Clicked.Subscribe(_ => clicks++);
        Assert.Equal("outer down", Do(DeviceEventKind.PointerDown));
        Assert.Equal("outer up", Do(DeviceEventKind.PointerUp));
        Assert.Equal(1, clicks);
        trigger.Clicked.Clear();
        Do(DeviceEventKind.PointerDown);
        Assert.Equal("outer up, outer click", Do(DeviceEventKind.PointerUp));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_press_that_rests_is_a_long_one_and_no_click()
    {
        var icon = Target(root, "icon");
        icon.Node.Add<Presses>();
        var details = 0;
        icon.Node.Add<PointerTrigger>().LongPressed.Subscribe(_ => details++);
        Time.Scale = 0;
        Do(DeviceEventKind.PointerDown);
        for (var i = 0; i < 8; i++)
            Loop.Step(1 / 30f);
        Assert.Equal(0, details);
        Loop.Step(1 / 30f);
        Loop.Step(1 / 30f);
        Assert.Equal(1, details);
        Assert.Equal("icon up", Do(DeviceEventKind.PointerUp));
    }

    [Fact]
    public void Touches_can_be_asked_for_frame_by_frame()
    {
        var presses = 0;
        using var _ = Input.Pressed.Subscribe(_ => presses++);
        Input.Feed(new(DeviceEventKind.PointerDown, Position: new(5, 5)));
        Input.Feed(new(DeviceEventKind.PointerUp, Position: new(5, 5)));
        Input.Feed(new(DeviceEventKind.PointerDown, 1, new(9, 9)));
        List<string> phases = [];
        for (var i = 0; i < 3; i++)
        {
            Loop.Step(1 / 30f);
            phases.Add(string.Join(", ", Input.Touches.Select(touch => $"{touch.Id} {touch.Phase}")));
        }
        Assert.Equal(["0 Began", "0 Ended", ""], phases);
        Assert.Equal(1, presses);

        Input.IsMultiTouch = true;
        Input.Feed(new(DeviceEventKind.PointerDown, 0, new(5, 5)));
        Input.Feed(new(DeviceEventKind.PointerDown, 1, new(9, 9)));
        Loop.Step(1 / 30f);
        Input.Feed(new(DeviceEventKind.PointerMoved, 1, new(10, 9)));
        Input.Feed(new(DeviceEventKind.FocusLost));
        Loop.Step(1 / 30f);
        Assert.Equal([TouchPhase.Cancelled, TouchPhase.Cancelled], Input.Touches.Select(touch => touch.Phase!.Value));
    }
}
