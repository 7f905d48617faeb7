using Nerith.Api.DataUserBattle;
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>The enemies, missions, rewards and costs of a battle quest.</summary>
public sealed class QuestInfoView : UIView
{
    [Authored] readonly QuestBanner banner = null!;
    [Authored] readonly QuestLeader leader = null!;
    [Authored] readonly Text stamminaText = null!, recommendPowerText = null!, cuurentPartyPowerText = null!, lockedText = null!;
    [Authored] readonly List<MissionObject> missionObjects = [];
    [Authored] readonly IconRow drops = null!;
    [Authored] readonly Scenode battleButton = null!, lockedNote = null!, campaignObject = null!;

    int recommended;

    [Authored] public QuestRewardIcon FirstTimeClearBonusIcon { get; } = null!;

    [Authored] public QuestRewardIcon MissionRewardIcon { get; } = null!;

    public void SetQuestInfo(QuestInfoPresenter.Context quest)
    {
        recommended = quest.RecommendParam;
        var battle = MasterData.GetMBattle(quest.BattleId);
        banner.Show(quest.QuestName, quest.QuestNum, battle?.PlaceImageId);
        leader.Show(battle);
        stamminaText.Value = $"{quest.NeedStamina}";
        recommendPowerText.Value = $"{recommended}";
        UpdateCurrentDeckPower();
        foreach (var (index, row) in missionObjects.Index())
            row.Show(quest.Missions.ElementAtOrDefault(index));

        FirstTimeClearBonusIcon.Show(MasterData.GetMQuestReward(quest.RewardId).Rewards().FirstOrDefault(), quest.IsClear);
        var complete = QuestUtility.GetMissionCompleteReward(quest.BattleId);
        MissionRewardIcon.Show(complete, isGot: complete is not null && quest.IsSkippable);
        drops.Show(QuestUtility.GetDroppedThings(quest.BattleId), static (icon, thing) => icon.ShowBare(thing.Type, thing.Id));
        campaignObject.ActiveSelf = QuestUtility.IsCampaign(QuestKind.Current.Type);
        battleButton.ActiveSelf = quest.IsOpen;
        lockedNote.ActiveSelf = !quest.IsOpen;
        lockedText.Value = quest.WhatOpens;
    }

    public void UpdateCurrentDeckPower() =>
        cuurentPartyPowerText.ShowPower(ChosenParty.Power, recommended);
}

/// <summary>The strongest kind of enemy in a battle: its face, its name, and the element that it fears.</summary>
public sealed class QuestLeader : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text enemyName = null!;
    [Authored] readonly UISwitch weakness = null!;

    public void Show(MBattle? battle)
    {
        var ids = battle is null ? [] : QuestEnemyView.GetEnemyIdList(battle);
        var strongest = ids.Select(MasterData.GetMBattleEnemy).OfType<MBattleEnemy>().MaxBy(static enemy => enemy.Type);
        Node.ActiveSelf = strongest is not null;
        if (strongest is null)
            return;
        IconRow.ShowEnemy(icon, strongest.Id);
        enemyName.Value = strongest.Name;
        weakness.SetMode(CharaMenuUtility.GetSwitchModeFromElemnt(((eElementType)strongest.Attribute).Counter()));
    }
}

/// <summary>A mission with its star.</summary>
public sealed class MissionObject : Component
{
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Text missionText = null!;
    [Authored] readonly QuestRewardIcon? reward = null;

    /// <summary>Shows a mission, or hides the row if there is none.</summary>
    public void Show(Mission? mission)
    {
        Node.ActiveSelf = mission is not null;
        if (mission is null)
            return;
        uiSwitch.SetMode(mission.IsCleared == 1 ? SwitchMode.PatternB : SwitchMode.PatternA);
        missionText.Value = mission.Title;
        reward?.Show(mission.Reward, isGot: mission.IsCleared == 1);
    }
}
