using Nerith.Api;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserFriend;
using Nerith.Battle;
using static Nerith.Battle.DropView;
using static Nerith.Battle.ResultPresenter;

namespace Nerith.UI;

/// <summary>The drops of a skip.</summary>
public sealed class QuestSkipRewardResultPresenter : UIPresenter<QuestSkipRewardResultPresenter.Context>
{
    /// <summary>Compares the answer with <see cref="LocalUser"/>, so it must be created before the answer is merged.</summary>
    /// <param name="returnEvent">Called at the end, with true if the player goes to the limited shop.</param>
    public sealed class Context(IVictoryAnswer response, int battleId, int skipNum, Action<bool> returnEvent)
    {
        public bool IsOpenLimitedShop { get; } =
            ResumeSettings.Instance.OpenLimitedShopCount.Value < response.UserData.OpenLimitedCount;

        public IReadOnlyList<DropItem> DropItemList { get; } =
        [
            .. GetDropItemList(response.BattleResult?.ResultList) ?? [],
            .. GetDropItemList(response.EventResultList) ?? [],
            .. GetEventMedalDropList(response.UserData, battleId, skipNum) ?? [],
            .. Money(response)
        ];

        public TierData TierData { get; } = new TierData().Set(response.UserData);
        public IReadOnlyList<TierReward> BattlePassReward { get; } = response.TierRewardList;
        public Friend? Friend { get; } = response.FriendReward?.Friend;
        public Action<bool> ReturnEvent => returnEvent;

        static DropItem[] Money(IVictoryAnswer response) =>
            ExchageBattleMoneyToDropItem(GetBattleMoney(response)) is { } money ? [money] : [];
    }

    [Authored] readonly QuestSkipRewardResultView view = null!;

    protected override void OnAwake(Context data) => view.Init(data);
}

/// <summary>The drops that a skip has brought.</summary>
public sealed class QuestSkipRewardResultView : UIView
{
    [Authored] readonly DropView dropView = null!;

    public void Init(QuestSkipRewardResultPresenter.Context context)
    {
        dropView.Initialize(context.DropItemList, context.TierData, context.BattlePassReward, context.Friend, isGotoLimitedShop =>
        {
            context.ReturnEvent(isGotoLimitedShop);
            Close();
        });
        AfterOpen += () => dropView.Open(context.IsOpenLimitedShop);
    }
}
