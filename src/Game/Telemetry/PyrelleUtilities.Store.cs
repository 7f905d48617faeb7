/*
 * Reports presents received, purchases and gacha draws as analytics events. The first two pass the
 * lists of their answers to the shared blocks of AnalyticsEvent. GachaDraw sorts the drawn things
 * by type with Drawn, and takes costs and fragments from the difference between LocalUser and the
 * answer. All three need the old values, so they must run before the merge.
 */
using Nerith.Api.DataResult;
using ResponseDraw = Nerith.Api.Gacha.ResponseDraw;

namespace Nerith.General;

// Events of getting things.
public static partial class PyrelleUtilities
{
    /// <summary>The item that stands in for fragments of any character.</summary>
    const int GeneralPiece = 900;

    public static void PresentReceive(Api.Presentbox.ResponseReceive got) =>
        Post("present_receive", e => e.UserInfo(got.UserData)
        .Spoils(got.TUserCardInventoryList, got.TUserCharacterInventoryList, got.TUserHeroineInventoryList,
            got.TUserItemInventoryList)
        .WeaponInventoryInfo(got.TUserWeaponInventoryList).GachaTicketInventoryInfo(got.TUserGachaTicketInventoryList)
        .ScenarioInventoryInfo(got.TUserScenarioInventoryList));

    /// <summary>
    /// The empty list is that of the heroines, so this event has no heroine fields.
    /// </summary>
    public static void ShopBuy(Api.Shop.ResponseBuy got) => Post("shop_buy", e => e.UserInfo(got.UserData)
        .Spoils(got.TUserCardInventoryList, got.TUserCharacterInventoryList, [], got.TUserItemInventoryList)
        .WeaponInventoryInfo(got.TUserWeaponInventoryList).GachaTicketInventoryInfo(got.TUserGachaTicketInventoryList));

    public static void GachaDraw(int gachaId, ResponseDraw draw) => Post("gacha", e =>
    {
        var user = LocalUser.Instance;
        var characters = Drawn(draw, eRewardTypes.Character);
        // Counts only general pieces attached to drawn characters: extras of 10 and 5 give 15, and
        // none give 0.
        var pieces = characters.SelectMany(static drawn => drawn.ExtendsDataList)
            .Where(static extra => extra is { RewardType: (int)eRewardTypes.Item, RewardId: GeneralPiece })
            .Sum(static extra => extra.Quantity);
        // When characters, cards and items were all drawn, these 16 fields and the nine general
        // ones fill the event exactly. Costs are old minus new: 3000 free crystals in LocalUser
        // and 2700 in the answer give 300.
        return e.SetFormat("gacha_id", gachaId).SetFormat("gacha_name", "").SetFormat("roll_num", draw.ResultList.Count)
            .Columns(characters, ("chara_ids", IdOf), ("chara_flags", FlagOf),
                ("fragment_quantity", drawn => FragmentsGained(draw, drawn)))
            .Columns(Drawn(draw, eRewardTypes.Card), ("card_ids", IdOf), ("card_flags", FlagOf))
            .SetFormat("piece", pieces)
            .Columns(Drawn(draw, eRewardTypes.Item), ("item_ids", IdOf), ("item_flags", FlagOf),
                ("item_quantities", drawn => drawn.ResultData.Quantity))
            .SetFormat("ticket_id", draw.TUserGachaTicketInventoryList.LastOrDefault()?.GachaTicketId ?? 0)
            .SetFormat("money", user.Gold.CurrentValue - draw.UserData.Money)
            .SetFormat("free_crystal", user.FreeCrystal.CurrentValue - draw.UserData.FreeCrystal)
            .SetFormat("paid_crystal", user.PaidCrystal.CurrentValue - draw.UserData.PaidCrystal);

        static object IdOf(DisplayData drawn) => drawn.ResultData.RewardId;
        static object FlagOf(DisplayData drawn) => drawn.IsNew == 1 ? 1 : 0;
    });

    /// <summary>
    /// One result can show several things, so the lists are flattened first. An entry without
    /// ResultData fails the comparison and drops out, so callers can read ResultData without a
    /// check.
    /// </summary>
    static List<DisplayData> Drawn(ResponseDraw draw, eRewardTypes type) =>
        [.. draw.ResultList.SelectMany(static result => result.DisplayList)
            .Where(drawn => drawn.ResultData?.RewardType == (int)type)];

    static int FragmentsGained(ResponseDraw draw, DisplayData drawn)
    {
        var id = drawn.ResultData.RewardId;
        var after = draw.TUserCharacterInventoryList.FirstOrDefault(character => character.CharacterId == id)?.Fragment;
        var before = drawn.IsNew == 1 ? 0 : LocalUser.Instance.GetTUserCharacterInventoryByCharaId(id)?.Fragment;
        // The subtraction comes before ??, so an unknown side gives 0. With 20 before and 50 after
        // the gain is 30, that of the whole draw; a new character counts from 0.
        return after - before ?? 0;
    }
}
