namespace Nerith.Battle;

/// <summary>The life of an effect: it initializes for a frame, is delayed, plays, and destroys itself.</summary>
public abstract class VFXObjectBase : Component, IVFXObject, IPrefabInstance
{
    readonly List<IVFXFunction> functions = [];
    VFXPlayState state = VFXPlayState.Paused;
    Routine? playRoutine;
    int playID;
    IVFXPlayground? playground;
    IVFXPlayHandle? playHandle;

    /// <summary>The last holder has let go.</summary>
    internal bool IsReleased { get; set; }

    public IVFXPlayHandle Play(IVFXContext context, IVFXPlayground playground)
    {
        if (state != VFXPlayState.Paused)
            Interrupt();
        this.playground = playground;
        IsReleased = false;
        playHandle = new VFXPlayHandle(this, ++playID);
        playRoutine = Run(Live(context));
        return playHandle;
    }

    public bool IsInitializing(int playID) => state == VFXPlayState.Initializing && playID == this.playID;

    public bool IsPlaying(int playID) => state == VFXPlayState.Playing && playID == this.playID;

    public void Stop(int playID)
    {
        if (IsPlaying(playID))
            Interrupt();
    }

    public abstract void SetVisibility(bool isVisible);

    public T AddFunction<T>(T function) where T : IVFXFunction
    {
        functions.Add(function);
        return function;
    }

    /// <summary>Runs inside <see cref="Play"/>: what must be seen in the very frame of a blow is shown here.</summary>
    protected virtual void OnInit(IVFXContext context) { }

    /// <summary>True puts the play off for another frame.</summary>
    protected virtual bool OnDelay() => false;

    protected virtual void OnPlay(IVFXContext context) { }

    /// <summary>False ends the play.</summary>
    protected virtual bool OnTick(IVFXContext context) => true;

    protected virtual void OnStop() { }

    /// <summary>Whether anything is still to be seen of a play that is over; the object stays that long.</summary>
    protected virtual bool IsFading => false;

    protected override void OnDestroy() => End();

    IEnumerator<Wait> Live(IVFXContext context)
    {
        state = VFXPlayState.Initializing;
        OnInit(context);
        do
            yield return Wait.Frame;
        while (IsDelayed() && !IsReleased);

        state = VFXPlayState.Playing;
        OnPlay(context);
        foreach (var function in functions)
            (function as IVFXFunctionOnPlay)?.OnPlay(context);
        while (Tick(context) && !IsReleased)
            yield return Wait.Frame;

        End();
        while (IsFading)
            yield return Wait.Frame;
        Node.Destroy();
    }

    bool IsDelayed() =>
        OnDelay() && functions.TrueForAll(static function => (function as IVFXFunctionOnDelay)?.OnDelay() ?? true);

    bool Tick(IVFXContext context)
    {
        if (!OnTick(context))
            return false;
        foreach (var function in functions)
            if (function is IVFXFunctionOnTick ticking && !ticking.OnTick(context))
                return false;
        return true;
    }

    void Interrupt()
    {
        playRoutine?.Stop();
        End();
    }

    void End()
    {
        if (state == VFXPlayState.Paused)
            return;
        state = VFXPlayState.Paused;
        OnStop();
        foreach (var function in functions)
            (function as IVFXFunctionOnEnd)?.OnEnd();
        playground?.OnVFXPlayEnd(playHandle!);
        playground = null;
    }
}

/// <summary>Something that appears on a character for a while: particles, a number, a skill's name.</summary>
public interface IVFXObject
{
    IVFXPlayHandle Play(IVFXContext context, IVFXPlayground playground);
    bool IsInitializing(int playID);
    bool IsPlaying(int playID);

    /// <summary>Ends a play early. The object stays and can be played again.</summary>
    void Stop(int playID);

    void SetVisibility(bool isVisible);
}

/// <summary>An effect of which one play can serve several holders.</summary>
public interface IVFXObjectSharable : IVFXObject;

public enum VFXPlayState { Paused = 1, Playing = 2, Initializing = 3 }
