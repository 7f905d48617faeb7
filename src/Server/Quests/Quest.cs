using Nerith.Api.DataReward;
using Nerith.Api.DataUserBattle;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>
/// Something that a player starts and clears. Each kind reads its own master row and has its own conditions.
/// </summary>
public abstract class Quest(MasterTables master, BattleCategory category, int id)
{
    /// <summary>
    /// Each kind: its quests, in the order in which they are played, and the step that must be unlocked before any can be started; null
    /// for kinds that are always open.
    /// </summary>
    static readonly Dictionary<BattleCategory, (Func<MasterTables, IEnumerable<Quest>> All, eTutorialIds? Step)> kinds = new()
    {
        [BattleCategory.MainQuest] =
            (static master => master.Story().Quests.Select(row => new MainStoryQuest(master, row)), null),
        [BattleCategory.EventQuest] =
            (static master => master.Rows<MEventStoryQuest>().Select(row => new EventStoryQuest(master, row)), null),
        [BattleCategory.Dungeon] =
            (static master => master.Rows<MDungeonQuest>().Select(row => new DungeonFloor(master, row)),
                eTutorialIds.DUNGEON_QUEST_PREPARATION_10),
        [BattleCategory.Tower] =
            (static master => master.Rows<MTowerHierarchy>().Select(row => new TowerFloor(master, row)),
                eTutorialIds.TOWER_PREPARATION_16)
    };

    public BattleCategory Category => category;

    /// <summary>The id of its row in the table of its kind.</summary>
    public int Id => id;

    public abstract int Stamina { get; }

    /// <summary>
    /// The row of its battle. Null for a quest that only tells its story, and in the tower, whose floors have their own
    /// enemies.
    /// </summary>
    public virtual MBattle? Battle => null;

    public virtual bool IsStory => Battle is null;

    /// <summary>What a victory brings every time.</summary>
    public virtual Earnings Earnings =>
        Battle is { } row ? new(row.PlayerExp, row.HeroineExp, row.CharacterExp, row.Money) : default;

    /// <summary>Experience towards the tiers of the season.</summary>
    public virtual int TierXp => 0;

    /// <summary>The event whose points it brings; 0 for none.</summary>
    public virtual int EventId => 0;

    /// <summary>The kind of campaign that raises its drops.</summary>
    public virtual eEventTypes DropCampaign => eEventTypes.None;

    public IEnumerable<Reward> FirstRewards => master.Find<MQuestReward>(FirstRewardId).Rewards();

    protected MasterTables Master => master;

    protected abstract int FirstRewardId { get; }

    /// <summary>All quests of a kind. Matches and raids have none.</summary>
    public static IEnumerable<Quest> All(MasterTables master, BattleCategory category) =>
        kinds.TryGetValue(category, out var kind) ? kind.All(master) : [];

    /// <summary>The step that opens a kind of quest; null for kinds that are always open.</summary>
    public static eTutorialIds? StepOf(BattleCategory category) => kinds.GetValueOrDefault(category).Step;

    /// <summary>The quest that a request names; the call fails if there is none.</summary>
    public static Quest Of(MasterTables master, BattleCategory category, int id) =>
        All(master, category).FirstOrDefault(quest => quest.Id == id)
        ?? throw new GameError(ErrorCode.BattleDataNotFound, "クエストが見つかりません");

    public abstract bool IsOpenTo(Player player);

    public virtual bool HasTryLeft(Player player) => true;

    /// <summary>Takes one of the quest's limited tries. Called after a victory only, as a defeat costs none.</summary>
    public virtual void SpendTry(Player player) { }

    public virtual List<Wave> Waves() => Battle is { } row ? master.WavesOf(row) : [];

    /// <summary>
    /// The missions of its battle, with those marked that the player has met before; null for a quest without them.
    /// </summary>
    public BattleMission? MissionsFor(Player player)
    {
        if (Battle is not { } row)
            return null;
        var missions = master.MissionsOf(row);
        foreach (var (index, mission) in missions.MissionList.Index())
            mission.IsCleared = player.ProgressIn(this)?.Stars.Contains(index) == true ? 1 : 0;
        return missions;
    }
}

public readonly record struct Earnings(int PlayerExp, int HeroineExp, int CharacterExp, int Money);
