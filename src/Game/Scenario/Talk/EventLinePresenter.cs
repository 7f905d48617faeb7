using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>
/// A window that shows one line at a time. A tap completes the line; the next tap, or in auto mode the end of its time,
/// closes it.
/// </summary>
public abstract class EventLinePresenter : Component, iEventUIBase, IUpdate
{
    Subject<Unit>? closed;
    iSound? sound;
    float durationSecond;

    /// <summary>Whether a line is shown.</summary>
    public bool IsOpen { get; private set; }

    protected static ADVCmds Host => ADVCmds.Reference!;

    protected abstract EventLineView Window { get; }

    protected bool IsPaused { get; private set; }

    public void ClickFullScreen()
    {
        if (!IsOpen || IsPaused || !Host.TakesTaps)
            return;
        Host.CommonUI.ClickFullScreenSE();
        if (Window.IsEscapement)
            Window.DoneEscapement();
        else
            Close();
    }

    public void Close()
    {
        IsOpen = false;
        Window.DoneEscapement();
        Window.Arrow(false);
        Leave();
    }

    public void Pause(bool isPaused)
    {
        IsPaused = isPaused;
        Window.TextEscapementer.Pause = isPaused;
    }

    public void End()
    {
        closed = null;
        IsOpen = false;
        Window.Panel.HideAtOnce();
    }

    public virtual void Update()
    {
        if (!IsOpen || IsPaused)
            return;
        Window.Arrow(Host.TakesTaps && !Window.IsEscapement);
        durationSecond -= Time.Delta;
        if (Host.IsAuto && durationSecond <= 0 && (Host.IsFastMode || sound?.IsStopping() != false))
            Close();
    }

    protected override void OnCreate()
    {
        var screen = Node.Above<ADVScenarioCommonUI>()!;
        screen.Register(this);
        screen.OnClickFullScreen += ClickFullScreen;
    }

    /// <summary>
    /// Adds a line to the backlog and shows it, and emits when it has closed. A line with a fixed time of 0 is not shown.
    /// </summary>
    protected Observable<Unit> Open(LogManager.LogData line, iSound? voice)
    {
        Finish();
        Host.CommonUI.LogManager.Add(line);
        durationSecond = Host.TextMode.GetDurationSec(line.text);
        if (durationSecond == 0 && !Host.TextMode.IsModeTap)
            return Observable.Return(Unit.Default);
        durationSecond = MathF.Max(durationSecond, Host.ScenarioExecutor.SecondsOfCues);
        sound = voice;
        IsOpen = true;
        Window.Arrow(false);
        Window.SetMessage(line.text, EventMacroSettings.Instance.CAPTION_SPEED);
        Window.Panel.Show(true);
        closed = new Subject<Unit>();
        return closed.Take(1);
    }

    /// <summary>Called when a line closes. Overrides can add a transition before <see cref="Finish"/>.</summary>
    protected virtual void Leave() => Finish();

    protected void Finish()
    {
        var reader = closed;
        closed = null;
        IsOpen = false;
        Window.Panel.Show(false);
        reader?.OnNext(Unit.Default);
    }
}

/// <summary>Shows a text character by character, and a sign when it is complete.</summary>
public abstract class EventLineView : Component
{
    [Authored] readonly TextEscapementer message = null!;
    [Authored] readonly Scenode arrow = null!;

    public SoftPanel Panel => Node.Get<SoftPanel>()!;

    public TextEscapementer TextEscapementer => message;

    public bool IsEscapement => message.IsWorking;

    public void SetMessage(string text, float secondsPerCharacter)
    {
        SetSpeed(secondsPerCharacter);
        message.Text = text;
    }

    public void SetSpeed(float secondsPerCharacter) => message.SPAN = secondsPerCharacter;

    public void DoneEscapement() => message.MakeDone();

    public void Arrow(bool isShown) => arrow.ActiveSelf = isShown;
}
