using Google.Protobuf;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;
using Nerith.Api.User;
using static Nerith.General.eRewardTypes;

namespace Nerith.UI;

/// <summary>
/// Works out what the player has gained by an answer. The server sends new totals, so call this before they are merged
/// into <see cref="LocalUser"/>.
/// </summary>
public static class Gains
{
    /// <summary>
    /// Compares the totals in the answer with those in <see cref="LocalUser"/>, and lists all that has grown.
    /// </summary>
    public static GeneralViewRewards.AwakeData ReceiveCalc(IMessage answer)
    {
        var user = LocalUser.Instance;
        var gains = new GeneralViewRewards.AwakeData
        {
            InPresentBox = answer.Descriptor.FindFieldByName("is_add_present_box")?.Accessor.GetValue(answer) is true
        };
        foreach (var card in answer.Records<TUserCardInventory>())
            Add(Card, card.CardId, Copies(card), Copies(user.GetTUserCardInventoryByCardId(card.CardId)));
        foreach (var character in answer.Records<TUserCharacterInventory>())
        {
            var held = user.GetTUserCharacterInventoryByCharaId(character.CharacterId);
            Add(Character, character.CharacterId, Copies(character), Copies(held));
            Add(Fragment, character.CharacterId, character.Fragment, held?.Fragment);
        }
        foreach (var ticket in answer.Records<TUserGachaTicketInventory>())
            Add(GachaTicket, ticket.GachaTicketId, ticket.Quantity,
                user.GetTUserGachaTicketInventory(ticket.GachaTicketId)?.Quantity);
        foreach (var item in answer.Records<TUserItemInventory>())
            Add(Item, item.ItemId, item.Quantity, user.GetTUserItemMaterialQuantity(item.ItemId));
        foreach (var material in answer.Records<TUserWeaponMaterialInventory>())
            Add(WeaponMaterial, material.WeaponMaterialId, material.Quantity,
                user.GetTUserWeaponMaterialInventoryByMaterialId(material.WeaponMaterialId)?.Quantity);
        foreach (var weapon in answer.Records<TUserWeaponInventory>().Where(weapon => user.GetTUserWeaponInventory(weapon.Id) is null))
            gains.Add(Weeapon, weapon.WeaponId, 1);
        foreach (var title in answer.Records<TUserTitleInventory>().Where(title => user.GetTUserTitleInventory(title.Id) is null))
            gains.Add(eRewardTypes.Title, title.TitleId, 1);
        foreach (var purse in answer.Records<UserData>())
        {
            Add(Money, 0, purse.Money, user.Gold.CurrentValue);
            Add(RankMedal, 0, purse.Medal, user.Medal.CurrentValue);
            Add(FriendPoint, 0, purse.FriendPoint, user.FriendPoint.CurrentValue);
            Add(Crystal, GameDefine.FREE_CRYSTAL_ID, purse.FreeCrystal, user.FreeCrystal.CurrentValue);
            Add(Crystal, GameDefine.PAY_CRYSTAL_ID, purse.PaidCrystal, user.PaidCrystal.CurrentValue);
        }
        return gains;

        void Add(eRewardTypes type, int id, int total, int? held)
        {
            var gain = total - (held ?? 0);
            if (gain > 0)
                gains.Add(type, id, gain);
        }
    }

    /// <summary>Removes the rewards of the season pass, which are shown on a screen of their own.</summary>
    public static GeneralViewRewards.AwakeData CalcTier(GeneralViewRewards.AwakeData gains, IEnumerable<TierReward> tiers)
    {
        foreach (var reward in tiers.SelectMany(static tier => tier.RewardList))
            gains.Subtract((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity);
        return gains;
    }

    /// <summary>
    /// How often the player has got a card. Every copy after the first was turned into a limit break.
    /// </summary>
    static int Copies(TUserCardInventory? card) => card is null ? 0 : 1 + card.LimitBreakTimes;

    /// <summary>1 if the player owns the character, 0 if the record exists only for her pieces.</summary>
    static int Copies(TUserCharacterInventory? character) => character is { GetAt: not "" } ? 1 : 0;
}
