/*
 * Fills a battle node from its master row and the player's record, which is null while the quest
 * is closed. Each Set overload writes the labels, subscribes the tap and ends in Show, which picks
 * the look and lights the stars. Set is meant to run once per node, as a second call would add
 * another tap subscription.
 */
using Nerith.Api.DataDungeon;
using Nerith.Api.DataUserBattle;
using Nerith.Master;
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>A battle on the map of a chapter, an event or a dungeon.</summary>
public sealed class BattleObject : QuestNode
{
    const int MostDrops = 7;

    /// <summary>A hard node has the same states, this many modes further.</summary>
    const int HardShift = SwitchMode.PatternE - SwitchMode.PatternA;

    [Authored] readonly TextEx stageNumText = null!;
    [Authored] readonly Text chapter = null!, episode = null!, recommended = null!, eventPointText = null!;
    [Authored] readonly List<Scenode> starObjs = [];
    [Authored] readonly Scenode campaignObject = null!, eventPointObject = null!;
    [Authored] readonly ItemIcon dropItemIcon = null!;

    /// <summary>
    /// On a hard map the switch holds the shifted mode, so the base comparison with Locked alone
    /// would miss it.
    /// </summary>
    public override bool IsLocked => SwitchMode is Locked or Locked + HardShift;

    public override bool IsToDo => base.IsToDo || SwitchMode is Open + HardShift or New + HardShift;

    public static bool IsHard() => QuestKind.Current.IsHardMap == true;

    /// <summary>
    /// Expects an unshifted mode: Open (PatternA) becomes PatternE on a hard map. Passing a mode
    /// that is already shifted would shift it twice.
    /// </summary>
    public override void SetModeForDifficulty(SwitchMode mode) => SetMode(IsHard() ? mode + HardShift : mode);

    /// <returns>The number of stars that it shows.</returns>
    public int Set(MMainStoryQuest row, Api.Mainquest.Quest? record, Action<MMainStoryQuest, Api.Mainquest.Quest?>? tapped,
        bool isCampaign, bool isNewQuest)
    {
        // The main story shows one less than its chapter id yields, while events show theirs as it
        // is. ScenarioObject counts the same way, so keep both in step.
        Label(row, row.MainStoryChapterId.ToInt(1) - 1);
        campaignObject.ActiveSelf = isCampaign;
        Button.Clicked.Subscribe(_ => tapped?.Invoke(row, record)).AddTo(this);
        return Show(LookOf(record is not null, isNewQuest, record?.IsCleared, record?.IsNew), record?.BattleMission);
    }

    public int Set(MEventStoryQuest row, Api.Mainquest.Quest? record, Action<MEventStoryQuest, Api.Mainquest.Quest?>? tapped,
        bool isNewQuest)
    {
        Label(row, row.EventStoryChapterId.ToInt(1));
        // A battle without a master row counts as 0 points, which hides the points display.
        var points = MasterData.GetMBattle(row.BattleId)?.EventPoint ?? 0;
        eventPointObject.ActiveSelf = points > 0;
        eventPointText.Value = $"{points:#,0}";
        Button.Clicked.Subscribe(_ => tapped?.Invoke(row, record)).AddTo(this);
        return Show(LookOf(record is not null, isNewQuest, record?.IsCleared, record?.IsNew), record?.BattleMission);
    }

    public void Set(MDungeonQuest row, DungeonQuest? record, Action<MDungeonQuest, DungeonQuest?>? tapped, bool isCampaign,
        bool isNewQuest)
    {
        Label(row, chapterNo: 1);
        campaignObject.ActiveSelf = isCampaign;
        // Another adds an icon for each drop, up to MostDrops.
        foreach (var (type, id) in QuestUtility.GetDroppedThings(row.BattleId).Take(MostDrops))
            dropItemIcon.Another().ShowBare(type, id);
        Button.Clicked.Subscribe(_ => tapped?.Invoke(row, record)).AddTo(this);
        Show(LookOf(record is not null, isNewQuest, record?.IsClear, record?.IsNew), record?.BattleMission);
    }

    void Label(IQuestColumns row, int chapterNo)
    {
        stageNumText.SetLiteral(row.Name);
        chapter.Value = $"{chapterNo}";
        episode.Value = $"{row.QuestNo}";
        recommended.Value = $"{row.RecommendParam}";
        if (MasterData.GetMBattle(row.BattleId) is { } battle)
            ShowPlace(battle.PlaceImageId, row.Id);
    }

    int Show(SwitchMode look, BattleMission? missions)
    {
        SetModeForDifficulty(look);
        // Star and mission are matched by index, and a star without a mission stays dark. The
        // unshifted look is compared, so this works on hard maps too. In a cleared quest with
        // missions 1, 0, 1, the first and third of three stars light and 2 is returned; any other
        // look gives 0.
        foreach (var (index, star) in starObjs.Index())
            star.ActiveSelf = look == Cleared && missions?.MissionList.ElementAtOrDefault(index) is { IsCleared: 1 };
        return starObjs.Count(static star => star.ActiveSelf);
    }
}
