using Nerith.Auralis;
using Nerith.Effect;
using Nerith.Timeline;
using static Nerith.Scenario.TimelineMarkers;

namespace Nerith.Scenario;

/// <summary>
/// Plays the timeline on its node as a story: it waits at pauses until the line has been read, follows jumps, shows
/// choices, and ends the scene. Only the state decides whether the timeline runs, and no frame plays beyond the next
/// stop.
/// </summary>
public sealed partial class Presenter : Component, IUpdate, ISceneInitializedHandler
{
    public enum State { None, Play, Pause, Choice, End }

    /// <summary>
    /// Playback stops this many seconds before a stop, so that clips which start there are not visible yet.
    /// </summary>
    const double Shortfall = Tolerance / 10;

    [Authored] readonly Scenode facialController = null!;

    TimelineUtility? effects;
    TimelineMarkers markers = null!;

    /// <summary>Remaining seconds of a pause if lines advance automatically.</summary>
    double durationTextMode;

    [Authored] public ScenarioUI ScenarioUI { get; private set; } = null!;
    [Authored] public ScenarioObjects ScenarioObjects { get; private set; } = null!;
    [Authored] public ModelAgent ModelAgent { get; private set; } = null!;
    [Authored] public Camera MainCamera { get; private set; } = null!;

    /// <summary>Seconds per character of a line; null for the speed of the scripts.</summary>
    [Authored] public float? CaptionSpeed { get; set; }

    public Director Director => field ??= Node.GetOrAdd<Director>();

    public TextEscapementer TextEscapementer => ScenarioUI.TextEscapementer;

    public LineEscapementer LineEscapementer => ScenarioUI.LineEscapementer;

    public LogManager LogManager => ScenarioUI.LogManager;

    public TextMode TextMode { get; private set; } = new();

    public State CurrentState { get; private set; }

    public bool IsInitialized { get; private set; }

    /// <summary>Whether the scene was played to an end, and not skipped.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>Whether the scene waits for the player.</summary>
    public bool IsPause => CurrentState is State.Pause or State.Choice;

    public bool IsPlayablePause => Director.Speed == 0;

    public bool IsScenarioFinished => Director.Time >= Director.Duration;

    bool WaitsForTap => TextMode.IsModeTap && !IsFast;

    static bool IsVoicePlaying => SoundManager.Instance.VoicePlayer.IsPlaying();

    /// <summary>Starts the scene. If that fails, the scene ends at once.</summary>
    public void OnInitialized() => Run(StartUp()).WhenEnded(() =>
    {
        if (!IsInitialized && IsActive)
            GotoNextScene(isSkip: false);
    });

    /// <summary>Finds or creates the facial controller with this name. Tracks with the same name share it.</summary>
    public Scenode InstantiateFacialController(string name)
    {
        var fullName = $"FacialController(Clone){name}";
        if (Node.Children.FirstOrDefault(child => child.Name == fullName) is { } known)
            return known;
        var made = facialController.Instantiate(Node);
        made.Name = fullName;
        made.ActiveSelf = true;
        return made;
    }

    public void Update()
    {
        if (!IsInitialized)
            return;
        if (!IsHeld)
        {
            if (CurrentState == State.Pause)
                WaitForReader();
            if (CurrentState == State.Play)
                Play();
            ShowArrow();
        }
        Director.Speed = IsHeld || CurrentState != State.Play ? 0 : SpeedToNextStop();
    }

    protected override void OnDestroy()
    {
        effects?.Dispose();
        if (IsScenarioPaused && SoundManager.IsExist)
            SoundManager.Instance.Pause(false);
    }

    IEnumerator<Wait> StartUp()
    {
        var timeline = Director.Asset ?? throw new InvalidDataException($"The scene {Node.Scene?.Name} has no timeline.");
        yield return Wait.Until(static () => EffectPathManager.Instance.IsReady);
        effects = new TimelineUtility(Director);
        yield return Wait.Until(() => effects.IsReady && TimelineEventMacro.IsInitialized && !ModelAgent.isLoading);
        Initialize(timeline);
    }

    void Initialize(DirectorAsset timeline)
    {
        markers = new TimelineMarkers(timeline, TimelineEventMacro.PauseTimeList);
        TextEscapementer.SPAN = CaptionSpeed ?? ADV.EventMacroSettings.Instance.CAPTION_SPEED;
        TextEscapementer.CallbackFunc = () => ScenarioUI.ObjBottomCenterVisible(true);
        ScenarioUI.Initialize(this, timeline);
        SetMode(mode, IsFast);
        NameOwnObjects();
        CompleteEffects(timeline);
        ModelAgent.StartCoroutineReplaceBitOnFyrexClips();
        Director.AtEnd = DirectorEnd.Hold;
        Director.Play();
        IsInitialized = true;
        CurrentState = State.Play;
    }

    /// <summary>
    /// Registers the scene's objects as references, so that they are found even when inactive, and before objects with
    /// the same name in other scenes.
    /// </summary>
    void NameOwnObjects()
    {
        foreach (var node in ScenarioObjects.Node.Children.Append(MainCamera.Node).Append(Node))
            if (!Director.References.Exists(reference => reference.Name == node.Name))
                Director.SetReference(node.Name, node);
    }

    /// <summary>Gives clips without an effect the effect in the scene that has the clip's name.</summary>
    void CompleteEffects(DirectorAsset timeline)
    {
        var own = ScenarioObjects.Node.AllBelow<ParticleEffect>(inactive: true).ToList();
        foreach (var clip in timeline.Outputs.SelectMany(static track => track.Clips).OfType<EffectClip>())
        {
            if (own.Find(effect => effect.Node.Name == clip.Name) is not { } namesake
                || clip.Effect.In(Director) is not null)
                continue;
            clip.Effect = new(clip.Name);
            Director.SetReference(clip.Name, namesake.Node);
        }
    }

    void Play()
    {
        if (TextEscapementer.Text == "")
            ScenarioUI.ObjBottomCenterVisible(false);
        switch (markers.Take(Director.Time))
        {
            case Ending:
                IsFinished = true;
                GotoNextScene(isSkip: false);
                break;
            case Pause:
                durationTextMode = AutomaticWait();
                // If lines advance automatically and the line's time is over, the scene does not pause for the rest of
                // its voice.
                if (WaitsForTap || !IsVoicePlaying || durationTextMode > 0)
                    CurrentState = State.Pause;
                break;
            case Goto jump:
                JumpTo(jump.Label);
                break;
            case Choice choice:
                Offer(choice);
                break;
        }
    }

    /// <summary>The speed at which this frame does not play beyond the next stop.</summary>
    double SpeedToNextStop()
    {
        var left = Math.Max(markers.NextTime - Shortfall - Director.Time, 0);
        return Time.Delta > left ? left / Time.Delta : 1;
    }

    void WaitForReader()
    {
        if (WaitsForTap)
            return;
        durationTextMode -= Time.Delta;
        if (durationTextMode <= 0 && (IsFast || !IsVoicePlaying))
            GoOn();
    }

    /// <summary>Ends a pause and closes its line.</summary>
    void GoOn()
    {
        SoundManager.Instance.VoicePlayer.Stop();
        ScenarioUI.ObjBottomCenterVisible(false);
        CurrentState = State.Play;
    }

    /// <summary>Remaining seconds that the current line needs to appear and to be read.</summary>
    double AutomaticWait()
    {
        if (TextEscapementer.Text != "")
            return Remaining(TextEscapementer.Text, TextEscapementer.EscapementerSecond, markers.ListTalk);
        if (LineEscapementer.Text != "")
            return Remaining(LineEscapementer.Text, LineEscapementer.EndTime, markers.ListSubtitle);
        return 0;

        double Remaining(string text, double appearing, IReadOnlyList<double> starts)
        {
            var now = Director.Time;
            var passed = now - starts.LastOrDefault(start => start <= now, now);
            return appearing + TextMode.GetDurationSec(text) - passed;
        }
    }

    void ShowArrow()
    {
        var isAwaited = CurrentState is State.Play or State.Pause
            && (WaitsForTap || TextMode.GetDurationSec(TextEscapementer.Text) > 0);
        ScenarioUI.ShowArrow(isAwaited && TextEscapementer is { Text: not "", IsWorkingWithDelay: false });
    }

    /// <summary>Jumps to a label. An unknown label is ignored.</summary>
    void JumpTo(string label)
    {
        if (markers.DicLabel.TryGetValue(label, out var time))
            Seek(time);
    }

    void Seek(double time)
    {
        Director.Time = time;
        markers.Seek(time);
    }
}
