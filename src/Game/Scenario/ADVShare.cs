namespace Nerith.ADV;

/// <summary>Links the parts of a scenario scene, for those who stand outside it.</summary>
public sealed partial class ADVShare : Component
{
    static readonly PerGame<ADVShare?> reference = new(static () => null);

    /// <summary>None outside a scenario scene.</summary>
    public static ADVShare? Reference => reference.Value.Alive();

    /// <summary>What is being played.</summary>
    public ScenarioData? ScenarioData { get; set; }

    [Authored] public ADVSceneManager AdvSceneManager { get; } = null!;

    [Authored] public ADVCmds AdvCmds { get; } = null!;

    [Authored] public ADVScenarioCommonUI AdvScenarioCommonUI { get; } = null!;

    [Authored] public EventMacro.EventCameraManager EventCameraManager { get; } = null!;

    protected override void OnCreate() => reference.Value = this;
}
