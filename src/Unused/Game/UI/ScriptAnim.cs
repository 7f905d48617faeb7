namespace Nerith.UI;

/// <summary>
/// Plays one track from its creation on. Disabling it holds the track; enabling it lets a loop go on and plays any
/// other anew. In a template: <c>with="ScriptAnimAlpha"</c> and <c>&lt;data duration=".3" loop="false"/&gt;</c>.
/// </summary>
public abstract class ScriptAnim<TData> : ScriptAnimBase where TData : ScriptAnimData, new()
{
    [Authored] public TData Data { get; } = new();

    public Observable<ScriptAnimTiming> Timing => Data.Observable;

    /// <summary>The action runs whenever a looping track is back at its start.</summary>
    public void SetNextData(Action? action) => Data.SetNextData = action;

    public void Restart() => Data.Restart();

    public void Complete() => Data.Complete();

    protected override void OnCreate() => Data.Create(this);

    protected override void OnEnable() => Data.Restart();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Data.Dispose();
    }
}

public sealed class ScriptAnimAlpha : ScriptAnim<ScriptAnimAlphaData>
{
    public float Alpha => Data.Group?.Alpha ?? 1;
}

public sealed class ScriptAnimColor : ScriptAnim<ScriptAnimColorData>;

public sealed class ScriptAnimPosition : ScriptAnim<ScriptAnimPositionData>;

public sealed class ScriptAnimRotate : ScriptAnim<ScriptAnimRotateData>;

public sealed class ScriptAnimScale : ScriptAnim<ScriptAnimScaleData>;
