using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserMission;
using Nerith.Api.Mission;
using Nerith.Api.User;

namespace Nerith.UI;

/// <summary>
/// Works out what missions have brought. The server answers with new totals, so both steps must run before its answer
/// goes into <see cref="LocalUser"/>.
/// </summary>
public abstract partial class ToggleGroupListView
{
    /// <summary>What the answers for one mission and for all of a tab have in common. The lists are the answer's own.</summary>
    public readonly record struct MissionResponseFormat(
        IList<TUserCardInventory> userCardInventories, IList<TUserCharacterInventory> userCharacterInventories,
        IList<TUserGachaTicketInventory> userGachaTicketInventories, IList<TUserItemInventory> userItemInventories,
        IList<TUserHeroineInventory> userHeroineInventories, IList<TUserWeaponInventory> userWeaponInventories,
        IList<TUserTitleInventory> userTitleInventories, UserData userData, bool isInPresentBox)
    {
        public MissionResponseFormat(ResponseReceive one) : this(
            one.TUserCardInventoryList, one.TUserCharacterInventoryList, one.TUserGachaTicketInventoryList, one.TUserItemInventoryList,
            one.TUserHeroineInventoryList, one.TUserWeaponInventoryList, one.TUserTitleInventoryList,
            one.UserData ?? new(), one.IsAddPresentBox)
        { }

        public MissionResponseFormat(ResponseAllReceive all) : this(
            all.TUserCardInventoryList, all.TUserCharacterInventoryList, all.TUserGachaTicketInventoryList, all.TUserItemInventoryList,
            all.TUserHeroineInventoryList, all.TUserWeaponInventoryList, all.TUserTitleInventoryList,
            all.UserData ?? new(), all.IsAddPresentBox)
        { }
    }

    /// <summary>A copy of the answer without what the season pass gave along with it, which is shown apart.</summary>
    public static ResponseReceive CalcTier(ResponseReceive response)
    {
        var copy = response.Clone();
        TakeOut(copy.TierRewardList, new MissionResponseFormat(copy));
        return copy;
    }

    public static ResponseAllReceive CalcTier(ResponseAllReceive response)
    {
        var copy = response.Clone();
        TakeOut(copy.TierRewardList, new MissionResponseFormat(copy));
        return copy;
    }

    /// <summary>Everything that the answer has more of than the player had.</summary>
    /// <param name="missionList">The missions as the screen showed them before.</param>
    public static GeneralViewRewards.AwakeData ReceiveCalc(
        MissionResponseFormat missionResponse, IEnumerable<MissionData> missionList, IReadOnlyList<MissionData> res_mission_list)
    {
        var (user, gains) = (LocalUser.Instance, new GeneralViewRewards.AwakeData { InPresentBox = missionResponse.isInPresentBox });
        foreach (var card in missionResponse.userCardInventories)
            if ((card.Rare - user.GetTUserCardInventoryByCardId(card.CardId)?.Rare ?? 1) is not 0 and var count)
                gains.Add(eRewardTypes.Card, card.CardId, count);
        foreach (var character in missionResponse.userCharacterInventories)
            if (user.GetTUserCharacterInventoryByCharaId(character.CharacterId) is { } held)
                gains.Add(eRewardTypes.Fragment, character.CharacterId, character.Fragment - held.Fragment);
            else
                gains.Add(eRewardTypes.Character, character.CharacterId, 1);
        foreach (var ticket in missionResponse.userGachaTicketInventories)
            gains.Add(eRewardTypes.GachaTicket, ticket.GachaTicketId, Gain(ticket));
        foreach (var item in missionResponse.userItemInventories)
            gains.Add(eRewardTypes.Item, item.ItemId, Gain(item));
        foreach (var weapon in missionResponse.userWeaponInventories)
            gains.Add(eRewardTypes.Weeapon, weapon.WeaponId, 1);
        foreach (var title in missionResponse.userTitleInventories)
            gains.Add(eRewardTypes.Title, title.TitleId, 1);
        if (missionResponse.userData.Money - user.Gold.CurrentValue is > 0 and var money)
            gains.Add(eRewardTypes.Money, 0, money);
        // No list of the answer tells of crystals; the missions that were taken do.
        foreach (var mission in missionList)
            if (MasterData.GetMMission(mission.MissionId) is { RewardType: (int)eRewardTypes.Crystal } row
                && WasTaken(mission, row, res_mission_list))
                gains.Add(eRewardTypes.Crystal, row.RewardId, row.RewardQuantity);
        return gains;
    }

    static void TakeOut(IEnumerable<TierReward> tiers, MissionResponseFormat totals)
    {
        foreach (var same in tiers.SelectMany(static tier => tier.RewardList)
            .GroupBy(static reward => (reward.RewardType, reward.RewardId)))
        {
            var (type, id, given) = ((eRewardTypes)same.Key.RewardType, same.Key.RewardId, same.Sum(static reward => reward.Quantity));
            if (type == eRewardTypes.Money)
                totals.userData.Money -= given;
            else if (type == eRewardTypes.Item && totals.userItemInventories.FirstOrDefault(row => row.ItemId == id) is { } item)
            {
                item.Quantity -= given;
                if (Gain(item) <= 0)
                    totals.userItemInventories.Remove(item);
            }
            else if (type == eRewardTypes.GachaTicket
                && totals.userGachaTicketInventories.FirstOrDefault(row => row.GachaTicketId == id) is { } ticket)
            {
                ticket.Quantity -= given;
                if (Gain(ticket) <= 0)
                    totals.userGachaTicketInventories.Remove(ticket);
            }
        }
    }

    static int Gain(TUserItemInventory total) => total.Quantity - LocalUser.Instance.GetTUserItemMaterialQuantity(total.ItemId);

    static int Gain(TUserGachaTicketInventory total) =>
        total.Quantity - (LocalUser.Instance.GetTUserGachaTicketInventoryByGachaTicketId(total.GachaTicketId)?.Quantity ?? 0);

    /// <summary>A mission that has been taken is marked so, or the next of its chain stands in its place.</summary>
    static bool WasTaken(MissionData before, MMission row, IReadOnlyList<MissionData> after) =>
        before.IsClear == 1 && (after.FirstOrDefault(mission => mission.MissionId == before.MissionId) is { } same
            ? before.IsReceipt == 0 && same.IsReceipt == 1
            : after.Any(mission => mission.MissionId == row.NextMissionId));
}
