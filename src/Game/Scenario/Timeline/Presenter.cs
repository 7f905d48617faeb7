using Nerith.Auralis;
using Nerith.Effect;
using Nerith.Timeline;
using static Nerith.Scenario.TimelineMarkers;

namespace Nerith.Scenario;

/// <summary>
/// Plays the timeline beside it as a story: it holds at pauses until the line has been read, follows jumps, offers choices,
/// and ends. Whether the timeline runs follows from its state alone, and no frame carries it beyond the next stop.
/// </summary>
public sealed partial class Presenter : Component, IUpdate, ISceneInitializedHandler
{
    public enum State { None, Play, Pause, Choice, End }

    /// <summary>Playback ends this many seconds short of a stop, so that nothing which begins there is seen yet.</summary>
    const double Shortfall = Tolerance / 10;

    [Authored] readonly Scenode facialController = null!;

    TimelineUtility? effects;
    TimelineMarkers markers = null!;

    /// <summary>Seconds that a pause still lasts where lines go on by themselves.</summary>
    double durationTextMode;

    [Authored] public ScenarioUI ScenarioUI { get; private set; } = null!;
    [Authored] public ScenarioObjects ScenarioObjects { get; private set; } = null!;
    [Authored] public ModelAgent ModelAgent { get; private set; } = null!;
    [Authored] public Camera MainCamera { get; private set; } = null!;

    /// <summary>Seconds for each character of a line, where that is not to be as in the rest of the story.</summary>
    [Authored] public float? CaptionSpeed { get; set; }

    public Director Director => field ??= Node.GetOrAdd<Director>();

    public TextEscapementer TextEscapementer => ScenarioUI.TextEscapementer;

    public LineEscapementer LineEscapementer => ScenarioUI.LineEscapementer;

    public LogManager LogManager => ScenarioUI.LogManager;

    public TextMode TextMode { get; private set; } = new();

    public State CurrentState { get; private set; }

    public bool IsInitialized { get; private set; }

    /// <summary>Whether it has been played to an end, and not skipped.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>Whether it waits for its reader.</summary>
    public bool IsPause => CurrentState is State.Pause or State.Choice;

    public bool IsPlayablePause => Director.Speed == 0;

    public bool IsScenarioFinished => Director.Time >= Director.Duration;

    bool WaitsForTap => TextMode.IsModeTap && !IsFast;

    static bool IsVoicePlaying => SoundManager.Instance.VoicePlayer.IsPlaying();

    /// <summary>A scene that fails to begin ends at once.</summary>
    public void OnInitialized() => Run(StartUp()).WhenEnded(() =>
    {
        if (!IsInitialized && IsActive)
            GotoNextScene(isSkip: false);
    });

    /// <summary>The node with the controller of a face; tracks that name the same one share it.</summary>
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
        var way = Math.Max(markers.NextTime - Shortfall - Director.Time, 0);
        Director.Speed = IsHeld || CurrentState != State.Play ? 0 : Time.Delta > way ? way / Time.Delta : 1;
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

    /// <summary>So they are found while they are inactive too, and never mistaken for a namesake in another scene.</summary>
    void NameOwnObjects()
    {
        foreach (var node in ScenarioObjects.Node.Children.Append(MainCamera.Node).Append(Node))
            if (!Director.References.Exists(reference => reference.Name == node.Name))
                Director.SetReference(node.Name, node);
    }

    /// <summary>A clip whose effect is not known takes the one among the scene's objects that is named like the clip.</summary>
    void CompleteEffects(DirectorAsset timeline)
    {
        var own = ScenarioObjects.Node.AllBelow<ParticleEffect>(inactive: true).ToList();
        foreach (var clip in timeline.Outputs.SelectMany(static track => track.Clips).OfType<EffectClip>())
        {
            if (own.Find(effect => effect.Node.Name == clip.Name) is not { } namesake || clip.Effect.In(Director) is not null)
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
                // Where lines go on by themselves, the scene does not hold for the last words of one that has been read.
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

    void WaitForReader()
    {
        if (WaitsForTap)
            return;
        durationTextMode -= Time.Delta;
        if (durationTextMode <= 0 && (IsFast || !IsVoicePlaying))
            GoOn();
    }

    /// <summary>Ends a pause, and with it the line that has waited there.</summary>
    void GoOn()
    {
        SoundManager.Instance.VoicePlayer.Stop();
        ScenarioUI.ObjBottomCenterVisible(false);
        CurrentState = State.Play;
    }

    /// <summary>What is left of the time that the present line needs to appear and to be read.</summary>
    double AutomaticWait()
    {
        var (text, appearing, starts) = TextEscapementer.Text != ""
            ? (TextEscapementer.Text, TextEscapementer.EscapementerSecond, markers.ListTalk)
            : (LineEscapementer.Text, LineEscapementer.EndTime, markers.ListSubtitle);
        var now = Director.Time;
        return text == "" ? 0 : appearing + TextMode.GetDurationSec(text) - (now - starts.LastOrDefault(start => start <= now, now));
    }

    void ShowArrow()
    {
        var isAwaited = CurrentState is State.Play or State.Pause
            && (WaitsForTap || TextMode.GetDurationSec(TextEscapementer.Text) > 0);
        ScenarioUI.ShowArrow(isAwaited && TextEscapementer is { Text: not "", IsWorkingWithDelay: false });
    }

    /// <summary>A label that the timeline lacks leads nowhere.</summary>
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
