using Nerith.Auralis;
using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>A window that shows one line at a time: a tap completes the line, and the next tap or its time closes it.</summary>
public abstract class EventLinePresenter : Component, iEventUIBase, IUpdate
{
    Subject<Unit>? closed;
    iSound? sound;
    float durationSecond;

    /// <summary>Whether a line waits for its reader.</summary>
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

    public void Pause(bool isPaused) => Window.TextEscapementer.Pause = IsPaused = isPaused;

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

    /// <summary>Shows a line and writes it into the backlog. One that is given no time is only written.</summary>
    protected Observable<Unit> Open(LogManager.LogData line, iSound? voice)
    {
        Finish();
        Host.CommonUI.LogManager.Add(line);
        durationSecond = Host.TextMode.GetDurationSec(line.text);
        if (durationSecond == 0 && !Host.TextMode.IsModeTap)
            return Observable.Return(Unit.Default);
        sound = voice;
        IsOpen = true;
        Window.Arrow(false);
        Window.SetMessage(line.text, EventMacroSettings.Instance.CAPTION_SPEED);
        Window.Panel.Show(true);
        return (closed = new Subject<Unit>()).Take(1);
    }

    /// <summary>The way from a line's closing to <see cref="Finish"/>.</summary>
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

/// <summary>A text that appears character by character, and the sign that it is complete.</summary>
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
