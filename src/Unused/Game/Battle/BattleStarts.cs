using Nerith.Quests;

namespace Nerith.Battle;

/// <summary>A name for the start of each kind of battle; the game asks the kind itself.</summary>
public static class BattleStarts
{
    static ResumeSettings Resume => ResumeSettings.Instance;

    extension(BattleDataProvider _)
    {
        public Observable<BattleData> MainQuestBattleStart(int battleId, int deckNo, int retryFlag) =>
            (QuestKind.Current == QuestKind.EventStory ? QuestKind.EventStory : (QuestKind)QuestKind.MainStory).Fetch(battleId, deckNo, retryFlag);

        public Observable<BattleData> DungeonBattleStart(int battleId, int deckNo, int retryFlag) =>
            QuestKind.Dungeons.Fetch(battleId, deckNo, retryFlag);

        public Observable<BattleData> GetPvPData(int deckNo, BattleType type, int retryFlag) =>
            QuestKind.Of(type).Fetch(battleId: 0, deckNo, retryFlag);

        public Observable<BattleData> GetTowerData(int towerId, int hierarchy, int battleId, int deckNo, int retryFlag)
        {
            Resume.TowerType.Value = towerId;
            Resume.TowerHierarchy.Value = hierarchy;
            return QuestKind.Tower.Fetch(battleId, deckNo, retryFlag);
        }

        public Observable<BattleData> GetRaidData(int userRaidBattleID, int deckNo, int retry, string discovererFollowCode)
        {
            Resume.DiscovererFollowCode.Value = discovererFollowCode;
            return QuestKind.Raid.Fetch(userRaidBattleID, deckNo, retry);
        }
    }
}
