/*
 * Sends single requests to the game server, with one class for each area. Public properties hold
 * the arguments, and a public method passes a request factory to the inherited Exe, which drops
 * the call while another request of that area is running. The factory runs at the press, so it
 * reads the property values of that moment. User changes are written to LocalUser before the
 * request is made, whereas the weapon requests write their answer back to LocalUser afterwards.
 */
using System.ComponentModel;
using Nerith.Battle;
using Nerith.Networking;
using static Nerith.Networking.API;

namespace Nerith.Test.Network;

/// <summary>
/// The four methods share the running flag of one instance: BattleEnd does nothing while
/// BattleStart still waits for its answer.
/// </summary>
public sealed class NetworkAPI_Battle : NetworkAPIBase
{
    public int battle_id { get; set; } = 1003;
    public int deck_no { get; set; } = 1;

    public void GetList() => Exe(QuestGet);
    /// <summary>
    /// The API qualifier is needed: inside this class the bare name means its own parameterless
    /// method, which hides the static import. BattleEnd needs it for the same reason.
    /// </summary>
    public void BattleStart() => Exe(() => API.BattleStart(battle_id, deck_no, retryFlag: 0));
    public void BattleEnd() => Exe(() => API.BattleEnd((int)BattleEndType.Lose, null, null));
    public void BattleTerminate() => Exe(MainquestTerminate);
}

public sealed class NetworkAPI_Card : NetworkAPIBase
{
    /// <summary>
    /// Entered by hand and sent as it stands, not worked out from the lists. The label is the table
    /// to read it from: each step doubles the cost, 375, 750, 1500, 3000, and an evolution costs
    /// 10000.
    /// </summary>
    [DisplayName("強化費用:1 => 375,2 => 750,3 => 1500,4 => 3000:進化費用 10000")] public int money { get; set; }
    [DisplayName("べースID")] public int base_inventory_id { get; set; }
    /// <summary>
    /// Grow and SkillGrow both send this list and the quantities, so what was entered for one is
    /// also sent by the other.
    /// </summary>
    [DisplayName("強化/進化")] public List<int> inventory_ids { get; set; } = [];
    public List<int> quantities { get; set; } = [];

    public void Grow() => Exe(() => CardGrow(base_inventory_id, money, inventory_ids, quantities));
    [DisplayName("Skill Grow")] public void SkillGrow() => Exe(() => CardUpgradeSkill(base_inventory_id, money, inventory_ids, quantities));
}

public sealed class NetworkAPI_Lesson : NetworkAPIBase
{
    public List<int> start_character_ids { get; set; } = [];
    public List<int> item_ids { get; set; } = [];
    public List<int> item_quantity_ids { get; set; } = [];

    public void GetList() => Exe(TrainingGet);
    public void StartLesson() => Exe(() => TrainingSetMember(start_character_ids));
    /// <summary>
    /// Sends TrainingCharge with the two item lists; start_character_ids plays no part in it.
    /// </summary>
    public void CancelLesson() => Exe(() => TrainingCharge(item_ids, item_quantity_ids));
}

public sealed class NetworkAPI_Mission : NetworkAPIBase
{
    public bool is_event { get; set; }
    /// <summary>
    /// The default of -1 claims all rewards at once, as the label says; enter an id to claim a
    /// single one.
    /// </summary>
    [DisplayName("-1で全受け取り")] public int mission_id { get; set; } = -1;

    public void Get() => Exe(() => MissionGet(is_event, eventId: 0));
    public void GetReward() => Exe(() => MissionReceive(mission_id));
}

public sealed class NetworkAPI_PvP : NetworkAPIBase
{
    /// <summary>
    /// This area has no request of its own: it sends the same UserGet as the user area.
    /// </summary>
    public void GetList() => Exe(UserGet);
}

public sealed class NetworkAPI_Shop : NetworkAPIBase
{
    public int shop_id { get; set; } = 1;

    public void Get() => Exe(() => ShopGet(eventId: 0));

    /// <summary>As in the shop itself, a payment that is still open is settled first.</summary>
    public void Buy() => Exe(() => PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, nameof(Buy))
        .SelectMany(_ => ShopBuy(shop_id, amount: 1)));
}

public sealed class NetworkAPI_User : NetworkAPIBase
{
    public string nickname { get; set; } = "";
    public int comment_id { get; set; } = 1;
    public int word1_id { get; set; } = 1;
    public int word2_id { get; set; }
    public string birthday { get; set; } = "";

    public void Get() => Exe(UserGet);
    public void Nickname() => Update(user => user.UpdateUserNickName(nickname));
    public void Birthday() => Update(user => user.UpdateUserBirthday(birthday));

    /// <summary>
    /// Both changes belong in one callback, because Update sends its request as soon as the
    /// callback returns.
    /// </summary>
    public void Comment() => Update(user =>
    {
        user.UpdateUserComment(comment_id);
        user.UpdateUserCommentWord(word1_id, word2_id);
    });

    /// <summary>The request takes the whole profile from the player's mirror.</summary>
    void Update(Action<LocalUser> change) => Exe(() =>
    {
        // Has to run before UserUpdate, which is given nulls and so carries no new value itself.
        // Being inside the factory, it is also skipped when Exe drops the press, and the mirror
        // then stays unchanged.
        change(LocalUser.Instance);
        return UserUpdate(name: null, nickname: null, commentId: null);
    });
}

public sealed class NetworkAPI_Weapon : NetworkAPIBase
{
    [DisplayName("強化費用: 1 => 375, 2 => 750, 3 => 1500, 4 => 3000")] public int money { get; set; }
    [DisplayName("べースID")] public int base_inventory_id { get; set; }
    [DisplayName("素材Id")] public List<int> material_inventory_ids { get; set; } = [];
    public List<int> material_quantity_ids { get; set; } = [];
    [DisplayName("売却Id")] public List<int> base_inventory_ids { get; set; } = [];

    /// <summary>
    /// The answer brings the user data, the items and the weapons after the growth; all three go
    /// into LocalUser so that the mirror follows the server.
    /// </summary>
    public void Grow() => Exe(() => WeaponGrow(base_inventory_id, money, material_inventory_ids, material_quantity_ids), static grown =>
    {
        LocalUser.Instance.UpdateUser(grown.Response.UserData);
        LocalUser.Instance.UpdateTUserItemInventory(grown.Response.TUserItemInventoryList);
        LocalUser.Instance.ReplaceTUserWeapon(grown.Response.TUserWeaponInventoryList);
    });

    public void Sell() => Exe(() => WeaponSell(base_inventory_ids), static sold =>
    {
        LocalUser.Instance.UpdateUser(sold.Response.UserData);
        LocalUser.Instance.UpdateTUserWeaponInventory(sold.Response.TUserWeaponInventoryList);
    });
}
