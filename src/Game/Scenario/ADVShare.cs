namespace Nerith.ADV;

/// <summary>Gives access to the parts of the scenario scene from outside.</summary>
public sealed partial class ADVShare : Component
{
    static readonly PerGame<ADVShare?> reference = new(static () => null);

    /// <summary>The scenario scene's parts; null outside a scenario scene.</summary>
    public static ADVShare? Reference => reference.Value.Alive();

    /// <summary>The scenario that is being played.</summary>
    public ScenarioData? ScenarioData { get; set; }

    [Authored] public ADVSceneManager AdvSceneManager { get; } = null!;

    [Authored] public ADVCmds AdvCmds { get; } = null!;

    [Authored] public ADVScenarioCommonUI AdvScenarioCommonUI { get; } = null!;

    [Authored] public EventMacro.EventCameraManager EventCameraManager { get; } = null!;

    protected override void OnCreate() => reference.Value = this;
}
