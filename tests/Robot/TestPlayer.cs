using System.Diagnostics;
using R3;
using SkiaSharp;

namespace Nerith.Robot;

/// <summary>
/// Plays the real game without a screen, faster than real time. Whoever awaits a player goes on in the game's thread,
/// between two frames: a test may look at everything in the game, and frames run only while it awaits something.
/// <code>
/// await using var player = await TestPlayer.Start(() => Application.Start());
/// await player.Tap("btnStart");
/// await player.WaitFor("home");
/// </code>
/// Controls are named by their node. Where several share a name, what they lie in comes before it: "header/btnBack",
/// "row[2]/btnBuy". They are pressed where they are seen, so that what is covered or switched off cannot be used.
/// </summary>
public sealed class TestPlayer : IAsyncDisposable
{
    const float FrameSeconds = 1 / 30f;

    /// <summary>Work that has not ended after this much real time never will.</summary>
    public static readonly TimeSpan LongestLoading = TimeSpan.FromMinutes(2);

    readonly List<Errand> errands = [];
    readonly Stack<Func<ValueTask>> ends = [];
    bool isRunning;

    TestPlayer() { }

    /// <summary>Game seconds that something may take to appear before a test gives up; the time of loads is not counted.</summary>
    public double Patience { get; set; } = 30;

    /// <summary>
    /// Starts the engine, then the game by the action, which runs in the game's thread. What is to happen before
    /// the test begins can follow: a helper that leads to some screen returns the same.
    /// </summary>
    public static Arrival Start(Action game, Func<TestPlayer, Task>? opening = null, int width = 1334, int height = 750)
    {
        var player = new TestPlayer();
        var ready = new TaskCompletionSource<TestPlayer>(TaskCreationOptions.RunContinuationsAsynchronously);
        GameThread.Post(async () =>
        {
            try
            {
                Studio.OpenDisplay(width, height);
                InGame(() =>
                {
                    Loop.Start();
                    Loop.IsDrawing = false;
                    // Else each run would draw other poses, words and ways.
                    Chance.Game.Seed(1);
                    game();
                });
                if (opening is not null)
                    await opening(player);
                ready.SetResult(player);
            }
            catch (Exception error)
            {
                try
                {
                    await player.DisposeAsync();
                }
                catch (Exception cause)
                {
                    error = new AggregateException(error, cause);
                }
                ready.SetException(error);
            }
        });
        return new Arrival(ready.Task);
    }

    /// <summary>Ends the game without warning and starts the engine anew on the same device.</summary>
    public void Restart() => InGame(static () =>
    {
        var clock = Time.Clock;
        Loop.Start();
        Time.Clock = clock;
        Loop.IsDrawing = false;
    });

    /// <summary>Runs something when the game has stopped, such as the end of its server.</summary>
    public void AtEnd(Func<ValueTask> end) => ends.Push(end);

    public async ValueTask DisposeAsync()
    {
        errands.Clear();
        InGame(Loop.Stop);
        while (ends.TryPop(out var end))
            await end();
    }

    /// <summary>Presses a control as soon as that is possible. Taps that are started together fall into the same frame.</summary>
    public Task Tap(string control) => Touch(control, Click);

    /// <summary>Taps on a place, whatever lies there. It counts from the upper left corner, in units of the interface.</summary>
    public Task TapAt(float x, float y) => Do(() => Click(PixelAt(x, y)));

    /// <summary>Drags from a place, whatever lies there.</summary>
    public async Task DragAt(float x, float y, float right, float down, double seconds = 0.2)
    {
        await Do(() => Feed(DeviceEventKind.PointerDown, PixelAt(x, y)));
        await DragOn(PixelAt(x, y), right, down, seconds);
    }

    /// <summary>Spreads two fingers to either side of a place, from one distance between them to another.</summary>
    public async Task PinchAt(float x, float y, float from, float to, int frames = 10)
    {
        Task Both(DeviceEventKind kind, float distance) => Do(() =>
        {
            Input.Feed(new(kind, 0, PixelAt(x - distance / 2, y)));
            Input.Feed(new(kind, 1, PixelAt(x + distance / 2, y)));
        });

        await Both(DeviceEventKind.PointerDown, from);
        for (var i = 1; i <= frames; i++)
            await Both(DeviceEventKind.PointerMoved, float.Lerp(from, to, (float)i / frames));
        await Both(DeviceEventKind.PointerUp, to);
    }

    /// <summary>Turns the wheel over a place; positive turns are towards the player.</summary>
    public Task WheelAt(float x, float y, float turns) => Do(() => Turn(PixelAt(x, y), turns));

    /// <summary>Keeps a finger on a control, as for its details.</summary>
    public async Task Hold(string control, double seconds = 0.5)
    {
        Vector2 position = default;
        await Touch(control, at => Feed(DeviceEventKind.PointerDown, position = at));
        await Wait(seconds);
        await Do(() => Lift(position));
    }

    /// <summary>Drags a control by a distance in units of the interface, to the right and downwards.</summary>
    public async Task Drag(string control, float right, float down, double seconds = 0.2)
    {
        Vector2 start = default;
        await Touch(control, at => Feed(DeviceEventKind.PointerDown, start = at));
        await DragOn(start, right, down, seconds);
    }

    /// <summary>Drags a control onto another one.</summary>
    public async Task Drag(string control, string onto)
    {
        var (from, to) = (new Screen().Find(control), new Screen().Find(onto));
        var offset = (to.Position - from.Position) / Canvas.PixelsPerUnit;
        await Drag(control, offset.X, -offset.Y);
    }

    /// <summary>Writes into the text field that is being edited, or taps on one first.</summary>
    public async Task Type(string text, string? field = null)
    {
        if (field is not null)
            await Tap(field);
        await Do(() => Input.Feed(new(DeviceEventKind.Text, Text: text)));
    }

    public Task Press(Key key, KeyModifiers modifiers = default) => Do(() =>
    {
        Input.Feed(new(DeviceEventKind.KeyDown, Key: key, Modifiers: modifiers));
        Input.Feed(new(DeviceEventKind.KeyUp, Key: key));
    });

    /// <summary>The name of the control at which keys are.</summary>
    public static string KeysAt => Selection.IsReady ? Selection.Current!.Node.Name : "nothing";

    /// <summary>Goes to a control with the arrow keys, as somebody without a mouse would, and presses Enter.</summary>
    public async Task ChooseByKeys(string control)
    {
        const int mostSteps = 40;
        await WaitFor(() => CanTap(control), $"{control} to be in reach");
        var tried = new HashSet<(Control?, Key)>();
        for (var step = 0; step < mostSteps; step++)
        {
            var offset = new Screen().FindForTouch(control).Position - (Selection.Current?.ScreenCenter ?? default);
            if (Selection.IsShown && Selection.IsReady && offset.Length() < 2)
            {
                await WaitFor(static () => !Selection.IsTooSoon, "the window to have been seen");
                await Press(Key.Enter);
                return;
            }
            var (across, along) = (offset.X > 0 ? Key.Right : Key.Left, offset.Y > 0 ? Key.Up : Key.Down);
            Key[] keys = MathF.Abs(offset.X) > MathF.Abs(offset.Y) ? [across, along] : [along, across];
            var from = Selection.Current;
            await Press(keys.FirstOrDefault(key => tried.Add((from, key)), keys[step % 2]));
            // A list may bring its next row.
            await Frames(4);
        }
        throw new RobotException($"No arrow key leads to {control}; the selection is at {Selection.Current}.");
    }

    /// <summary>Presses the back key.</summary>
    public Task Back() => Press(Key.Escape);

    /// <summary>Turns the wheel over a control; positive turns lead down a list.</summary>
    public Task Wheel(string control, float turns) => Touch(control, position => Turn(position, turns));

    /// <summary>Lets game seconds pass.</summary>
    public Task Wait(double seconds)
    {
        var end = Time.UnscaledNow + seconds;
        return WaitFor(() => Time.UnscaledNow >= end, "the time to pass");
    }

    public Task Frames(int count = 1)
    {
        var last = Time.Frame + count;
        return WaitFor(() => Time.Frame >= last, "frames to pass");
    }

    /// <summary>Waits until something can be seen under this name, whether or not it can be pressed.</summary>
    public Task WaitFor(string name) => Run(new Errand(() => new Screen().Find(name).Fault is null, () => new Screen().Find(name).Fault!));

    /// <summary>Waits until these words stand in a text that can be seen.</summary>
    public Task Read(string words) =>
        Run(new Errand(() => new Screen().Texts().Any(text => text.Contains(words)),
            () => $"Nothing says \"{words}\". There stands: {string.Join(" | ", new Screen().Texts())}"));

    /// <summary>All texts that can be seen now.</summary>
    public IReadOnlyList<string> Texts() => [.. new Screen().Texts()];

    /// <summary>The paths of all controls that can be pressed now.</summary>
    public IReadOnlyList<string> Controls() => [.. new Screen().Controls().Select(Screen.Path)];

    /// <summary>All that can be pressed now.</summary>
    public IReadOnlyList<Target> Targets() => [.. new Screen().Targets()];

    /// <summary>The control that a press on a target reaches; null where something else answers to it.</summary>
    public static Control? ControlAt(Target target) => Engine.Targets.At(PixelAt(target.X, target.Y))?.Above<Control>();

    public bool CanTap(string control) => new Screen().FindForTouch(control).Fault is null;

    public Task WaitUntilGone(string name) => WaitFor(() => new Screen().Find(name).Fault is not null, $"{name} to go");

    public Task WaitForScene(string name) =>
        WaitFor(() => Scenes.Active.Name == name || Scenes.Find(name) is not null, $"the scene {name}");

    public Task WaitFor(Func<bool> condition, string what) => Run(new Errand(condition, () => $"Waited in vain for {what}."));

    /// <summary>Lets the game run until a stream of it gives its first value.</summary>
    public async Task<T> WaitFor<T>(Observable<T> stream, string what = "an answer")
    {
        Task<T> first = null!;
        InGame(() => first = stream.FirstAsync());
        await WaitFor(() => first.IsCompleted, what);
        return await first;
    }

    /// <summary>Draws the game as it stands and writes it to build/pictures under this name.</summary>
    public async Task<SKBitmap> Picture(string name)
    {
        await Draw();
        return Studio.Develop(name);
    }

    /// <summary>Draws the game as it stands, for a sheet of many moments.</summary>
    public async Task<SKImage> Look()
    {
        await Draw();
        return Display.Current!.Capture();
    }

    async Task Draw()
    {
        Loop.IsDrawing = true;
        await Frames();
        Loop.IsDrawing = false;
    }

    Task Touch(string control, Action<Vector2> press) => Run(new Errand(() =>
    {
        var found = new Screen().FindForTouch(control);
        if (found.Fault is null)
            press(found.Position);
        return found.Fault is null;
    }, () => new Screen().FindForTouch(control).Fault!) { EndsWithFrame = true });

    Task Do(Action action) => Run(new Errand(() =>
    {
        action();
        return true;
    }, () => "") { EndsWithFrame = true });

    async Task DragOn(Vector2 start, float right, float down, double seconds)
    {
        var offset = new Vector2(right, -down) * Canvas.PixelsPerUnit;
        var steps = Math.Max(2, (int)(seconds / FrameSeconds));
        for (var i = 1; i <= steps; i++)
        {
            var position = start + offset * i / steps;
            await Do(() => Feed(DeviceEventKind.PointerMoved, position));
        }
        await Do(() => Lift(start + offset));
    }

    static Vector2 PixelAt(float x, float y) => new Vector2(x, -y) * Canvas.PixelsPerUnit + new Vector2(0, Display.Current!.Height);

    static void Turn(Vector2 position, float turns)
    {
        Feed(DeviceEventKind.PointerMoved, position);
        Feed(DeviceEventKind.Wheel, new(0, -turns));
        Feed(DeviceEventKind.PointerLeft, position);
    }

    static void Click(Vector2 position)
    {
        Feed(DeviceEventKind.PointerDown, position);
        Lift(position);
    }

    static void Lift(Vector2 position)
    {
        Feed(DeviceEventKind.PointerUp, position);
        Feed(DeviceEventKind.PointerLeft, position);
    }

    static void Feed(DeviceEventKind kind, Vector2 position) => Input.Feed(new(kind, Position: position));

    Task Run(Errand errand)
    {
        if (!GameThread.IsCurrent)
            throw new InvalidOperationException(
                "A player is used where it was awaited: in the game's thread. ConfigureAwait(false) and Task.Run lead away from it.");
        errand.Deadline = Time.UnscaledNow + Patience;
        errands.Add(errand);
        if (!isRunning)
        {
            isRunning = true;
            GameThread.PostFrame(Frame);
        }
        return errand.Task;
    }

    /// <summary>Tries everything that tests wait for; what is left gets another frame.</summary>
    void Frame()
    {
        var done = new List<Errand>();
        foreach (var errand in errands)
            if (errand.Try())
                done.Add(errand);
        foreach (var errand in done.Where(errand => !errand.EndsWithFrame))
            errand.End();
        if (errands.Exists(errand => !errand.Task.IsCompleted))
            InGame(() => Loop.Step(FrameSeconds));
        foreach (var errand in done)
            errand.End();
        errands.RemoveAll(errand => errand.Task.IsCompleted);
        isRunning = errands.Count > 0;
        if (!isRunning)
            return;
        if (PendingWork.Any)
            GiveRealTime();
        GameThread.PostFrame(Frame);
    }

    /// <summary>
    /// While loads and answers are on their way, a frame lasts as long as a player's unless one of them arrives, and it
    /// costs no patience: how busy the machine is must not decide a test.
    /// </summary>
    void GiveRealTime()
    {
        var since = Stopwatch.GetTimestamp();
        while (PendingWork.Any && !MainThread.HasPost && Stopwatch.GetElapsedTime(since).TotalSeconds < FrameSeconds)
            Thread.Sleep(1);
        foreach (var errand in errands.Where(static errand => errand.Age < LongestLoading))
            errand.Deadline += FrameSeconds;
    }

    /// <summary>Game code that awaits something goes on in a frame, as it does for players.</summary>
    static void InGame(Action action)
    {
        var former = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);
        try
        {
            action();
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(former);
        }
    }

    /// <summary>Something that a test waits for.</summary>
    sealed class Errand(Func<bool> attempt, Func<string> fault)
    {
        readonly TaskCompletionSource done = new(TaskCreationOptions.RunContinuationsAsynchronously);
        readonly long begun = Stopwatch.GetTimestamp();

        public Task Task => done.Task;

        public TimeSpan Age => Stopwatch.GetElapsedTime(begun);

        public double Deadline { get; set; }

        /// <summary>Whether its effect shows only after the frame.</summary>
        public bool EndsWithFrame { get; init; }

        public void End() => done.TrySetResult();

        public bool Try()
        {
            try
            {
                if (attempt())
                    return true;
                if (Time.UnscaledNow > Deadline)
                    done.SetException(new RobotException(fault() + "\n" + new Screen().Describe()));
            }
            catch (Exception error)
            {
                done.TrySetException(error);
            }
            return false;
        }
    }
}
