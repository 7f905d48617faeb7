using Nerith.Api.DataDungeon;
using Nerith.Quests;
using static Nerith.General.ResumeSettings;

namespace Nerith.UI;

/// <summary>The quests of one kind of dungeon in a row, those that are not open yet among them.</summary>
public sealed class DungeonQuestSelectView : UIView
{
    [Authored] readonly QuestStrip strip = null!;
    [Authored] readonly ItemIcon questImage = null!;
    [Authored] readonly Text dungeonCategoryText = null!, remainChallengeNumText = null!;

    /// <summary>Shared with the information and party screens, which update it when a try is recovered or skipped.</summary>
    readonly QuestUtility.DungeonParam dungeonParam = new(Parameter.MAX_DUNGEON_CHELLENGE_TIMES, remainRecoveryTimes: 0);

    DungeonType type;
    List<DungeonQuest> quests = [];

    /// <summary>Whether tries have been spent or recovered while the screen was open.</summary>
    public bool IsUpdated { get; private set; }

    public override Control? FirstControl => strip.NextButton;

    /// <summary>The name of the dungeon that the player is in; empty outside.</summary>
    public static string GetDungeonName() => GetDungeonName(QuestKind.Dungeons.DungeonType);

    public static string GetDungeonName(DungeonType type) => type switch
    {
        DungeonType.Exp => Word.EXP_DUNGEON,
        DungeonType.Weapon => Word.WEAPON_DUNGEON,
        DungeonType.Ether => Word.ETHER_DUNGEON,
        DungeonType.Heart => Word.HEART_DUNGEON,
        _ => ""
    };

    /// <summary>All dungeons as <see cref="LocalUser"/> knows them now.</summary>
    public static DungeonPortalPresenter.Context GetPortalContext() => new([.. LocalUser.Instance.GetDungeonQuestAll()]);

    public void Init(DungeonQuestSelectPresenter.Context context)
    {
        type = QuestKind.Dungeons.DungeonType;
        quests = [.. context.DungeonList.SelectMany(static dungeon => dungeon.DungeonQuestList)];
        SetDungeonInfo(context.DungeonList);
        CreateList();
        // A change of scene takes the screen away without closing it.
        Remember();
        BeforeDestroy += Remember;
        Run(strip.Arrive(this));
    }

    /// <summary>Opens the information of the quest that was chosen last.</summary>
    /// <param name="opened">Runs when that has opened, or at once if there is no such quest.</param>
    public void DirectOpenQuestInfo(Action? opened)
    {
        var quest = quests.Find(static quest => quest.Id == QuestKind.Dungeons.QuestId);
        var row = MasterData.GetMDungeonQuest(quest?.Id ?? 0);
        (row is null ? null : BattleButtonAction(row, quest)).WhenOpen(opened);
    }

    void SetDungeonInfo(IReadOnlyList<Dungeon> dungeons)
    {
        dungeonCategoryText.Value = GetDungeonName();
        dungeonParam.UpdateSelectViewNum = tries => remainChallengeNumText.Value = $"{tries}";
        dungeonParam.UpdateParam(dungeons);
        dungeonParam.UpdateSelectViewNum += _ => IsUpdated = true;
        LocalUser.Instance.QuestsFetched.Subscribe(_ => dungeonParam.UpdateParam(GetPortalContext().DungeonList)).AddTo(this);
    }

    void CreateList()
    {
        var saved = QuestKind.Dungeons.LastVisit is { } info && info.DungeonType == (int)type ? info : null;
        var dungeonIds = quests.Select(static quest => MasterData.GetMDungeonQuest(quest.Id)?.DungeonId).ToHashSet();
        var rows = MasterData.GetMDungeonQuestAll().Where(row => dungeonIds.Contains(row.DungeonId)).ToList();
        var isCampaign = QuestUtility.IsCampaign(QuestType.Dungeon);
        var lastListed = saved?.QuestList.Select(static quest => quest.Id).ToHashSet();
        strip.Clear();
        foreach (var row in rows)
        {
            var quest = quests.Find(quest => quest.Id == row.Id);
            var isNew = QuestStrip.HasOpened(row.Id, quest?.IsClear, lastListed);
            strip.AddBattle(row.Id, isNew)
                .Set(row, quest, (tapped, record) => BattleButtonAction(tapped, record), isCampaign, isNew);
        }
        strip.Show();
        if (saved is null)
            strip.ScrollTo(quests.LastOrDefault()?.Id ?? 0);
        else
            strip.ScrollPos = saved.ScrollPos;
        if (MasterData.GetMBattle(rows.FirstOrDefault()?.BattleId ?? 0) is { } battle)
            questImage.SetItem(battle.PlaceImageId);
    }

    UIView? BattleButtonAction(MDungeonQuest row, DungeonQuest? quest)
    {
        if (quest is null)
            return MainCanvas.AddQuestInfoView(new(row, QuestUtility.GetBattleMission(row.BattleId), dungeonParam,
                isOpen: false, isClear: false, isSkippable: false));
        QuestKind.Dungeons.QuestId = quest.Id;
        Remember();
        var missions = quest.BattleMission;
        return QuestUtility.PrepareBattle(row.BattleId, missions, questNo: "", row.Name)
            ? MainCanvas.AddQuestInfoView(new(row, missions.MissionList, dungeonParam,
                isOpen: true, isClear: quest.IsClear == 1, isSkippable: missions.IsComplete()))
            : null;
    }

    /// <summary>Saves the position of the row and the open quests for the next visit.</summary>
    void Remember() => QuestKind.Dungeons.LastVisit = new(quests, (int)type, strip.ScrollPos);
}
