namespace Nerith.UI;

/// <summary>
/// A track: a rate that runs from 0 to 1 after a delay, once or in a loop, forwards or backwards, and tells when it turns.
/// Each kind of track makes something visible of the rate.
/// </summary>
[AuthoredRecord]
public abstract class ScriptAnimData : IDisposable
{
    ScriptAnimBase? owner;
    float wait, elapsedTime;

    /// <summary>Off while a ping-pong loop is on its way back.</summary>
    bool isOutward = true;

    /// <summary>Raised once when the run ends; each run has its own listeners.</summary>
    public event Action? OnDispose;

    /// <summary>The set that it belongs to in a <see cref="ScriptAnimMulti"/>.</summary>
    [Authored] public string Key { get; set; } = "";

    [Authored] public float Delay { get; set; }

    /// <summary>Seconds of one pass. A track without any ends at its first step, looping or not.</summary>
    [Authored] public float Duration { get; set; } = 1;

    [Authored] public Ease Pattern { get; set; }

    [Authored] public bool Loop { get; set; } = true;

    [Authored] public LoopKind LoopType { get; set; }

    /// <summary>The speed; below 0 it plays backwards.</summary>
    [Authored] public float TimeScale { get; set; } = 1;

    /// <summary>Runs whenever a looping track is back at its start.</summary>
    public Action? SetNextData { get; set; }

    public ScriptAnimObservable Observable { get; } = new();

    /// <summary>The curve's value; some curves leave 0 to 1 on the way.</summary>
    public float Rate { get; private set; }

    public bool IsRunning { get; private set; }

    /// <summary>Whether it is on its way towards rate 1.</summary>
    public bool Increase => isOutward != TimeScale < 0;

    /// <summary>The object that is animated, once the track has been started.</summary>
    protected Scenode? Node => owner?.Node;

    public void SetTimeScale(float timeScale) => TimeScale = timeScale;

    /// <summary>Starts a run; one that is under way begins again without telling.</summary>
    public void Create(ScriptAnimBase anim)
    {
        owner = anim;
        wait = Delay;
        elapsedTime = TimeScale < 0 && !Loop ? Duration : 0;
        Rate = 0;
        isOutward = true;
        if (!Initialize() || IsRunning)
            return;
        IsRunning = true;
        ScriptAnimRoot.AddUpdate(anim, UpdateEasing);
        Observable.SendTiming(ScriptAnimTiming.Start);
        UpdateRate();
    }

    /// <summary>Plays a track that does not loop from its start again.</summary>
    public void Restart()
    {
        if (Loop || owner is null)
            return;
        Rewind();
        Create(owner);
    }

    /// <summary>Jumps to the end that it is heading for; a looping track shows it for a moment and goes on.</summary>
    public void Complete()
    {
        if (IsRunning)
        {
            Update(Increase ? 1 : 0);
            Observable.SendTiming(Increase ? ScriptAnimTiming.Top : ScriptAnimTiming.Bottom);
        }
        if (!Loop)
            Dispose();
    }

    /// <summary>Ends the run where it stands.</summary>
    public void Dispose()
    {
        // Taken first: a listener may start the next run, whose listeners must stay.
        var listeners = OnDispose;
        OnDispose = null;
        if (!IsRunning)
            return;
        IsRunning = false;
        ScriptAnimRoot.RemoveUpdate(owner!, UpdateEasing);
        listeners?.Invoke();
        Observable.SendTiming(ScriptAnimTiming.Complete);
    }

    /// <summary>Takes the track further by a frame's time.</summary>
    public void UpdateEasing(float seconds)
    {
        if (!IsRunning)
            return;
        if (wait > 0)
            seconds = -(wait -= seconds);
        if (seconds <= 0)
            return;
        var forward = Increase;
        elapsedTime += seconds * MathF.Abs(TimeScale) * (forward ? 1 : -1);
        if (forward ? elapsedTime >= Duration : elapsedTime <= 0)
            ReachEnd(forward);
        if (IsRunning)
            UpdateRate();
    }

    /// <summary>Reads where the target stands; false when there is nothing to animate.</summary>
    protected abstract bool Initialize();

    /// <summary>Shows a rate from 0 to 1.</summary>
    protected abstract void Update(float rate);

    /// <summary>Moves start and end on by one pass, for a loop that goes further each time.</summary>
    protected virtual void NextInitialize() => Initialize();

    /// <summary>Puts the target where the last run began, so that the next one reads that.</summary>
    protected virtual void Rewind() { }

    void UpdateRate()
    {
        Rate = Duration > 0 ? Pattern.At(Math.Clamp(elapsedTime / Duration, 0, 1)) : Increase ? 1 : 0;
        Update(Math.Clamp(Rate, 0, 1));
    }

    void ReachEnd(bool top)
    {
        var beyond = top ? elapsedTime - Duration : -elapsedTime;
        Observable.SendTiming(top ? ScriptAnimTiming.Top : ScriptAnimTiming.Bottom);
        if (!IsRunning)
            return;
        if (!Loop || Duration <= 0)
        {
            Update(Rate = top ? 1 : 0);
            Dispose();
            return;
        }
        if (top && LoopType == LoopKind.Incremental)
            for (var passes = (int)(beyond / Duration); passes >= 0; passes--)
            {
                Update(1);
                NextInitialize();
            }
        var turns = LoopType == LoopKind.PingPong;
        beyond %= Duration;
        elapsedTime = top == turns ? Duration - beyond : beyond;
        isOutward ^= turns;
        if (!top)
            SetNextData?.Invoke();
        else if (!turns)
            Observable.SendTiming(ScriptAnimTiming.Bottom);
    }
}
