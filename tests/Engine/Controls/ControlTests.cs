using System.Numerics;
using System.Runtime.CompilerServices;
using Nerith.Robot;
using R3;

namespace Nerith.Engine.Tests;

public sealed class ControlTests
{
    static Quadnode root = null!;
    static readonly List<string> seen = [];

    static Arrival Play(Action arrange)
    {
        seen.Clear();
        return TestPlayer.Start(() =>
        {
            root = Canvas.Create("canvas").Quad;
            arrange();
        });
    }

    static T Make<T>(string name, Vector2 size, Quadnode? parent = null, Vector2 position = default) where T : Component, new()
    {
        var quad = (parent ?? root).Add(name, size);
        quad.AnchoredPosition = position;
        return quad.Node.Add<T>();
    }

    [Fact]
    public async Task A_control_can_take_no_input_without_looking_disabled()
    {
        Button button = null!;
        CanvasGroup group = null!;
        await using var player = await Play(() =>
        {
            group = Make<CanvasGroup>("group", new(200, 200));
            button = Make<Button>("button", new(100, 50), (Quadnode)group.Transform);
            button.Clicked.Subscribe(_ => seen.Add("click"));
            button.StateChanged += () => seen.Add($"{button.State}");
        });
        await player.Tap("button");
        button.LooksDisabled = true;
        await player.Tap("button");
        Assert.Equal(["Hovered", "Pressed", "Hovered", "click", "Normal", "Disabled", "click"], seen);

        seen.Clear();
        button.LooksDisabled = false;
        group.Interactable = false;
        await player.TapAt(667, 375);
        button.Click();
        group.Interactable = true;
        button.Interactable = false;
        button.Click();
        button.Interactable = true;
        button.Click();
        Assert.Equal(["Normal", "Disabled", "Normal", "Disabled", "Normal", "click"], seen);
    }

    [Fact]
    public async Task One_toggle_of_a_group_stays_on()
    {
        Toggle a = null!, b = null!;
        ToggleGroup group = null!;
        await using var player = await Play(() =>
        {
            group = root.Node.Add<ToggleGroup>();
            a = Make<Toggle>("a", new(50, 50), position: new(-100, 0));
            b = Make<Toggle>("b", new(50, 50));
            a.Group = group;
            b.Group = group;
            a.Changed.Subscribe(on => seen.Add($"a {on}"));
            b.Changed.Subscribe(on => seen.Add($"b {on}"));
        });
        a.IsOn = true;
        a.IsOn = true;      // an equal value is no change
        await player.Tap("b");
        await player.Tap("b");      // the last one stays
        b.IsOn = false;
        Assert.Equal(["a True", "a False", "b True"], seen);
        Assert.Same(b, group.On);
        group.AllowsNone = true;
        await player.Tap("b");
        Assert.Null(group.On);
        a.SetQuietly(true);
        Assert.Equal(["b False"], seen.Skip(3));
    }

    [Fact]
    public async Task A_slider_follows_the_finger_within_its_range()
    {
        Slider slider = null!;
        await using var player = await Play(() =>
        {
            slider = Make<Slider>("slider", new(200, 40));
            slider.Handle = slider.Quad.Add("handle", new(20, 20));
            slider.Fill = slider.Quad.Add("fill", default);
            slider.Most = 10;
            slider.IsWhole = true;
            slider.Changed.Subscribe(value => seen.Add($"{value}"));
        });
        slider.Value = 2;
        // Taken beside its middle, the handle does not jump.
        await player.Drag("handle", 62, 3);
        slider.Value = 99;
        Assert.Equal(["2", "3", "4", "5", "10"], seen);
        Assert.Equal((1f, 1f), (slider.Handle!.AnchorMin.X, slider.Fill!.AnchorMax.X));
        await player.TapAt(667 - 80, 375);
        Assert.Equal(1, slider.Value);
    }

    [Fact]
    public async Task A_list_is_thrown_pulled_back_and_turned()
    {
        ScrollView list = null!;
        await using var player = await Play(() =>
        {
            list = Make<ScrollView>("list", new(300, 400));
            list.Content = ((Quadnode)list.Transform).Add("content", new(300, 1000));
            list.Content.AnchorMin = new(0.5f, 1);
            list.Content.AnchorMax = new(0.5f, 1);
            list.Content.Pivot = new(0.5f, 1);
            list.Horizontal = false;
            var bar = Make<ScrollBar>("bar", new(10, 400), position: new(200, 0));
            bar.Handle = bar.Quad.Add("handle", default);
            list.VerticalBar = bar;
        });
        await player.Frames();
        Assert.Equal((1f, 0.4f), (list.VerticalPosition, list.VerticalBar!.Size));

        // Pulled too far, it follows less and comes back.
        await player.Drag("list", 0, 150);
        Assert.InRange(list.Content.AnchoredPosition.Y, -100, -50);
        await player.Wait(1);
        Assert.Equal(0, list.Content.AnchoredPosition.Y, 2);

        // Thrown, it runs on and rests.
        await player.Drag("list", 0, -150, seconds: 0.15);
        var left = list.Content.AnchoredPosition.Y;
        Assert.InRange(left, 140, 190);
        await player.Wait(4);
        Assert.InRange(list.Content.AnchoredPosition.Y, left + 50, 600);
        Assert.Equal(Vector2.Zero, list.Velocity);
        Assert.Equal(list.VerticalPosition, list.VerticalBar.Value, 4);

        list.VerticalPosition = 0;
        Assert.Equal(600, list.Content.AnchoredPosition.Y);
        await player.Wheel("list", -2);
        await player.Wait(1);
        Assert.Equal(440, list.Content.AnchoredPosition.Y, 0);
        await player.Wheel("list", 9);
        await player.Wait(1);
        Assert.Equal(0, list.VerticalPosition);

        await player.Drag("bar/handle", 0, -120);
        Assert.Equal(0.5f, list.VerticalPosition, 2);
    }

    [Fact]
    public async Task Keys_move_the_selection_and_press_what_is_selected()
    {
        await using var player = await Play(() =>
        {
            foreach (var (name, x, y) in new[] { ("a", -100, 100), ("b", 100, 110), ("c", 100, -100) })
                Make<Button>(name, new(50, 50), position: new(x, y)).Clicked.Subscribe(_ => seen.Add(name));
        });
        await player.Press(Key.Down);
        await player.Press(Key.Enter);
        await player.Press(Key.Right);
        await player.Press(Key.Down);
        await player.Press(Key.Enter);
        // A dialog in front keeps the keys to itself.
        Make<HitArea>("cover", new(1334, 750));
        Make<Button>("yes", new(50, 50)).Clicked.Subscribe(_ => seen.Add("yes"));
        await player.Press(Key.Up);
        await player.Press(Key.Enter);
        Assert.Equal(["a", "c", "yes"], seen);
    }

    [Fact]
    public async Task Keys_find_nothing_beside_a_wide_card_but_what_stands_there_and_the_mouse_marks_nothing_meanwhile()
    {
        await using var player = await Play(() =>
        {
            Make<Button>("card", new(600, 300), position: new(0, -100)).Clicked.Subscribe(_ => seen.Add("card"));
            Make<Button>("menu", new(60, 40), position: new(-200, 300)).Clicked.Subscribe(_ => seen.Add("menu"));
        });
        Input.Feed(new(DeviceEventKind.PointerMoved, Position: Canvas.Picture / 2 - new Vector2(0, 100)));
        await player.Frames(2);
        Assert.Equal(ShapeState.Hovered, Scenes.FindFirst<Button>()!.State);
        await player.Press(Key.Down);
        await player.Press(Key.Down);
        await player.Press(Key.Left);
        await player.Press(Key.Enter);
        await player.Press(Key.Up);
        await player.Press(Key.Enter);
        Assert.Equal(["card", "menu"], seen);
        Assert.Equal(ShapeState.Normal, Scenes.FindFirst<Button>()!.State);
    }

    [Fact]
    public async Task What_costs_something_is_shielded_where_another_thing_was_just_pressed()
    {
        await using var player = await Play(() =>
        {
            foreach (var (name, x) in new[] { ("buy", 0), ("buy more", 200) })
            {
                var button = Make<Button>(name, new(50, 50), position: new(x, 0));
                button.Costs = true;
                button.Clicked.Subscribe(_ => seen.Add(name));
            }
            var skip = Make<Button>("skip", new(60, 60));
            skip.Clicked.Subscribe(_ =>
            {
                seen.Add("skip");
                skip.Node.Destroy();
            });
        });
        // Who is in a hurry goes on pressing for a while.
        for (var press = 0; press < 6; press++)
        {
            await player.TapAt(667, 375);
            await player.Wait(0.3);
        }
        Assert.Equal(["skip"], seen);
        await player.TapAt(867, 375);
        await player.TapAt(867, 375);
        await player.Wait(1);
        await player.TapAt(667, 375);
        Assert.Equal(["skip", "buy more", "buy more", "buy"], seen);
    }

    [Fact]
    public async Task Keys_begin_at_nothing_that_costs_and_a_press_for_the_window_before_is_no_answer()
    {
        var windows = new OneWindow();
        await using var player = await Play(() =>
        {
            Selection.Windows = windows;
            Open("first");
        });
        await player.Press(Key.Enter);
        await player.Wait(1);
        await player.Press(Key.Enter);
        windows.Front!.DestroyNow();
        Open("second");
        await player.Press(Key.Enter);
        await player.Wait(0.3);
        await player.Press(Key.Enter);
        await player.Wait(0.3);
        Assert.Equal(["first cancel"], seen);
        await player.Press(Key.Enter);
        await player.Press(Key.Left);
        await player.Press(Key.Enter);
        Assert.Equal(["first cancel", "second cancel", "second buy"], seen);

        void Open(string name)
        {
            var window = root.Add(name, new(600, 400));
            foreach (var (answer, x) in new[] { ("buy", -100), ("cancel", 100) })
            {
                var button = Make<Button>(answer, new(50, 50), window, new(x, 0));
                button.Costs = answer == "buy";
                button.Clicked.Subscribe(_ => seen.Add($"{name} {answer}"));
            }
            windows.Front = window.Node;
        }
    }

    [Fact]
    public async Task Keys_stay_where_they_are_when_a_list_is_made_anew_or_a_button_comes_to_its_limit()
    {
        var windows = new OneWindow();
        Quadnode window = null!;
        Quadnode? list = null;
        await using var player = await Play(() =>
        {
            Selection.Windows = windows;
            window = root.Add("window", new(800, 600));
            windows.Front = window.Node;
            Make<Button>("back", new(50, 50), window, new(-150, 0)).Clicked.Subscribe(_ => seen.Add("back"));
            Fill(1, 2, 3, 4);
        });
        await player.Press(Key.Down);
        while (Selection.Current?.Node.Parent?.Name != "row3")
            await player.Press(Selection.Current?.Node.Name == "back" ? Key.Right : Key.Down);

        // Sorted the other way, and a moment later than the old rows went.
        list!.Node.DestroyNow();
        await player.Frames(6);
        Fill(4, 3, 2, 1);
        await player.Wait(0.5);
        await player.Press(Key.Enter);

        // Sold out: the next row has moved up.
        list.Node.DestroyNow();
        Fill(4, 2, 1);
        await player.Wait(0.5);
        await player.Press(Key.Enter);
        Assert.Equal(["3", "2"], seen);

        Selection.Current!.Interactable = false;
        await player.Wait(1);
        await player.Press(Key.Enter);
        Assert.Equal(("row2", true), (Selection.Current?.Node.Parent?.Name, Selection.IsReady));
        await player.Press(Key.Down);
        await player.Press(Key.Enter);
        Assert.Equal(["3", "2", "1"], seen);

        void Fill(params int[] rows)
        {
            list = window.Add("list", new(200, 400));
            foreach (var (place, number) in rows.Index())
            {
                var row = list.Add($"row{number}", new(200, 60));
                row.AnchoredPosition = new(0, 150 - 70 * place);
                Make<Button>("buy", new(50, 50), row).Clicked.Subscribe(_ => seen.Add($"{number}"));
            }
        }
    }

    sealed class OneWindow : IFrontWindow
    {
        public Scenode? Front { get; set; }

        public bool IsWaiting => false;

        public bool IsFirst(Control control) => false;
    }

    [Fact]
    public async Task The_wheel_turns_what_lies_under_the_mouse_after_a_key_too()
    {
        ScrollView list = null!;
        await using var player = await Play(() =>
        {
            list = Make<ScrollView>("list", new(300, 400));
            list.Horizontal = false;
            list.Content = ((Quadnode)list.Transform).Add("content", new(300, 1000));
            list.VerticalPosition = 1;
            Make<Button>("button", new(50, 50), position: new(400, 0)).Clicked.Subscribe(_ => seen.Add("button"));
        });
        Input.Feed(new(DeviceEventKind.PointerMoved, Position: Canvas.Picture / 2));
        await player.Press(Key.Down);
        Input.Feed(new(DeviceEventKind.Wheel, Position: new(0, -2)));
        await player.Wait(1);
        Assert.InRange(list.VerticalPosition, 0, 0.9f);
    }

    [Fact]
    public async Task A_destroyed_control_is_not_kept_in_memory_because_keys_were_there()
    {
        await using var player = await Play(static () =>
        {
            foreach (var place in new[] { -100, 100 })
                Make<Button>($"{place}", new(50, 50), position: new(place, 0)).Clicked.Subscribe(static _ => { });
        });
        await player.Press(Key.Down);
        await player.Press(Key.Right);
        var gone = DestroySelected();
        await player.Press(Key.Left);
        await player.Frames(3);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(gone.TryGetTarget(out _));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference<Control> DestroySelected()
    {
        var selected = Selection.Current!;
        selected.Node.DestroyNow();
        return new(selected);
    }

    [Fact]
    public async Task Keys_walk_through_a_whole_list_before_they_leave_it()
    {
        await using var player = await Play(() =>
        {
            var list = Make<ScrollView>("list", new(200, 210), position: new(0, 50));
            list.Horizontal = false;
            list.Node.Add<RectangleMask>();
            list.Content = ((Quadnode)list.Transform).Add("content", new(200, 700));
            list.VerticalPosition = 1;
            for (var row = 0; row < 10; row++)
            {
                var name = $"{row}";
                Make<Button>(name, new(180, 60), list.Content, new(0, 315 - 70 * row)).Clicked.Subscribe(_ => seen.Add(name));
            }
            // Keys never stop at a button that only keeps touches away from what lies below it.
            Make<Button>("guard", new(50, 50), position: new(0, -100));
            Make<Button>("below", new(50, 50), position: new(0, -200)).Clicked.Subscribe(_ => seen.Add("below"));
        });
        for (var press = 0; press < 11; press++)
        {
            await player.Press(Key.Down);
            await player.Frames(4);
            await player.Press(Key.Enter);
        }
        Assert.Equal([.. Enumerable.Range(0, 10).Select(static row => $"{row}"), "below"], seen);
    }

    [Fact]
    public async Task A_held_key_presses_once_and_counts_as_a_held_finger()
    {
        await using var player = await Play(() =>
        {
            Make<Button>("plain", new(50, 50), position: new(0, 100)).Clicked.Subscribe(_ => seen.Add("plain"));
            var icon = Make<Button>("icon", new(50, 50));
            icon.Clicked.Subscribe(_ => seen.Add("icon"));
            icon.Node.Add<PointerTrigger>().LongPressed.Subscribe(_ => seen.Add("details"));
        });
        await player.Press(Key.Down);
        Hold(Key.Enter, times: 3);
        await player.Frames();
        Input.Feed(new(DeviceEventKind.KeyUp, Key: Key.Enter));
        await player.Press(Key.Down);
        await player.Press(Key.Enter);
        Hold(Key.Enter, times: 1);
        await player.Wait(0.5);
        Input.Feed(new(DeviceEventKind.KeyUp, Key: Key.Enter));
        await player.Frames();
        Assert.Equal(["plain", "icon", "details"], seen);

        // The system repeats what is held.
        static void Hold(Key key, int times)
        {
            for (var i = 0; i < times; i++)
                Input.Feed(new(DeviceEventKind.KeyDown, Key: key));
        }
    }

    [Fact]
    public async Task A_field_takes_what_is_written_composed_and_pasted()
    {
        TextField field = null!;
        Text hint = null!;
        await using var player = await Play(() =>
        {
            field = Make<TextField>("field", new(200, 40));
            field.Label = field.Quad.Add("label", new(180, 40)).Node.Add<Text>();
            field.Placeholder = field.Quad.Add("hint", new(180, 40)).Node.Add<Text>();
            hint = field.Placeholder;
            field.Limit = 8;
            field.Changed.Subscribe(text => seen.Add(text));
            field.Ended.Subscribe(text => seen.Add($"end {text}"));
            Make<Button>("button", new(50, 50), position: new(0, -200));
        });
        await player.Type("アオバ", "field");
        Assert.False(hint.Node.ActiveSelf);

        // What the input method composes is shown, but not yet written.
        Input.Feed(new(DeviceEventKind.Composition, Text: "さん", Caret: 2));
        await player.Press(Key.Backspace);
        Assert.Equal(("アオバさん", "アオバ"), (field.Label.Value, field.Value));
        await player.Type("様");
        await player.Press(Key.Home, KeyModifiers.Shift);
        await player.Press(Key.X, KeyModifiers.Command);
        await player.Press(Key.V, KeyModifiers.Command);
        await player.Press(Key.V, KeyModifiers.Command);
        Assert.Equal(["アオバ", "アオバ様", "", "アオバ様", "アオバ様アオバ様"], seen);
        await player.Type("x");
        Assert.Equal(5, seen.Count);

        await player.Tap("button");
        Assert.Equal("end アオバ様アオバ様", seen[^1]);
        await player.Type("123", "field");
        await player.Press(Key.Backspace);
        await player.Press(Key.Escape);
        Assert.Equal("アオバ様アオバ様", field.Value);
    }

    [Theory]
    [InlineData("a👨‍👩‍👧|b", "a|b")]         // a character of several parts goes as one
    [InlineData("a[bc]d", "a|d")]
    [InlineData("|ab", "|ab")]
    public void Deleting_takes_whole_characters(string before, string after)
    {
        var text = new EditedText { Text = before.Replace("|", "").Replace("[", "").Replace("]", "") };
        text.MoveTo(before.IndexOfAny(['|', '[']), selects: false);
        if (before.Contains(']'))
            text.MoveTo(before.IndexOf(']') - 1, selects: true);
        text.Delete(after: false);
        Assert.Equal(after, text.Text.Insert(text.Caret, "|"));
    }

    [Fact]
    public async Task A_list_drops_down_over_everything_and_closes_beside_it()
    {
        DropDown month = null!;
        await using var player = await Play(() =>
        {
            month = Make<DropDown>("month", new(100, 40));
            month.Label = month.Quad.Add("label", new(100, 40)).Node.Add<Text>();
            var list = month.Quad.Add("list", new(100, 300));
            list.AnchoredPosition = new(0, -170);
            list.Node.ActiveSelf = false;
            list.Node.Add<VerticalLayout>();
            month.List = list.Node;
            month.Row = Make<Button>("row", new(100, 30), list);
            month.Row.Quad.Add("text", new(100, 30)).Node.Add<Text>();
            month.Options = ["1月", "2月", "3月"];
            month.Changed.Subscribe(value => seen.Add($"{value}"));
            Make<Button>("below", new(100, 40), position: new(0, -80)).Clicked.Subscribe(_ => seen.Add("below"));
        });
        await player.Tap("month");
        await player.Tap("row-2");
        Assert.Equal(("3月", false), (month.Label.Value, month.IsOpen));
        await player.Tap("month");
        await player.TapAt(100, 100);
        Assert.False(month.IsOpen);
        await player.Tap("below");
        await player.Tap("month");
        await player.Press(Key.Up);
        await player.Press(Key.Enter);
        Assert.Equal(["2", "below", "1"], seen);
    }
}
