using Nerith.Api;
using Nerith.Api.DataResult;
using Nerith.Api.User;
using Nerith.Quests;
using Nerith.UI;
using static Nerith.Battle.DropView;

namespace Nerith.Battle;

// Makes the list of drops from a server's answer. Methods that take the player's record compare it with LocalUser, so they
// must be called before the answer is merged.
public sealed partial class ResultPresenter
{
    public static List<DropItem>? GetDropItemList(Api.DataResult.Result? result) => result is null ? null :
    [
        .. from entry in result.DisplayList
           let reward = entry.ResultData
           select new DropItem((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity)
           {
               DropRate = reward.DropRate, DropRarity = BattleResultUtility.GetDropRarity(entry.ReasonType)
           }
    ];

    /// <summary>
    /// The money that a victory has brought besides all that is told of one by one: the drops here, and on screens of their own the prizes
    /// of a first victory, of heroines and of the season pass.
    /// </summary>
    public static int GetBattleMoney(IVictoryAnswer end) =>
        GetBattleMoney(end.UserData, end.BattleResult?.ResultList?.DisplayList)
        - end.FirstResultList.Concat(end.HeroineRewardList)
            .Where(static reward => reward.RewardType == (int)eRewardTypes.Money).Sum(static reward => reward.Quantity)
        - end.TierRewardList.SelectMany(static tier => tier.RewardList)
            .Where(static reward => reward.RewardType == (int)eRewardTypes.Money).Sum(static reward => reward.Quantity);

    /// <summary>The money that the player has got in addition to the listed drops.</summary>
    public static int GetBattleMoney(UserData userData, IEnumerable<DisplayData>? displayList) =>
        userData.Money - User.Gold.CurrentValue - (displayList ?? []).Select(static entry => entry.ResultData)
            .Where(static reward => reward.RewardType == (int)eRewardTypes.Money).Sum(static reward => reward.Quantity);

    public static DropItem? ExchageBattleMoneyToDropItem(int monney) => monney < 1 ? null : new(eRewardTypes.Money, 0, monney);

    /// <param name="baseEP">The medals without the party's bonus.</param>
    public static DropItem? GetEventMedalDrop(int eventId, int medal, int baseEP) => medal < 1
        ? null
        : new(eRewardTypes.EventPoint, eventId, medal)
        {
            Text = medal > baseEP ? string.Format(Word.EVENT_BONUS_APPLY_TEXT, medal - baseEP) : ""
        };

    /// <summary>The medals of the current event. Null for a battle without event points.</summary>
    /// <param name="skipNum">The number of runs to which the answer belongs.</param>
    public static List<DropItem>? GetEventMedalDropList(UserData? resUserData, int battleId, int skipNum)
    {
        var baseEP = (MasterData.GetMBattle(battleId)?.EventPoint ?? 0) * skipNum;
        if (resUserData is null || baseEP < 1)
            return null;
        var eventId = QuestKind.EventId;
        var held = User.EventStatusList.FirstOrDefault(status => status.EventId == eventId)?.EventCurrency ?? 0;
        return
        [
            .. resUserData.EventStatusList.Where(status => status.EventId == eventId)
                .Select(status => GetEventMedalDrop(eventId, (int)(status.EventCurrency - held), baseEP)).OfType<DropItem>()
        ];
    }
}
