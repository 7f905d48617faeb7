namespace Nerith.Battle;

/// <summary>What all who take part in a battle share: its kind, the player's settings, and the objects of its scene.</summary>
public sealed partial class BattleContext : IBattleContext, IAssetContext, ICameraContext, IDisposable
{
    public MasterTables Master => MasterData.Tables;

    /// <summary>There once the server has started the battle.</summary>
    public BattleData BattleData { get; set; } = null!;

    /// <summary>There from the first wave on.</summary>
    public IBattleStatus Status { get; set; } = null!;

    public AutoType AutoType { get; set; }
    public bool IsAuto => AutoType != AutoType.Off;
    public bool IsTurnOver { get; set; }

    public BattleType BattleType { get; set; }
    public int BattleId { get; set; }
    public int DeckId { get; set; }

    /// <summary>For each slot of the deck, whether its heroine stays at home.</summary>
    public bool[] IsCharaNone { get; set; } = [];

    /// <summary>1 for a battle that the server still holds from an earlier start.</summary>
    public int RetryFlag { get; set; }

    public int RaidBattleLevel { get; set; }
    public string DiscovererFollowCode { get; set; } = "";

    /// <summary>Picking a skill twice aims it at the first target.</summary>
    public bool IsDouble { get; set; }

    public bool IsShowAttCircle { get; set; }

    /// <summary>Gives the battle up.</summary>
    public Action? Retire { get; set; }

    public BattleCamera BattleCamera { get; set; } = null!;
    public Camera Camera => BattleCamera.Camera;
    public Canvas Canvas { get; set; } = null!;
    public TeamLocator FriendTeamLocator { get; set; } = null!;
    public TeamLocator EnemyTeamLocator { get; set; } = null!;

    /// <summary>The root of the target marks.</summary>
    public Scenode TargetLocator { get; set; } = null!;

    public Scenode RuleTransition { get; set; } = null!;

    /// <summary>Darkens the stage of this wave.</summary>
    public BlackOuter? BlackOuter { get; set; }

    public Scenode? BackGround => BlackOuter.Alive()?.Node;

    public TeamLocator LocatorOf(Team team) => team == Team.Friend ? FriendTeamLocator : EnemyTeamLocator;

    public void Dispose()
    {
        Retire = null;
        loaded.Dispose();
    }
}
