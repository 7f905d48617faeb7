using Nerith.Api.DataDungeon;

namespace Nerith.Server;

/// <summary>How far a player has come in the dungeons, and what is left of today's tries.</summary>
static class DungeonRules
{
    public const int RecoveriesADay = 5;

    public sealed class DungeonLog
    {
        /// <summary>The quests that she has won.</summary>
        public HashSet<int> Cleared { get; init; } = [];

        /// <summary>Her last day in each type of dungeon.</summary>
        public Dictionary<int, DungeonDay> Days { get; init; } = [];
    }

    public sealed class DungeonDay
    {
        public int Day { get; init; }
        public int Challenges { get; set; }
        public int Recoveries { get; set; }
    }

    public static DungeonDay DungeonToday(this Player player, int type)
    {
        var days = player.State<DungeonLog>().Days;
        return days.TryGetValue(type, out var day) && day.Day == player.Realm.Today ? day : days[type] = new() { Day = player.Realm.Today };
    }

    /// <summary>Every dungeon as she finds it now. A quest opens when the one before it is won.</summary>
    public static IEnumerable<Dungeon> Dungeons(this Player player)
    {
        var cleared = player.State<DungeonLog>().Cleared;
        return from row in player.Realm.Master.Rows<MDungeonQuest>()
               group row by row.DungeonId into quests
               let day = player.DungeonToday(quests.Key)
               select new Dungeon
               {
                   Type = quests.Key,
                   IsPlayable = 1,
                   ChallengeCount = day.Challenges,
                   RemainRecoveryTimes = RecoveriesADay - day.Recoveries,
                   DungeonQuestList = { quests.Select(row => QuestOf(row, quests)) }
               };

        DungeonQuest QuestOf(MDungeonQuest row, IEnumerable<MDungeonQuest> quests) => new()
        {
            Id = row.Id,
            Name = row.Name,
            BattleId = row.BattleId,
            NeedStamina = row.NeedStamina,
            IsPlayable = row.IsInitialOpen == 1
                || quests.Any(before => before.NextOpenQuestId == row.Id && cleared.Contains(before.Id)) ? 1 : 0,
            IsClear = cleared.Contains(row.Id) ? 1 : 0,
            IsLast = row.NextOpenQuestId == 0 ? 1 : 0
        };
    }
}
