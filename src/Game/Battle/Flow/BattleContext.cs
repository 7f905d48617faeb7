using Nerith.Battle.UI;
using Nerith.Quests;

namespace Nerith.Battle;

/// <summary>The objects, settings and data of a battle that its parts share.</summary>
public sealed partial class BattleContext : IBattleContext, IAssetContext, ICameraContext, IVFXContext, IDisposable
{
    public required BattleCamera BattleCamera { get; init; }
    public required BattleHud Hud { get; init; }
    public required BattleEffects Effects { get; init; }
    public required TeamLocator FriendTeamLocator { get; init; }
    public required TeamLocator EnemyTeamLocator { get; init; }
    public required Scenode RuleTransition { get; init; }

    public BattleType BattleType { get; init; }

    public QuestKind Kind => QuestKind.Of(BattleType);

    public int BattleId { get; init; }
    public int DeckId { get; init; }

    /// <summary>For each slot of the deck, whether its heroine is left out of the battle.</summary>
    public bool[] IsCharaNone { get; init; } = [];

    /// <summary>1 if the battle is resumed that the server has kept from an earlier start.</summary>
    public int RetryFlag { get; init; }

    public int RaidBattleLevel { get; init; }
    public string DiscovererFollowCode { get; init; } = "";

    public MasterTables Master => MasterData.Tables;

    /// <summary>The data of the battle. Set when the server has started it.</summary>
    public BattleData BattleData { get; set; } = null!;

    /// <summary>The state of both sides. Set when the first wave begins.</summary>
    public IBattleStatus Status { get; set; } = null!;

    /// <summary>The bodies of each side, in the order of their slots.</summary>
    public List<BattleCharacter> Friends { get; } = [];

    public List<BattleCharacter> Enemies { get; } = [];

    public BattleCharacter? Assist { get; set; }

    /// <summary>The bodies of both sides, without the assisting friend.</summary>
    public IEnumerable<BattleCharacter> Characters => Friends.Concat(Enemies);

    /// <summary>Those who act from now on, the present unit first. Set when the server has started the battle.</summary>
    public Func<IEnumerable<ICharacterStatus>> Ahead { get; set; } = static () => [];

    public AutoType AutoType { get; set; }
    public bool IsAuto => AutoType != AutoType.Off;
    public bool IsTurnOver { get; set; }

    /// <summary>Whether choosing a skill twice aims it at the first target.</summary>
    public bool IsDouble { get; set; }

    public bool IsShowAttCircle { get; set; }

    /// <summary>Ends the battle as lost, when the player gives up.</summary>
    public Action? Retire { get; set; }

    /// <summary>Starts a shot of both sides while the battle waits.</summary>
    public Action? CreateWaitObject { get; set; }

    /// <summary>The component that darkens the stage of this wave.</summary>
    public BlackOuter? BlackOuter { get; set; }

    public Scenode? BackGround => BlackOuter.Alive()?.Node;

    public Camera Camera => BattleCamera.Camera;
    public Canvas Canvas => Hud.Canvas;

    /// <summary>The root of the target marks.</summary>
    public Scenode TargetLocator => Hud.Targets;

    public StatusView StatusView => Hud.StatusView;
    public NextMoveCharaForecast CharaForecast => Hud.SkillMenuView.Forecast;
    public PopUpLayer PopUps => Effects.PopUps;

    public float HeaderHeight => IsAgainstParty || ShowsBossPlate ? 182 : 104;

    /// <summary>Whether the boss's plate is in the picture. Shows hide it while none of the foes is seen.</summary>
    bool ShowsBossPlate =>
        Hud.Binding.RaidStatusBarPlate is { IsActive: true } plate && plate.Node.Get<CanvasGroup>() is not { Alpha: 0 };

    /// <summary>Whether the other side is another player's party.</summary>
    public bool IsAgainstParty => BattleType is BattleType.PvP or BattleType.PvPMock;

    public TeamLocator LocatorOf(Team team) => team == Team.Friend ? FriendTeamLocator : EnemyTeamLocator;

    public BattleCharacter? GetCharacter(ICharacterStatus? status) =>
        Characters.Append(Assist).FirstOrDefault(character => character is { IsAlive: true } && character.Status == status);

    public void Dispose()
    {
        Retire = null;
        loaded.Dispose();
    }
}
