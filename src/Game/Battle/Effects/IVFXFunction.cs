namespace Nerith.Battle;

/// <summary>
/// An additional function of an effect, such as following a target. Its interfaces decide in which steps it is called.
/// </summary>
public interface IVFXFunction;

/// <summary>A function that decides how long an effect waits before it begins.</summary>
public interface IVFXFunctionOnDelay : IVFXFunction
{
    /// <summary>
    /// Called in every frame of the delay before the effect. The effect begins when this returns false.
    /// </summary>
    bool OnDelay();
}

/// <summary>A function that acts once, as its effect begins.</summary>
public interface IVFXFunctionOnPlay : IVFXFunction
{
    void OnPlay(IVFXContext context);
}

/// <summary>A function that acts in every frame of its effect.</summary>
public interface IVFXFunctionOnTick : IVFXFunction
{
    /// <summary>Called in every frame of the effect. The effect ends when this returns false.</summary>
    bool OnTick(IVFXContext context);
}

/// <summary>A function that acts once, after its effect.</summary>
public interface IVFXFunctionOnEnd : IVFXFunction
{
    void OnEnd();
}

/// <summary>Ends an effect after a time.</summary>
[AuthoredRecord]
public sealed class TimeBasedDuration : IVFXFunctionOnPlay, IVFXFunctionOnTick
{
    float time;

    /// <summary>Seconds of game time; without them the effect plays until it is released.</summary>
    [Authored] public float Duration { get; set; } = float.PositiveInfinity;

    public void OnPlay(IVFXContext context) => time = 0;

    public bool OnTick(IVFXContext context)
    {
        time += Time.Delta;
        return time < Duration;
    }
}
