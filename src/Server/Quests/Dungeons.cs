using Nerith.Api.DataDungeon;
using Nerith.Api.Dungeon;

namespace Nerith.Server;

/// <summary>The four dungeons, each with a few tries a day.</summary>
static class Dungeons
{
    [State("dungeon days")]
    sealed class DungeonLog
    {
        /// <summary>The player's last day in each type of dungeon.</summary>
        public Dictionary<int, DungeonDay> Days { get; init; } = [];
    }

    public sealed class DungeonDay
    {
        public int Day { get; init; }
        public int Challenges { get; set; }
        public int Recoveries { get; set; }
    }

    /// <summary>The player's tries and recoveries of today, to be changed.</summary>
    public static DungeonDay DungeonToday(this Player player, int type) =>
        player.State<DungeonLog>().Days[type] = player.UsedToday(type);

    /// <summary>The player's tries and recoveries of today, only to be read.</summary>
    public static DungeonDay UsedToday(this Player player, int type) =>
        player.State<DungeonLog>().Days.GetValueOrDefault(type) is { } day && !player.Realm.IsNewDay(day.Day) ? day
        : new() { Day = player.Realm.Today };

    /// <summary>
    /// Every dungeon as the player finds it now. The game shows the quests as locked that are not listed.
    /// </summary>
    public static IEnumerable<Dungeon> DungeonList(this Player player) =>
        from floor in Quest.All(player.Realm.Master, BattleCategory.Dungeon).Cast<DungeonFloor>()
        group floor by floor.Row.DungeonId into floors
        orderby floors.Key
        let day = player.UsedToday(floors.Key)
        select new Dungeon
        {
            // A floor is called by its dungeon and its grade.
            Name = floors.First().Row.Name.Split(' ')[0],
            Type = floors.Key,
            IsPlayable = 1,
            ChallengeCount = day.Challenges,
            RemainRecoveryTimes = GameDefine.MAX_DUNGEON_RECOVERY_TIMES - day.Recoveries,
            DungeonQuestList = { floors.Where(floor => floor.IsOpenTo(player)).Select(player.Listed) }
        };

    [Operation("api/dungeon/start")]
    static ResponseStart Start(Player player, RequestStart request)
    {
        var quest = Quest.Of(player.Realm.Master, BattleCategory.Dungeon, request.DungeonQuestId)
            .WithBattle(request.BattleId);
        return player.Start<ResponseStart>(quest, request.DeckNo, request.FollowCode, request.RetryFlag);
    }

    [Operation("api/dungeon/end")]
    static ResponseEnd End(Visitor visitor, RequestEnd request)
    {
        var loot = visitor.Finish(BattleCategory.Dungeon, request.EndType, request.MissionResult);
        var player = visitor.Player;
        var answer = loot.Answer<ResponseEnd>();
        answer.DungeonList.Add(player.DungeonList());
        answer.TowerInfo = player.TowerInfo();
        return answer;
    }

    [Operation("api/dungeon/skip")]
    static ResponseSkip Skip(Player player, RequestSkip request)
    {
        var quest = Quest.Of(player.Realm.Master, BattleCategory.Dungeon, request.DungeonQuestId);
        var answer = player.Skip(quest, request.DeckNo, request.SkipCount).Answer<ResponseSkip>();
        answer.DungeonList.Add(player.DungeonList());
        answer.TowerInfo = player.TowerInfo();
        return answer;
    }

    /// <summary>The same dungeons alone, in an older form of their records.</summary>
    [Operation("api/dungeonquest/get")]
    static Api.Dungeonquest.ResponseGet Get(Player player, Api.Dungeonquest.RequestGet request) => new()
    {
        DungeonList =
        {
            from dungeon in player.DungeonList()
            select new Api.Dungeonquest.Dungeon
            {
                Id = dungeon.Type, Name = dungeon.Name, Type = dungeon.Type, IsPlayable = dungeon.IsPlayable,
                DungeonQuestList =
                {
                    from quest in dungeon.DungeonQuestList
                    select new Api.Dungeonquest.DungeonQuest
                    {
                        Id = quest.Id, Name = quest.Name, IsPlayable = quest.IsPlayable, BattleId = quest.BattleId,
                        NeedStamina = quest.NeedStamina, FirstClearReward = quest.FirstClearReward, BattleMission = quest.BattleMission
                    }
                }
            }
        }
    };

    static DungeonQuest Listed(this Player player, DungeonFloor floor) => new()
    {
        Id = floor.Id,
        Name = floor.Row.Name,
        BattleId = floor.Row.BattleId,
        NeedStamina = floor.Stamina,
        FirstClearReward = floor.FirstRewards.FirstOrDefault(),
        BattleMission = floor.MissionsFor(player),
        IsPlayable = 1,
        IsClear = player.HasCleared(floor) ? 1 : 0,
        IsNew = player.ProgressIn(floor) is null ? 1 : 0,
        IsLast = floor.Row.NextOpenQuestId == 0 ? 1 : 0
    };
}

public sealed class DungeonFloor(MasterTables master, MDungeonQuest row) : Quest(master, BattleCategory.Dungeon, row.Id)
{
    /// <summary>
    /// What a dungeon brings towards the season's tiers, for each point of its stamina. It is as much as in the story;
    /// a dungeon's row has no column for it.
    /// </summary>
    const int TierXpOfStamina = 10;

    public MDungeonQuest Row => row;
    public override int Stamina => row.NeedStamina;
    public override MBattle? Battle => Master.Find<MBattle>(row.BattleId);
    public override int TierXp => TierXpOfStamina * Stamina;
    public override eEventTypes DropCampaign => eEventTypes.DungeonQuestDropBonus;
    protected override int FirstRewardId => row.DungeonRewardId;

    public override bool IsOpenTo(Player player) => row.IsInitialOpen == 1
        || Master.Rows<MDungeonQuest>().Any(opener =>
            opener.NextOpenQuestId == Id && player.HasCleared(Category, opener.Id));

    public override bool HasTryLeft(Player player) =>
        player.UsedToday(row.DungeonId).Challenges < GameDefine.MAX_DUNGEON_CHELLENGE_TIMES;

    public override void SpendTry(Player player) => player.DungeonToday(row.DungeonId).Challenges++;
}
