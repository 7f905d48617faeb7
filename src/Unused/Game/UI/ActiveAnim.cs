namespace Nerith.UI;

/// <summary>
/// Shows and hides objects at fixed times after its object was first activated. Deactivating the object does not stop
/// that.
/// </summary>
public sealed class ActiveAnim : Component
{
    [AuthoredRecord]
    public sealed class TargetObjects
    {
        [Authored] public Scenode Target { get; set; } = null!;

        /// <summary>The times and states. If several fall into one frame, the last one counts.</summary>
        [Authored] public List<Setting> Settings { get; } = [];
    }

    [AuthoredRecord]
    public sealed class Setting
    {
        [Authored] public float Second { get; set; }

        [Authored] public bool Active { get; set; } = true;
    }

    [Authored] readonly List<TargetObjects> targetObjects = [];

    IDisposable? disposable;
    float timer;
    float? finishTime;

    /// <summary>The time of the last setting; 0 if there is none.</summary>
    public float FinishTime =>
        finishTime ??= targetObjects.SelectMany(target => target.Settings).Max(setting => (float?)setting.Second) ?? 0;

    protected override void OnEnable() => disposable ??= GameFrames.Every.Subscribe(_ => OnUpdate());

    protected override void OnDestroy() => disposable?.Dispose();

    static bool IsBetween(float value, float min, float max) => min <= value && value <= max;

    void OnUpdate()
    {
        var previous = timer;
        timer += Time.Delta;
        foreach (var target in targetObjects)
            foreach (var setting in target.Settings)
                if (IsBetween(setting.Second, previous, timer))
                    target.Target.ActiveSelf = setting.Active;
        if (FinishTime <= timer)
            disposable?.Dispose();
    }
}
