using Nerith.ADV;
using Nerith.Ebbet;

namespace Nerith.EventMacro;

/// <summary>
/// Sets the speed of the game from a script's own factor and that of the fast mode. What somebody else does to the
/// speed meanwhile is kept as a third factor.
/// </summary>
public sealed class ScenarioTimeScale : Component
{
    public const float MinimalValue = 1e-7f;

    readonly EasingSlot commandEasings = new();
    float timeScale = 1, adjustmentTimeScale = 1;

    /// <summary>Seconds have passed.</summary>
    public event Action<float>? OnUpdate;

    public ADVCmds? Commands { get; set; }

    public float CommandTimeScale
    {
        get => Commands?.FlashVariable.CommandTimeScale ?? 1;
        set => Commands?.FlashVariable.CommandTimeScale = value;
    }

    public void Init(ADVCmds cmds)
    {
        Commands = cmds;
        OnUpdate += ToDetectDebugTimeScale;
    }

    public void Fin()
    {
        Reset();
        OnUpdate = null;
    }

    /// <summary>All factors are 1 again, and so is the game's speed.</summary>
    public void Reset()
    {
        commandEasings.Finish();
        Commands?.FlashVariable.SystemTimeScale = 1;
        Time.Scale = CommandTimeScale = timeScale = adjustmentTimeScale = 1;
    }

    /// <summary>Eases to one factor, then jumps to the last. A change that is under way is brought to its end first.</summary>
    public Observable<Unit> ChangeCommandTimeScale(float to, float duration, EasingPattern pattern, float end)
    {
        commandEasings.Finish();
        var from = CommandTimeScale;
        var ended = new ReplaySubject<Unit>();
        commandEasings.Start(pattern, MathF.Max(duration, 0), Step, Finish);
        return ended;

        void Step(float rate) => CommandTimeScale = float.Lerp(from, to, Math.Clamp(rate, 0, 1));

        void Finish()
        {
            CommandTimeScale = end;
            ended.OnNext(Unit.Default);
            ended.OnCompleted();
        }
    }

    public void UpdateDelta(float deltaTime)
    {
        if (Commands is null)
            return;
        OnUpdate?.Invoke(deltaTime);
        var system = Commands.FlashVariable.SystemTimeScale;
        // Not by the time that it changes itself: towards 0 it would never end, and from 0 never begin.
        commandEasings.Update(Time.UnscaledDelta * system);
        timeScale = CommandTimeScale * system;
        Time.Scale = timeScale * adjustmentTimeScale;
    }

    /// <summary>While the script holds time, nobody's factor can be told from the speed, and the last one stays.</summary>
    public void ToDetectDebugTimeScale(float deltaTime)
    {
        if (Time.Scale != timeScale * adjustmentTimeScale && MathF.Abs(timeScale) > MinimalValue)
            adjustmentTimeScale = Time.Scale / timeScale;
    }
}
