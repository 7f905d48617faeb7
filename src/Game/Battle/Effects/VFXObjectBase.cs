namespace Nerith.Battle;

/// <summary>
/// An effect on a character. A play initializes for one frame, may be delayed, runs, and then destroys the effect's node.
/// </summary>
public abstract class VFXObjectBase : Component, IVFXObject, IPrefabInstance
{
    readonly List<IVFXFunction> functions = [];
    VFXPlayState state = VFXPlayState.Paused;
    Routine? playRoutine;
    int playID;
    IVFXPlayground? playground;
    IVFXPlayHandle? playHandle;

    /// <summary>Whether the last holder has released the effect, which then ends.</summary>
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

    /// <summary>Called within <see cref="Play"/>. Here an effect shows what must appear in the same frame as a blow.</summary>
    protected virtual void OnInit(IVFXContext context) { }

    /// <summary>Return true to delay the play by another frame.</summary>
    protected virtual bool OnDelay() => false;

    protected virtual void OnPlay(IVFXContext context) { }

    /// <summary>Called in every frame. Return false to end the play.</summary>
    protected virtual bool OnTick(IVFXContext context) => true;

    protected virtual void OnStop() { }

    /// <summary>Whether something of an ended play is still visible. The object is destroyed after that.</summary>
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

/// <summary>An effect that appears on a character for a while, such as particles or a number.</summary>
public interface IVFXObject
{
    IVFXPlayHandle Play(IVFXContext context, IVFXPlayground playground);
    bool IsInitializing(int playID);
    bool IsPlaying(int playID);

    /// <summary>Ends a play early. The object stays and can be played again.</summary>
    void Stop(int playID);

    void SetVisibility(bool isVisible);
}

/// <summary>An effect whose one play can be shared by several holders.</summary>
public interface IVFXObjectSharable : IVFXObject;

/// <summary>What an effect is doing.</summary>
public enum VFXPlayState { Paused = 1, Playing = 2, Initializing = 3 }
