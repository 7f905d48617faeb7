using Nerith.Battle;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;

namespace Nerith.Quests;

/// <summary>
/// A kind of quest: what it is called, what the player has chosen of it, how it starts and is taken up again, how it ends,
/// and what follows. Each has a file in this folder; what it doesn't say is as written here. Screens and battles ask
/// <see cref="Current"/>.
/// </summary>
public abstract partial class QuestKind
{
    /// <summary>If the quest scene is asked for several maps, it opens that of the first kind in this list.</summary>
    static readonly List<QuestKind> all = [];

    internal static readonly MainStory MainStory = new();
    internal static readonly EventStory EventStory = new();
    internal static readonly Memory Memory = new();
    internal static readonly Dungeons Dungeons = new();
    internal static readonly RankedMatch RankedMatch = new();
    internal static readonly EventMatch EventMatch = new();
    internal static readonly Practice Practice = new();
    internal static readonly Tower Tower = new();
    internal static readonly Raid Raid = new();

    /// <summary>What belongs to no quest: the stories of heroines, and the battles of developers.</summary>
    internal static readonly QuestKind Other = new NoQuest();

    private protected QuestKind() => all.Add(this);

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

    /// <summary>The number by which the device stores the kind.</summary>
    public abstract QuestType Type { get; }

    /// <summary>What the server calls its battles; null without any.</summary>
    public abstract BattleCategory? Category { get; }

    /// <summary>What the server's calls for stories name it.</summary>
    public virtual eQuestType Story => eQuestType.MainQuest;

    public abstract string Name { get; }

    /// <summary>
    /// The chosen quest: the id of its row, or of the player's raid. Most kinds share one value, as only one quest is
    /// chosen at a time.
    /// </summary>
    public virtual int QuestId
    {
        get => Resume.WorldMapEpisodeID.Value;
        set => Resume.WorldMapEpisodeID.Value = value;
    }

    /// <summary>Whether the map shows the hard quests; null for a kind that has none.</summary>
    public virtual bool? IsHardMap => null;

    /// <summary>The word before a quest's number.</summary>
    public virtual string NumberWord => "STAGE";

    /// <summary>The music of its maps.</summary>
    public virtual eSoundIDs Music => PortalMusic;

    /// <summary>The kind of event that makes it drop more.</summary>
    public virtual eEventTypes DropCampaign => eEventTypes.None;

    /// <summary>Whether another player's heroine can help.</summary>
    public virtual bool TakesAssist => true;

    /// <summary>
    /// Whether a quest that is mastered can repeat by itself, or be skipped. Such a kind also says
    /// <see cref="StaminaAgain"/> and <see cref="Skip"/>.
    /// </summary>
    public virtual bool IsRepeatable => false;

    /// <summary>
    /// What the quest scene is told so that it opens the kind's map. The first names the map; empty for a kind without one.
    /// </summary>
    protected abstract string[] MapArguments { get; }

    /// <summary>
    /// The record that outlives changes of scene. Each kind reads and writes its own values in it; others ask the kind.
    /// </summary>
    protected static ResumeSettings Resume => ResumeSettings.Instance;

    protected static LocalUser User => LocalUser.Instance;

    public static QuestKind Of(QuestType type) => all.Find(kind => kind.Type == type) ?? Other;

    /// <summary>The kind of a battle that the server has kept; null if the game doesn't know it.</summary>
    public static QuestKind? Of(BattleCategory category) => all.Find(kind => kind.Category == category);

    /// <summary>The kind whose battle is fought so: the present one, if that is true of it.</summary>
    public static QuestKind Of(BattleType battle) =>
        Current is var current && current.Battle == battle ? current : all.Find(kind => kind.Battle == battle) ?? Other;

    /// <summary>The kind whose map the quest scene is asked to open.</summary>
    public static QuestKind AskedFor(IReadOnlyDictionary<string, object?> arguments) =>
        all.Find(kind => kind.MapArguments is [var map, ..] && arguments.ContainsKey(map)) ?? Other;

    internal static Matches MatchOf(bool isEvent) => isEvent ? EventMatch : RankedMatch;

    /// <summary>Leads to its map from elsewhere, or tells what opens it.</summary>
    /// <param name="option">The chapter, the kind of dungeon or the event; 0 for none in particular.</param>
    public virtual void Visit(int option) => MissionUtility.GoToQuests();

    /// <summary>Opens its map above the portal.</summary>
    public abstract void Arrive(QuestArrival arrival);

    /// <summary>The picture of a chapter, by its name among those of the maps.</summary>
    public virtual string ChapterPicture(int chapterId) => "Cp1";

    /// <summary>Whether the event has ended to which the quest belongs.</summary>
    public virtual bool HasEnded(int eventId) => false;

    /// <summary>Whether the quest has a number of tries a day that it shares with its like.</summary>
    public virtual bool IsHard(int questId) => false;

    /// <summary>Whether the quest is only a story, whose end the map reports.</summary>
    public virtual bool IsOnlyRead(int questId) => false;

    /// <summary>The scenario that a quest tells; 0 if it has none.</summary>
    public virtual int ScenarioOf(int questId) => 0;

    /// <summary>Whom the party will meet, and the picture of the place.</summary>
    public virtual (IEnumerable<int> EnemyIds, int? PlaceImageId) Opponents(QuestEnemyPresenter.Context quest)
    {
        var battle = MasterData.GetMBattle(quest.BattleId);
        return (battle is null ? [] : QuestEnemyView.GetEnemyIdList(battle), battle?.PlaceImageId);
    }

    /// <summary>Skips a quest some times at once.</summary>
    public virtual void Skip(QuestSkip skip) => Log.Error($"クエストタイプ：{Type}はスキップ出来ません");

    /// <summary>Starts the chosen quest, and makes this the present kind. Matches start from their own screens.</summary>
    /// <param name="record">The player's record of the quest.</param>
    /// <param name="request">Must succeed before the scene changes.</param>
    public abstract Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request);

    /// <summary>The arguments for the return to the quest scene, which opens the kind's map; other scenes need none.</summary>
    protected Arguments? ReturnTo(SceneType scene)
    {
        if (scene != SceneType.Quest)
            return null;
        var arguments = MapArguments.ToDictionary(static flag => flag, static object? (_) => null);
        arguments.AddBattleResult((int)BattleEndType.Win);
        return arguments;
    }
}
