using Google.Protobuf;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserBattlepass;
using Nerith.Networking;

namespace Nerith.General;

public sealed partial class LocalUser
{
    /// <summary>
    /// The answer to a quest's end or skip has no records for tickets, titles and weapons. Where its rewards hold any,
    /// the inventories are asked for anew.
    /// </summary>
    public void FetchUnlistedSpoils(IMessage answer)
    {
        var drops = answer.Records<BattleResult>().SelectMany(static result => result.ResultList?.DisplayList ?? []);
        IEnumerable<int> types =
        [
            .. from reward in answer.Records<Api.DataReward.Reward>() select reward.RewardType,
            .. from tier in answer.Records<TierReward>() from reward in tier.RewardList select reward.RewardType,
            .. from drop in drops select drop.ResultData.RewardType
        ];
        if (types.Any(static type =>
            (eRewardTypes)type is eRewardTypes.GachaTicket or eRewardTypes.Title or eRewardTypes.Weeapon))
            API.UserGetInventories().Answered(UpdateInventory).Subscribe();
    }
}
