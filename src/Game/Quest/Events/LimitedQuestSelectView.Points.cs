/*
 * Fills in what surrounds the event's map and connects its buttons. SetEventInfo loads the point
 * rewards that SetUserEventData hands to the purse, so it has to run first, and both need mEvent
 * from Init. The mission and shop screens are opened through Visit, which refreshes the purse when
 * they close.
 */
using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

// The parts around an event's map: the picture, the player's points and medals, the missions and the shop.
public sealed partial class LimitedQuestSelectView
{
    [Authored] readonly Text eventTitleText = null!, eventMissionText = null!;
    [Authored] readonly EventPurse purse = null!;
    [Authored] readonly EventScenery scenery = null!;
    [Authored] readonly ItemIcon eventMissionIcon = null!;
    [Authored] readonly PrefabSwitch air = null!;
    [Authored] readonly Button rewardListButton = null!, eventMissionButton = null!;
    [Authored] readonly Button eventShopButton = null!, bonusCardButton = null!;

    List<MEventPointReward> rewards = [];

    public void SetUserEventData() => purse.Show(mEvent.Id, rewards.Select(static row => new PointReward(row)));

    void SetEventInfo()
    {
        // The story chapter's name goes first; an event without a chapter shows its own name.
        eventTitleText.Value = MasterData.GetMEventStoryChapterAll()
            .FirstOrDefault(row => row.EventId == mEvent.Id)?.Name ?? mEvent.Name;
        scenery.Show(mEvent);
        air.Init(mEvent.Type == (int)eEventTypes.MarathonA ? 0 : 1);
        eventMissionIcon.SetItem(mEvent.Type);
        // The slashes are quoted because a bare one would become the culture's own date separator.
        eventMissionText.Value =
            string.Format(Word.UNTIL_DATE, $"{GameCalendar.Parse(mEvent.EndAt):yyyy'/'MM'/'dd}");
        rewards = [.. MasterData.Tables.PointRewardsOf(mEvent.Id)];
    }

    void SetButtonAction()
    {
        // The rewards and points are read at the click, so the button can be connected before they
        // are loaded.
        rewardListButton.Clicked.Subscribe(_ => MainCanvas.AddLimitedQuestRewardView(new(rewards, purse.Points))).AddTo(this);
        bonusCardButton.Clicked.Subscribe(_ => MainCanvas.AddBonusCardView(new(mEvent.Id, IsShowFormed: false))).AddTo(this);
        eventMissionButton.Clicked.Subscribe(_ => OpenMissions()).AddTo(this);
        eventShopButton.Clicked.Subscribe(_ => OpenShop()).AddTo(this);
    }

    void OpenMissions() =>
        MissionData.Fetch(eMissionType.low, mEvent.Id).Subscribe(missions => Visit(MainCanvas.AddLimitedMissionView(missions))).AddTo(this);

    /// <summary>
    /// The shop opens only when the response has arrived, with the goods listed in it.
    /// </summary>
    void OpenShop() => API.ShopGet(mEvent.Id).Subscribe(call => Visit(MainCanvas.AddEventPointShopView(
        new(mEvent.Id, new ShopData(call.Response.GoodsList, ShopCategoryType.EventPointShop))))).AddTo(this);

    /// <summary>Updates the player's points and medals when the screen closes.</summary>
    void Visit(UIView? screen) => screen?.BeforeClose += () => this.Alive()?.SetUserEventData();
}
