using Nerith.Api.DataUserFriend;
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>The enemies of a battle, the party that meets them, and what that costs.</summary>
public sealed class QuestEnemyView : UIView
{
    [Authored] readonly QuestBanner banner = null!;
    [Authored] readonly IconRow enemyIcons = null!;
    [Authored] readonly Text recommendPowerText = null!, totalPowerText = null!, totalBonusRateText = null!;
    [Authored] readonly QuestCost stamina = null!, tries = null!;
    [Authored] readonly FormationPointer deckPointer = null!;
    [Authored] readonly Scenode bonusButton = null!, friendAssist = null!, noAssist = null!;
    [Authored] readonly TextEx friendName = null!;

    QuestEnemyPresenter.Context quest = null!;
    int partyBonusRate, friendBonusRate;

    /// <summary>The event's bonus of the party alone, if the assist adds to it; else null.</summary>
    public int? BonusWithoutAssist => friendBonusRate > 0 ? partyBonusRate : null;

    [Authored] public List<PartyMember> CharacterIcons { get; } = [];
    [Authored] public PartyMember FriendCharacterIcon { get; } = null!;
    [Authored] public QuestRewardIcon FirstTimeClearBonusIcon { get; } = null!;
    [Authored] public ButtonEx AutoBattleButton { get; } = null!;
    [Authored] public ButtonEx SkipButton { get; } = null!;
    [Authored] public ButtonEx BattleButton { get; } = null!;

    /// <summary>Who is too weak for the battle is led to the party instead.</summary>
    public override Control? FirstControl => BattleButton.Costs ? CharacterIcons[0].Button : null;

    /// <summary>Each enemy of a battle once, in the order in which they come.</summary>
    public static IEnumerable<int> GetEnemyIdList(MBattle battle) =>
        battle.BattleWaveIdsArray.SelectMany(static id => MasterData.GetMBattleWave(id)?.BattleEnemyIdsArray ?? []).Distinct();

    public void SetQuestInfo(QuestEnemyPresenter.Context context)
    {
        quest = context;
        var (enemies, placeImageId) = QuestKind.Current.Opponents(quest);
        banner.Show(quest.QuestName, quest.QuestNum, placeImageId);
        enemyIcons.Show(enemies, IconRow.ShowEnemy);
        recommendPowerText.Value = $"{quest.RecommendParam}";
        var rewards = MasterData.GetMQuestReward(quest.RewardId);
        FirstTimeClearBonusIcon.Node.Parent!.ActiveSelf = rewards is not null;
        FirstTimeClearBonusIcon.Show(rewards.Rewards().FirstOrDefault(), quest.IsClear);
    }

    public void ShowAssist(bool isTaken)
    {
        friendAssist.ActiveSelf = isTaken;
        noAssist.ActiveSelf = !isTaken;
    }

    /// <param name="remainTries">Below 0 where there is no limit.</param>
    public void SetCosts(int remainTries)
    {
        stamina.Node.ActiveSelf = quest.NeedStamina > 0;
        stamina.Show(LocalUser.Instance.Stamina.CurrentValue, quest.NeedStamina);
        tries.Node.ActiveSelf = remainTries >= 0;
        if (remainTries == 0)
            tries.ShowNone();
        else
            tries.Show(remainTries, cost: 1);
    }

    public void SetPartyInfo(int deckNum)
    {
        var power = partyBonusRate = 0;
        foreach (var (card, row) in CharacterIcons.Zip(LocalUser.Instance.GetDeckCharactersByNumber(deckNum)))
        {
            var unit = new DeckCharacterData(row);
            var rate = quest.EventId > 0 ? CharaMenuUtility.GetDeckUnitSpecialRate(row, quest.EventId) : 0;
            card.Show(unit.CharacterData, unit.Power, rate);
            partyBonusRate += rate;
            power += unit.Power;
        }
        totalPowerText.ShowPower(power, quest.RecommendParam);
        // Who only presses on would lose the battle and its stamina.
        BattleButton.Costs = power < quest.RecommendParam;
        deckPointer.Show(deckNum);
        SetBonusRate();
    }

    public void SetFriendCharaterIcon(Friend? friend)
    {
        var lent = friend?.FriendCharacter is null ? null : FriendSortModel.CharaData(friend);
        friendBonusRate = lent is not null && quest.EventId > 0
            ? CharaMenuUtility.GetCharacterSpecialRate(lent.Character_ID, quest.EventId)
            : 0;
        FriendCharacterIcon.Show(lent, lent?.Power ?? 0, friendBonusRate);
        friendName.SetLiteral(lent is null ? "" : friend!.Name);
        SetBonusRate();
    }

    void SetBonusRate()
    {
        var total = partyBonusRate + friendBonusRate;
        bonusButton.ActiveSelf = total > 0;
        totalBonusRateText.Value = $"{total}%";
    }
}
