namespace Nerith.Battle.UI;

/// <summary>
/// Gives the views that are made for each wave access to the plates of the scene and to the units that they show.
/// </summary>
public sealed class BattleUIBinding : Component,
    IPassiveAnimationViewBinding, IEnemyStatusBarViewBinding, IRaidStatusBarViewBinding, ISelectorPlateViewBinding
{
    public float DisplayRatio => Canvas.PixelsPerUnit;

    [Authored] public StatusChangeView StatusChangeView { get; } = null!;

    /// <summary>Takes a unit as the target of the chosen command; false if it isn't for that one, or none is chosen.</summary>
    public Func<ICharacterStatus, bool> Takes { get; set; } = static _ => false;

    [Authored] public PassiveAnimation[] PassiveAnims { get; } = [];

    public IReadOnlyList<ICharacterLocator> EnemyLocator { get; set; } = [];
    [Authored] public StatusBarPlate[] EnemyStatusBarPlates { get; } = [];
    [Authored] public Vector3 EnemyStatusBarPlateOffset { get; }

    public ICharacterLocator? RaidLocator { get; set; }
    [Authored] public RaidStatusBarPlate RaidStatusBarPlate { get; } = null!;

    public IReadOnlyList<ICharacterLocator> Locator { get; set; } = [];
    [Authored] public SelectorPlate[] SelectorPlates { get; } = [];
    [Authored] public Vector3 SelectorsOffset { get; }
}

/// <summary>
/// The HUD as skills and rules reach it. Each view has its own part of it, so that it sees no more than it needs.
/// </summary>
public interface IBattleUIBinding
{
    /// <summary>The number of pixels for one unit of the canvas.</summary>
    float DisplayRatio { get; }

    StatusChangeView StatusChangeView { get; }

    /// <summary>Takes a unit as the target of the chosen command; false if it isn't for that one, or none is chosen.</summary>
    Func<ICharacterStatus, bool> Takes { get; }
}

/// <summary>The part of the HUD that announces passive skills.</summary>
public interface IPassiveAnimationViewBinding : IBattleUIBinding
{
    /// <summary>The announcements of passive skills, one for each slot of the party.</summary>
    PassiveAnimation[] PassiveAnims { get; }
}

/// <summary>The part of the HUD that shows the enemies' gauges.</summary>
public interface IEnemyStatusBarViewBinding : IBattleUIBinding
{
    /// <summary>The enemies whose plates are shown.</summary>
    IReadOnlyList<ICharacterLocator> EnemyLocator { get; }

    /// <summary>One for each slot.</summary>
    StatusBarPlate[] EnemyStatusBarPlates { get; }

    Vector3 EnemyStatusBarPlateOffset { get; }
}

/// <summary>The part of the HUD that shows the gauge of a raid's boss.</summary>
public interface IRaidStatusBarViewBinding : IBattleUIBinding
{
    ICharacterLocator? RaidLocator { get; }
    RaidStatusBarPlate RaidStatusBarPlate { get; }
}

/// <summary>The part of the HUD in which a target is chosen.</summary>
public interface ISelectorPlateViewBinding : IBattleUIBinding
{
    /// <summary>The units that can be chosen as the target now.</summary>
    IReadOnlyList<ICharacterLocator> Locator { get; }

    /// <summary>One for each slot.</summary>
    SelectorPlate[] SelectorPlates { get; }

    Vector3 SelectorsOffset { get; }
}
