namespace Nerith.UI;

/// <summary>
/// An animation track. Its rate runs from 0 to 1 after a delay, once or in a loop, forwards or backwards. Each class
/// that derives from it applies the rate to something: opacity, colour, position, angle or size.
/// </summary>
[AuthoredRecord]
public abstract class ScriptAnimData : IDisposable
{
    ScriptAnimBase? owner;
    float wait, elapsedTime;

    /// <summary>Whether a ping-pong loop runs forwards, not back.</summary>
    bool isOutward = true;

    /// <summary>Raised when the run ends. The listeners are removed then.</summary>
    public event Action? OnDispose;

    /// <summary>The name of the set to which the track belongs in a <see cref="ScriptAnimMulti"/>.</summary>
    [Authored] public string Key { get; set; } = "";

    [Authored] public float Delay { get; set; }

    /// <summary>Seconds of one pass. With 0, the track ends in its first frame, also if it loops.</summary>
    [Authored] public float Duration { get; set; } = 1;

    [Authored] public Ease Pattern { get; set; }

    [Authored] public bool Loop { get; set; } = true;

    [Authored] public LoopKind LoopType { get; set; }

    /// <summary>The speed; below 0 it plays backwards.</summary>
    [Authored] public float TimeScale { get; set; } = 1;

    /// <summary>Runs whenever a looping track is back at its start.</summary>
    public Action? SetNextData { get; set; }

    public ScriptAnimObservable Observable { get; } = new();

    /// <summary>The present value of the easing curve. Some curves go below 0 or above 1.</summary>
    public float Rate { get; private set; }

    public bool IsRunning { get; private set; }

    /// <summary>Whether the rate is rising.</summary>
    public bool Increase => isOutward != TimeScale < 0;

    /// <summary>The object that is animated, once the track has been started.</summary>
    protected Scenode? Node => owner?.Node;

    public void SetTimeScale(float timeScale) => TimeScale = timeScale;

    /// <summary>Starts a run. If one is under way, it begins again and no event is raised.</summary>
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

    /// <summary>Jumps to the end of the pass. A looping track goes on from where it was in the next frame.</summary>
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

    /// <summary>Advances the track by the time of a frame.</summary>
    public void UpdateEasing(float seconds)
    {
        if (!IsRunning)
            return;
        if (wait > 0)
        {
            wait -= seconds;
            // What is left of the frame after the delay.
            seconds = -wait;
        }
        if (seconds <= 0)
            return;
        var forward = Increase;
        elapsedTime += seconds * MathF.Abs(TimeScale) * (forward ? 1 : -1);
        if (forward ? elapsedTime >= Duration : elapsedTime <= 0)
            ReachEnd(forward);
        if (IsRunning)
            UpdateRate();
    }

    /// <summary>Reads the target's present state. False if there is nothing to animate.</summary>
    protected abstract bool Initialize();

    /// <summary>Applies a rate from 0 to 1 to the target.</summary>
    protected abstract void Update(float rate);

    /// <summary>Moves start and end on by one pass, for a loop that goes further each time.</summary>
    protected virtual void NextInitialize() => Initialize();

    /// <summary>Puts the target back to where the last run began.</summary>
    protected virtual void Rewind() { }

    void UpdateRate()
    {
        if (Duration > 0)
            Rate = Pattern.At(Math.Clamp(elapsedTime / Duration, 0, 1));
        else
            Rate = Increase ? 1 : 0;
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
            Rate = top ? 1 : 0;
            Update(Rate);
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
        if (turns)
            isOutward = !isOutward;
        if (!top)
            SetNextData?.Invoke();
        else if (!turns)
            Observable.SendTiming(ScriptAnimTiming.Bottom);
    }
}
