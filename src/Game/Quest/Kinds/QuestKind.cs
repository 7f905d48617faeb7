using Google.Protobuf;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using Kept = Nerith.Api.Myhome.ResponseGet;
using Progress = Nerith.Api.Mainquest.Quest;

namespace Nerith.Quests;

/// <summary>
/// A kind of quest: what it is called, how it starts and is taken up again, how it ends, and what follows. Each has a file in
/// this folder; what it doesn't say is as written here. Screens and battles ask <see cref="Current"/>.
/// </summary>
public abstract class QuestKind
{
    internal static readonly MainStory MainStory = new();
    internal static readonly EventStory EventStory = new();
    internal static readonly Memory Memory = new();
    internal static readonly Dungeons Dungeons = new();
    internal static readonly RankedMatch RankedMatch = new();
    internal static readonly EventMatch EventMatch = new();
    internal static readonly Practice Practice = new();
    internal static readonly Tower Tower = new();
    internal static readonly Raid Raid = new();

    /// <summary>If the quest scene is asked for several maps, it opens that of the first kind in this list.</summary>
    static readonly QuestKind[] all =
        [MainStory, EventStory, Memory, Dungeons, RankedMatch, EventMatch, Practice, Tower, Raid];

    /// <summary>What only tells a story, such as a heroine's, and the battles of developers.</summary>
    static readonly QuestKind other = new NoQuest();

    sealed class NoQuest : QuestKind
    {
        public override QuestType Type => QuestType.None;
        public override string Name => "";
    }

    /// <summary>The kind that is being played, or was last chosen.</summary>
    public static QuestKind Current
    {
        get => Of(Resume.questType.Value);
        set => Resume.questType.Value = value.Type;
    }

    /// <summary>The event whose map, raid, memories or shop is open.</summary>
    public static int EventId
    {
        get => Resume.EventID.Value;
        set => Resume.EventID.Value = value;
    }

    public abstract QuestType Type { get; }

    /// <summary>What the server calls its battles; null without any.</summary>
    public virtual BattleCategory? Category => null;

    /// <summary>What the server's calls for stories name it.</summary>
    public virtual eQuestType Story => eQuestType.MainQuest;

    public abstract string Name { get; }

    /// <summary>The chosen quest: the id of its row, or of the player's raid.</summary>
    public virtual int QuestId
    {
        get => Resume.WorldMapEpisodeID.Value;
        set => Resume.WorldMapEpisodeID.Value = value;
    }

    /// <summary>How its battles are fought.</summary>
    public virtual BattleType Battle => BattleType.Normal;

    /// <summary>The music of its maps.</summary>
    public virtual eSoundIDs Music => PortalMusic;

    /// <summary>The kind of event that makes it drop more.</summary>
    public virtual eEventTypes DropCampaign => eEventTypes.None;

    /// <summary>Whether another player's heroine can help.</summary>
    public virtual bool TakesAssist => true;

    /// <summary>Whether a quest that is mastered can repeat by itself, or be skipped.</summary>
    public virtual bool IsRepeatable => true;

    /// <summary>The word before a quest's number.</summary>
    public virtual string NumberWord => "STAGE";

    /// <summary>The stamina for another run of the quest. Null if its row is missing, or if this kind needs none.</summary>
    public virtual int? StaminaAgain => null;

    /// <summary>What giving up asks; null for the usual words.</summary>
    public virtual string? RetireQuestion => null;

    /// <summary>What the player reads if a battle that the server has kept cannot go on.</summary>
    public virtual (string Title, string Text) LostBattle => (Word.RETRY_TITLE, Word.RETRY_CANCEL);

    /// <summary>The turn in which a kept battle would go on; 0 if it begins anew.</summary>
    public virtual int StoredTurn => 0;

    /// <summary>The title of the message that another quest is still open.</summary>
    public virtual string OpenQuestTitle => "";

    /// <summary>
    /// What the quest scene is told so that it opens the kind's map. The first names the map; empty for a kind without one.
    /// </summary>
    protected virtual string[] MapArguments => [];

    protected static ResumeSettings Resume => ResumeSettings.Instance;

    protected static LocalUser User => LocalUser.Instance;

    public static QuestKind Of(QuestType type) => Array.Find(all, kind => kind.Type == type) ?? other;

    /// <summary>The kind of a battle that the server has kept; null if the game doesn't know it.</summary>
    public static QuestKind? Of(BattleCategory category) => Array.Find(all, kind => kind.Category == category);

    internal static Matches MatchOf(bool isEvent) => isEvent ? EventMatch : RankedMatch;

    /// <summary>The kind whose battle is fought so: the present one, if that is true of it.</summary>
    public static QuestKind Of(BattleType battle) =>
        Current is var current && current.Battle == battle ? current : Array.Find(all, kind => kind.Battle == battle) ?? other;

    /// <summary>The kind whose map the quest scene is asked to open.</summary>
    public static QuestKind AskedFor(IReadOnlyDictionary<string, object?> arguments) =>
        Array.Find(all, kind => kind.MapArguments is [var map, ..] && arguments.ContainsKey(map)) ?? other;

    /// <summary>Opens the kind's map above the portal.</summary>
    public virtual void Arrive(QuestArrival arrival) => QuestArrival.HideLoading();

    /// <summary>What the quest scene is told when the player comes back from a quest.</summary>
    public Arguments ReturnArguments()
    {
        var arguments = MapArguments.ToDictionary(static flag => flag, static object? (_) => null);
        arguments.AddBattleResult((int)BattleEndType.Win);
        return arguments;
    }

    /// <summary>Names a kept battle in the question whether to go on.</summary>
    public virtual string Describe(Kept battle) => Name;

    /// <summary>Starts the chosen quest. Matches start from their own screens.</summary>
    public virtual Observable<QuestStartResult> Start(Progress? progress, Observable<Unit>? request) =>
        Observable.Return(QuestStartResult.None);

    /// <summary>Takes up a battle that the server has kept.</summary>
    public virtual IEnumerator<Wait> TakeUp(Kept battle, Action<QuestStartResult> started)
    {
        yield return Wait.For(StartAgain(battle).Do(result => started(result)));
    }

    /// <summary>Gives up a battle that the server has kept.</summary>
    public virtual Observable<Unit> GiveUp(Kept battle) => Observable.ReturnUnit();

    /// <summary>Closes a battle that stands in the way of a new one.</summary>
    public virtual Observable<Unit> Close(int deckNo, Action<ResponseHeader>? failed) => Send(API.MainquestTerminate(), failed);

    /// <summary>Has the server start the battle.</summary>
    public virtual Observable<BattleData> Fetch(BattleDataProvider server, BattleContext battle) =>
        server.MainQuestBattleStart(battle.BattleId, battle.DeckId, battle.RetryFlag);

    /// <summary>Adds to a battle from the server what the map has stored of it: its title and missions.</summary>
    public virtual void Complete(BattleData battle, BattleData? stored)
    {
        battle.questData = stored?.questData ?? new() { QuestNo = "", Title = "" };
        battle.missionDatas = stored?.missionDatas ?? [];
        // A battle that was started from elsewhere has none stored.
        if (battle.missionDatas.Length == 0)
            battle.missionDatas = [.. GetBattleMission(battle.battleId).Select(static mission => new Battle.MissionData(mission))];
    }

    /// <summary>Shows how a wave begins.</summary>
    public virtual IEnumerator<Wait> ShowBanner(BattleManager battle, WaveOpens opening) => battle.ShowWaveBanner(opening);

    /// <summary>What a battle's menu calls the quest.</summary>
    public virtual string HeadingOf(QuestData quest) =>
        // Some quests have their name in place of a number, and the name is also shown below.
        quest.QuestNo == quest.Title ? Word.QUEST_MAIN : quest.QuestNo ?? "";

    /// <summary>Reports a victory, or a match of any outcome, and shows what it has brought.</summary>
    public virtual IEnumerator<Wait> ShowResult(ResultPresenter results) => ResultPresenter.Leave();

    /// <summary>What follows the banner of a defeat.</summary>
    public virtual IEnumerator<Wait> AfterDefeat(BattleManager battle)
    {
        battle.ShowAdviceAfter(ReportDefeat(battle.Context.DeckId, battle.Context.BattleData.seed));
        yield break;
    }

    /// <summary>Skips a quest some times at once.</summary>
    public virtual void Skip(QuestSkip skip) => Log.Error($"クエストタイプ：{Type}はスキップ出来ません");

    /// <summary>Whom the party will meet, and the picture of the place.</summary>
    public virtual (IEnumerable<int> EnemyIds, int? PlaceImageId) Opponents(QuestEnemyPresenter.Context quest)
    {
        var battle = MasterData.GetMBattle(quest.BattleId);
        return (battle is null ? [] : QuestEnemyView.GetEnemyIdList(battle), battle?.PlaceImageId);
    }

    /// <summary>Whether the quest has a number of tries a day that it shares with its like.</summary>
    public virtual bool IsHard(int questId) => false;

    /// <summary>Whether the event has ended to which the quest belongs.</summary>
    public virtual bool HasEnded(int eventId) => false;

    /// <summary>Whether the quest is only a story, whose end the map reports.</summary>
    public virtual bool IsOnlyRead(int questId) => false;

    /// <summary>The picture of a chapter, by its name among those of the maps.</summary>
    public virtual string ChapterPicture(int chapterId) => "Cp1";

    /// <summary>Leads to its map from elsewhere, or tells what opens it.</summary>
    /// <param name="option">The chapter, the kind of dungeon or the event; 0 for none in particular.</param>
    public virtual void Visit(int option) => MissionUtility.GoToQuests();

    protected internal static Observable<Unit> Send<T>(RequestObject<T> request, Action<ResponseHeader>? failed) where T : IMessage<T> =>
        (failed is null ? request : request.Failed(failed)).AsUnitObservable();

    protected static void TakeDefeat(Api.User.UserData? user, IEnumerable<Api.DataUserMission.MissionData> missions)
    {
        if (user is not null)
            User.UpdateUser(user);
        Achievement.Instance.AddMission(missions);
    }

    /// <summary>Starts a kept battle anew.</summary>
    protected virtual Observable<QuestStartResult> StartAgain(Kept battle) => Error;

    /// <summary>The arguments for the return to the quest scene; other scenes need none.</summary>
    protected Arguments? ReturnTo(SceneType scene) => scene == SceneType.Quest ? ReturnArguments() : null;

    /// <summary>Writes down which battle the next battle scene shows.</summary>
    protected void WriteBattle(int battleId)
    {
        Resume.BattleType.Value = (int)Battle;
        Resume.BattleId.Value = battleId;
        NoteOffers();
    }

    /// <summary>
    /// Deletes the data of the last battle, which remain if the game was closed during the results. A resumed battle needs
    /// them.
    /// </summary>
    protected static void ForgetFormerBattle()
    {
        if (Resume.IsRetry.Value == 0)
            Resume.BattleData.Value = "";
    }

    /// <summary>
    /// Reports a defeat, and emits a value when the server has closed the battle: at once for quests that it doesn't know.
    /// </summary>
    protected virtual Observable<Unit> ReportDefeat(int deckNo, int seed) => Observable.ReturnUnit();
}
