using System.Globalization;

namespace Nerith.Engine;

/// <summary>
/// Runs the game frame by frame. Each part of the engine registers its step for a phase; within a phase, steps run in the
/// order in which they were registered. A step that fails is logged, and the frame goes on.
/// </summary>
public static class Loop
{
    static readonly List<Action>[] steps = [.. Enum.GetValues<Phase>().Select(_ => new List<Action>())];

    /// <summary>
    /// Numbers and dates read the same on every machine; a per cent sign follows its number without a gap.
    /// </summary>
    static readonly CultureInfo culture =
        new("") { NumberFormat = { PercentPositivePattern = 1, PercentNegativePattern = 1 } };

    public static bool IsRunning { get; private set; }

    /// <summary>Counts the starts of the engine. See <see cref="PerGame{T}"/>.</summary>
    public static int Game { get; private set; }

    /// <summary>
    /// Whether every frame is drawn. A program that runs faster than real time, such as a test, turns this off; then
    /// only frames are drawn whose picture is asked for.
    /// </summary>
    public static bool IsDrawing { get; set; } = true;

    /// <summary>
    /// Whether the program draws few of its frames, as tests do. Pictures and frames of movies are then decoded when they are first
    /// drawn, and not ahead.
    /// </summary>
    public static bool DrawsRarely { get; set; }

    /// <summary>Set when the game has asked to end; the program stops after the frame.</summary>
    public static bool IsQuitting { get; private set; }

    /// <summary>Adds a step to every frame from now on, until the engine is started anew.</summary>
    public static void On(Phase phase, Action step) => steps[(int)phase].Add(step);

    /// <summary>Clears the world and registers the engine's own steps. The game registers its steps after this.</summary>
    public static void Start()
    {
        Stop();
        CultureInfo.CurrentCulture = culture;
        CultureInfo.DefaultThreadCurrentCulture = culture;
        ObservableSystem.DefaultFrameProvider = GameFrames.Instance;
        ObservableSystem.DefaultTimeProvider = GameClock.Scaled;
        ObservableSystem.RegisterUnhandledExceptionHandler(static error => Log.Error(error));
        SynchronizationContext.SetSynchronizationContext(MainThread.Context);
        SceneFiles.Start();

        On(Phase.Deliver, MainThread.Deliver);
        On(Phase.Deliver, Mixer.Step);
        On(Phase.Input, Input.Step);
        On(Phase.Start, Lifecycle.Start);
        On(Phase.Update, Lifecycle.Update);
        On(Phase.Streams, GameFrames.Instance.Step);
        On(Phase.Streams, GameClock.Scaled.Step);
        On(Phase.Streams, GameClock.Unscaled.Step);
        On(Phase.Streams, Reminders.Step);
        On(Phase.Routines, Routine.StepAll);
        On(Phase.Tweens, Tween.StepAll);
        On(Phase.Animate, AnimationTrack.TakeBack);
        On(Phase.Animate, Animator.StepAll);
        On(Phase.Direct, Director.StepAll);
        On(Phase.Constrain, Constraint.StepAll);
        On(Phase.Constrain, SpringBones.StepAll);
        On(Phase.LateUpdate, Lifecycle.LateUpdate);
        On(Phase.LateUpdate, BentJoints.StepAll);
        On(Phase.LateUpdate, CapeBones.StepAll);
        On(Phase.LateUpdate, CameraBrain.StepAll);
        On(Phase.LateUpdate, Lifecycle.AfterCameras);
        On(Phase.Layout, Canvas.FitAll);
        On(Phase.Layout, LayoutPass.Run);
        On(Phase.Layout, Shape.StepAll);
        On(Phase.Draw, SceneDrawing.Draw);
        On(Phase.DrawInterface, InterfaceLayer.Draw);
        On(Phase.Present, static () => Display.Current?.Present());
        On(Phase.End, Warmup.End);
        On(Phase.End, Lifecycle.DestroyDoomed);
        On(Phase.End, Scenes.ApplyChanges);
        IsRunning = true;
        IsDrawing = true;
        IsQuitting = false;
        Game++;
    }

    public static void Quit() => IsQuitting = true;

    /// <summary>Runs one frame that lasts this many seconds.</summary>
    public static void Step(float seconds)
    {
        Time.Advance(seconds);
        var draws = IsDrawing || Display.Current is { IsWanted: true };
        for (var phase = 0; phase < steps.Length; phase++)
            if (draws || (Phase)phase is < Phase.Draw or > Phase.Present)
                for (var i = 0; i < steps[phase].Count; i++)
                    Guard.Run(steps[phase][i]);
    }

    /// <summary>
    /// Destroys every object and drops all work that waits, so that another game can start in this process.
    /// </summary>
    public static void Stop()
    {
        Scenes.Reset();
        PendingWork.Reset();
        RemoteAssets.Reset();
        Reminders.Reset();
        Routine.Reset();
        Mixer.Reset();
        Tween.Reset();
        GameFrames.Instance.Reset();
        GameClock.Scaled.Reset();
        GameClock.Unscaled.Reset();
        MainThread.Reset();
        Input.Reset();
        Selection.Reset();
        RenderQuality.Reset();
        Time.Reset();
        foreach (var phase in steps)
            phase.Clear();
        IsRunning = false;
    }
}
