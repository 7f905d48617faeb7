using System.Numerics;

namespace Nerith.Game.Tests.Developer;

public sealed class ToolkitTests
{
    [Fact]
    public async Task Lines_share_their_room_and_never_overlap()
    {
        await using var player = await Session.Offline();
        var window = DebugWindow.Open<Sample>();
        await player.Frames(2);
        var (one, two, three) = (Place("Three:1"), Place("Three:2"), Place("Three:3"));
        Assert.Equal((one.Width, one.Width), (two.Width, three.Width), Near);
        Assert.Equal((one.Right, two.Right), (two.X, three.X), Near);
        var ground = Place("Window");
        Assert.Equal(ground.Right, three.Right, 1f);
        Assert.True(ground.Y <= Place("Wide").Y + 1, "A line hangs out of the frame.");

        await player.Tap("Fold");
        await player.Frames(2);
        Assert.False(player.CanTap("Three:1"));
        Assert.True(Place("Window").Height < ground.Height / 2);

        static bool Near((float A, float B) x, (float A, float B) y) => MathF.Abs(x.A - y.A) < 1 && MathF.Abs(x.B - y.B) < 1;
    }

    [Fact]
    public async Task Fields_take_numbers_and_nothing_else()
    {
        await using var player = await Session.Offline();
        var window = DebugWindow.Open<Sample>();
        await player.Frames(2);
        await player.Tap("Number");
        await player.Press(Key.A, KeyModifiers.Command);
        await player.Type("none");
        Assert.Equal((7, 0), (window.Number, window.Changes));
        await player.Press(Key.A, KeyModifiers.Command);
        await player.Type("42");
        await player.Press(Key.Enter);
        Assert.Equal((42, 1), (window.Number, window.Changes));
    }

    [Fact]
    public async Task A_window_follows_its_handle_and_what_lies_beside_it_stays_usable()
    {
        await using var player = await Session.Offline();
        var (presses, below) = (0, Canvas.Create("Game").Node);
        var button = new Scenode("Behind", below).Add<Button>();
        button.Quad.Stretch();
        button.Clicked.Subscribe(_ => presses++);
        var window = DebugWindow.Open<Sample>();
        await player.Frames(2);
        var before = Place("Window");

        await player.TapAt(200, 14);
        Assert.Equal(0, presses);
        await player.DragAt(200, 14, right: 300, down: 200, seconds: 1);
        await player.Frames(2);
        Assert.Equal(300, Place("Window").X - before.X, 12f);
        Assert.Equal(-200, Place("Window").Y - before.Y, 12f);
        await player.TapAt(200, 14);
        Assert.Equal(1, presses);

        window.Close();
        await player.TapAt(600, 250);
        Assert.Equal(2, presses);
    }

    /// <summary>Where a part of the window shows, in units of the interface from the lower left corner.</summary>
    static Rect Place(string name)
    {
        var quad = (Quadnode)Scenes.FindFirst<Sample>()!.Node.FindBelow(name)!.Transform;
        var (low, high) = (quad.ToScreen(quad.Rect.At(Vector2.Zero)), quad.ToScreen(quad.Rect.At(Vector2.One)));
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    sealed class Sample : DebugWindow
    {
        readonly DebugRuntimeWindow rw = new(0, 0, 500, 20);

        public long Number { get; private set; } = 7;

        public int Changes { get; private set; }

        protected override void OnGUI()
        {
            rw.Init();
            if (!rw.Window("Sample", Close))
                return;
            Number = rw.LongField("Number", Number);
            rw.LabelField("Three");
            using (rw.HorizontalScope())
                foreach (var label in (string[])["1", "2", "3"])
                    rw.Button(label);
            rw.LabelField("");
            rw.Button("Wide");
            Changes += rw.IsDirty ? 1 : 0;
        }
    }
}
