namespace Nerith.Battle.UI;

/// <summary>
/// The HUD of a battle, with all its views. The battle tells them what to show, and reads the player's choices from their
/// signals.
/// </summary>
public sealed class BattleHud : Component
{
    [Authored] public Canvas Canvas { get; } = null!;
    [Authored] public BattleUIBinding Binding { get; } = null!;

    [Authored] public SkillMenuView SkillMenuView { get; } = null!;
    [Authored] public StatusView StatusView { get; } = null!;
    [Authored] public HeaderMenuView HeaderMenuView { get; } = null!;
    [Authored] public MissionPanelView MissionPanelView { get; } = null!;
    [Authored] public WaveView WaveView { get; } = null!;
    [Authored] public WaveView WaveBossView { get; } = null!;
    [Authored] public TowerStartView WaveTowerView { get; } = null!;
    [Authored] public PvPWaveStartView WavePvPView { get; } = null!;
    [Authored] public WaveView WaveWinView { get; } = null!;
    [Authored] public WaveView WaveLoseView { get; } = null!;
    [Authored] public WaveView WaveLoseTipsView { get; } = null!;

    /// <summary>One more tip for whoever has lost with an AUTO that only attacks.</summary>
    [Authored] public Scenode AutoTip { get; } = null!;

    /// <summary>Tells of a wave without a boss, whose plate has such a line of its own.</summary>
    [Authored] public TrickLine WaveTrick { get; } = null!;

    /// <summary>The whole stage, wherever nothing else of the HUD is touched.</summary>
    [Authored] public ObservableLongPointerDownTrigger Stage { get; } = null!;

    /// <summary>The root of the target marks.</summary>
    [Authored] public Scenode Targets { get; } = null!;

    [Authored] public Scenode BossStatusObj { get; } = null!;

    /// <summary>The plate of an enemy or of the boss. Null for an ally.</summary>
    public StatusBarPlate? PlateOf(ICharacterStatus unit) =>
        Binding.EnemyStatusBarPlates.Append(Binding.RaidStatusBarPlate).FirstOrDefault(plate => plate.Unit == unit);
}
