using Nerith.ADV;
using Nerith.Ebbet;

namespace Nerith.EventMacro;

/// <summary>
/// Controls the speed of the game, which is the product of the script's factor and the fast button's. If anything else
/// changes the speed meanwhile, that is kept as a third factor.
/// </summary>
public sealed class ScenarioTimeScale : Component
{
    public const float MinimalValue = 1e-7f;

    readonly EasingSlot commandEasings = new();
    float timeScale = 1, adjustmentTimeScale = 1;

    /// <summary>Raised in every frame with the passed seconds.</summary>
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

    /// <summary>Resets all factors and the speed of the game to 1.</summary>
    public void Reset()
    {
        commandEasings.Finish();
        Commands?.FlashVariable.SystemTimeScale = 1;
        timeScale = 1;
        adjustmentTimeScale = 1;
        CommandTimeScale = 1;
        Time.Scale = 1;
    }

    /// <summary>
    /// Animates the script's factor to a value, then sets it to <paramref name="end"/>. A running change is completed
    /// first.
    /// </summary>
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
        // Independent of the script's factor: otherwise a change towards 0 would never end, and one from 0 never start.
        commandEasings.Update(Time.UnscaledDelta * system);
        timeScale = CommandTimeScale * system;
        Time.Scale = timeScale * adjustmentTimeScale;
    }

    /// <summary>
    /// Detects a change of speed from elsewhere and keeps it as a factor. While the script's factor is 0, it cannot be
    /// detected.
    /// </summary>
    public void ToDetectDebugTimeScale(float deltaTime)
    {
        if (Time.Scale != timeScale * adjustmentTimeScale && MathF.Abs(timeScale) > MinimalValue)
            adjustmentTimeScale = Time.Scale / timeScale;
    }
}
