using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;

namespace Nerith.Battle;

/// <summary>
/// Asks the player about a battle that the server has kept, and resumes it or gives it up. A raid is resumed in the turn
/// that was stored; every other battle begins anew. After the battle the player is on the map, as if the game had not been
/// closed.
/// </summary>
public sealed class Retry
{
    public enum Type { None, MainQuest, Event, Dungeon, Raid, PvP, Mock, Tower, EventPvP, Num }

    Api.Myhome.ResponseGet open = new() { PlayingBattleCategory = (int)Type.Num };
    string raidFollowCode = "";

    /// <summary>Whether the battle is being resumed, so that the scene is about to change.</summary>
    public bool IsBattle { get; private set; }

    static ResumeSettings Resume => ResumeSettings.Instance;

    Type Kind => (Type)open.PlayingBattleCategory;

    public void Init(Api.Myhome.ResponseGet home)
    {
        open = home;
        raidFollowCode = home.RaidFollowCode;
        IsBattle = false;
    }

    public IEnumerator<Wait> ConfirmRetry()
    {
        var isYes = false;
        var question = string.Format(Word.RETRY_MESSAGE, $"{GetBattleInfo()}\n{GetPlaceInfo()}");
        yield return Wait.For(Dialog.Instance.AddResumeDialog(Word.RETRY_TITLE, question).Take(1)
            .Do(answer => isYes = answer));
        if (isYes)
            yield return Wait.For(BattleStart());
        else
            yield return Wait.For(BattleEnd(Word.RETRY_TITLE, Word.RETRY_CANCEL));
    }

    string GetBattleInfo() => Kind switch
    {
        Type.MainQuest => $"{Word.QUEST_MAIN}\n{MasterData.GetMMainStoryQuest(open.QuestId)?.Name}",
        Type.Event => $"{Word.QUEST_EVENT}\n{MasterData.GetMEventStoryQuest(open.QuestId)?.Name}",
        Type.Dungeon => Word.DUNGEON,
        Type.Raid => Word.RAID,
        Type.PvP => Word.PVP_BASIC,
        Type.Mock => Word.PVP_MOCK,
        Type.Tower => Word.TOWER,
        Type.EventPvP => Word.PVP_EVENT,
        _ => ""
    };

    /// <summary>Tells whether the battle would go on in a stored turn or begin anew.</summary>
    string GetPlaceInfo()
    {
        var turn = Kind == Type.Raid ? Resume.BattleData.Value.ToBattleData()?.currentTurnNum ?? 0 : 0;
        return turn > 0 ? string.Format(Word.RETRY_FROM_TURN, turn) : Word.RETRY_FROM_START;
    }

    IEnumerator<Wait> BattleStart()
    {
        Resume.IsRetry.Value = 1;
        Resume.DeckId.Value = open.BattleDeckNo;
        Api.Mainquest.Quest? progress = null;
        if (Kind == Type.MainQuest)
            yield return Wait.For(API.QuestGet().Do(request =>
            {
                LocalUser.Instance.UpdateQuest(request.Response);
                progress = request.Response.MainQuestNormalProgressList.Concat(request.Response.MainQuestHardProgressList)
                    .FirstOrDefault(quest => quest.QuestId == open.QuestId);
            }));
        if (Kind == Type.Raid && Resume.UserRaidBattleID.Value == 0)
            yield return Wait.For(API.RaidGet().Do(request => FindRaid(request.Response)));
        yield return Wait.For(StartQuest(progress).Do(result => IsBattle = result == QuestStartResult.Battle));
        if (IsBattle)
            Header.Instance.SetSection(Section.Quest, isCallOnValueChanged: false);
        else if (Kind == Type.Raid)
            yield return Wait.For(BattleEnd(Word.RAID_TERM_END, Word.RAID_TERM_END_MESSAGE));
        else
            yield return Wait.For(BattleEnd(Word.RETRY_TITLE, Word.RETRY_CANCEL));
    }

    /// <summary>
    /// Looks up the id and difficulty of the raid, which are not stored if the player has just found it or joined it on
    /// another device.
    /// </summary>
    void FindRaid(Api.Raid.ResponseGet raids)
    {
        if (raids.RaidDataList.FirstOrDefault(raid => raid.FollowCode == raidFollowCode) is not { } joined)
            return;
        Resume.UserRaidBattleID.Value = joined.UserRaidBattleId;
        Resume.RaidBattleDifficulty.Value = MasterData.GetMRaidBattle(joined.RaidBattleId)?.Difficulty ?? 0;
    }

    Observable<QuestStartResult> StartQuest(Api.Mainquest.Quest? progress)
    {
        const SceneType Map = SceneType.Quest;
        if (Kind is Type.MainQuest or Type.Event or Type.Dungeon or Type.Tower)
            Resume.FriendAssist.Value = new() { FollowCode = open.TargetFollowCode };
        switch (Kind)
        {
            case Type.MainQuest:
                Resume.questType.Value = QuestType.MainQuest;
                Resume.WorldMapEpisodeID.Value = open.QuestId;
                ChooseChapter(MasterData.GetMMainStoryQuest(open.QuestId));
                return StartMainStory(open.QuestId, progress, Map);
            case Type.Event:
                Resume.questType.Value = QuestType.EventQuest;
                Resume.WorldMapEpisodeID.Value = open.QuestId;
                Resume.EventID.Value = MasterData.GetMEventStoryQuest(open.QuestId)?.EventId ?? 0;
                return StartEventStory(open.QuestId, null, Map);
            case Type.Dungeon:
                Resume.questType.Value = QuestType.Dungeon;
                Resume.DungeonQuestID.Value = open.QuestId;
                return StartDungeon(open.QuestId, Map);
            case Type.Raid when Resume.UserRaidBattleID.Value != 0:
                Resume.questType.Value = QuestType.Tarsk;
                return StartRaid(Resume.UserRaidBattleID.Value, raidFollowCode, scenarioId: 0, Map);
            case Type.PvP or Type.EventPvP:
                Resume.questType.Value = Kind == Type.PvP ? QuestType.PvP : QuestType.EventPvP;
                Resume.IsLimitedPvP.Value = Kind == Type.EventPvP;
                Resume.PvPAttackDeckTotalPower.Value = CharaMenuUtility.DeckPower(open.BattleDeckNo);
                if (Resume.PvPDefenseDeckTotalPower.Value == 0)
                    Resume.PvPDefenseDeckTotalPower.Value = Resume.PvPAttackDeckTotalPower.Value;
                return StartPvP(open.TargetFollowCode, Map);
            case Type.Mock:
                Resume.questType.Value = QuestType.PvPMock;
                return StartPvPMock(Map);
            case Type.Tower:
                var floor = MasterData.GetMTowerHierarchyAll()
                    .FirstOrDefault(row => row.TowerId == open.TowerId && row.Hierarchy == open.Hierarchy);
                return StartTower(floor?.Id ?? 0, Map);
            default:
                return Observable.Return(QuestStartResult.Error);
        }
    }

    /// <summary>Makes the map open in the chapter of the quest.</summary>
    static void ChooseChapter(MMainStoryQuest? quest)
    {
        if (quest is null)
            return;
        Resume.WorldMapChapterID.Value = quest.MainStoryChapterId.ToInt(0);
        Resume.WorldMapDifficulty.Value = quest.IsHard;
    }

    IEnumerator<Wait> BattleEnd(string title, string notice)
    {
        yield return Wait.For(Dialog.Instance.AddConfirmDialog(title, notice).Take(1));
        Resume.ForgetBattle();
        yield return Wait.For(BattleEndAPI());
        Interrupt.Delete();
    }

    Observable<Unit> BattleEndAPI()
    {
        const int Lose = (int)BattleEndType.Lose, ForceQuit = (int)BattleEndType.ForceQuit;
        var deck = open.BattleDeckNo;
        return Kind switch
        {
            Type.MainQuest => API.MainquestTerminate()
                .Answered(_ => PyrelleUtilities.QuestTerminate(open.QuestId, eQuestType.MainQuest)),
            Type.Event => API.EventquestTerminate()
                .Answered(_ => PyrelleUtilities.QuestTerminate(open.QuestId, eQuestType.EventQuest)),
            Type.Dungeon => API.DungeonTerminate().Answered(_ => PyrelleUtilities.DungeonTerminate(open.QuestId)),
            Type.Raid => API.RaidEnd(Lose, damage: 0, deck, raidFollowCode, seed: 0).AsUnitObservable(),
            Type.PvP or Type.EventPvP => API.PvPEnd(Lose, deck, seed: 0).Answered(LoseMatch),
            Type.Mock => API.PvPEnd(Lose, deck, seed: 0).Answered(_ => PyrelleUtilities.PvPRetire()),
            Type.Tower => API.TowerEnd(ForceQuit, deck, seed: 0).Answered(end => PyrelleUtilities.TowerEnd(ForceQuit, end)),
            _ => Observable.ReturnUnit()
        };
    }

    static void LoseMatch(Api.Pvp.ResponseEnd end)
    {
        PyrelleUtilities.PvPRetire();
        if (end.UserData is { } user)
            LocalUser.Instance.UpdateUser(user);
        var isDue = Resume.IsEXChallenge.Value == 0 && LocalUser.Instance.PvpChallenge.CurrentValue == MatchRules.HighBountyRound
            && end.IsHighBountyChallenge == 0;
        Resume.IsEXChallenge.Value = isDue ? 1 : 0;
    }
}
