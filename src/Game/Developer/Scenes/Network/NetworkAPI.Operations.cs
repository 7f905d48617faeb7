/*
 * Describes the server's operations area by area. An area class passes pairs of label and
 * operation to NetworkAPIBase, and the position of a pair is the index by which it is listed,
 * drawn and sent. An operation keeps its arguments in public properties and builds its request in
 * Send, which the base reaches through Exe and OnAwake. The weapon operations copy their answer
 * into LocalUser, and the user updates change LocalUser before they send; the other operations
 * drop the answer.
 */
using System.ComponentModel;
using Nerith.Battle;
using Nerith.Networking;
using static Nerith.Networking.API;

namespace Nerith.Test.Network;

/// <summary>
/// The order of the pairs fixes the indices: 0 is GetList, 1 BattleStart, 2 BattleEnd and 3
/// BattleTerminate, so Exe(2) reports the end of a battle. The operations are created once with the
/// area, which is why entered values last as long as it does.
/// </summary>
public sealed class NetworkAPI_Battle() : NetworkAPIBase(
    ("GetList", new NetworkAPI_Battle_GetList()), ("BattleStart", new NetworkAPI_Battle_Start()),
    ("BattleEnd", new NetworkAPI_Battle_End()), ("BattleTerminate", new NetworkAPI_Battle_Terminate()));

public sealed class NetworkAPI_Battle_GetList : NetworkAPITemplate
{
    /// <summary>
    /// AsUnitObservable drops the answer's content, so that requests with different answer types
    /// fit the one signature of Send.
    /// </summary>
    protected override Observable<Unit> Send() => QuestGet().AsUnitObservable();
}

public sealed class NetworkAPI_Battle_Start : NetworkAPITemplate
{
    public int battle_id { get; set; } = 1003;
    public int deck_no { get; set; } = 1;

    /// <summary>
    /// Runs at subscription, so it takes the battle and deck that are entered at the moment of the
    /// press.
    /// </summary>
    protected override Observable<Unit> Send() => BattleStart(battle_id, deck_no, retryFlag: 0).AsUnitObservable();
}

public sealed class NetworkAPI_Battle_End : NetworkAPITemplate
{
    /// <summary>
    /// The outcome is fixed to Lose and there are no properties, so nothing can be entered for this
    /// operation.
    /// </summary>
    protected override Observable<Unit> Send() => BattleEnd((int)BattleEndType.Lose, null, null).AsUnitObservable();
}

public sealed class NetworkAPI_Battle_Terminate : NetworkAPITemplate
{
    protected override Observable<Unit> Send() => MainquestTerminate().AsUnitObservable();
}

/// <summary>
/// The label is free text and needn't match the class name; the link between the two is the pair
/// alone.
/// </summary>
public sealed class NetworkAPI_Card() : NetworkAPIBase(
    ("Grow", new NetworkAPI_Card_Grow()), ("Skill Grow", new NetworkAPI_Card_SkillGrow()));

public sealed class NetworkAPI_Card_Grow : NetworkAPITemplate
{
    /// <summary>
    /// Not calculated from the quantities: whoever tests reads the cost from the label and enters
    /// it. The listed costs double at each step, from 375 for 1 to 3000 for 4; an evolution costs
    /// 10000.
    /// </summary>
    [DisplayName("強化費用:1 => 375,2 => 750,3 => 1500,4 => 3000:進化費用 10000")] public int money { get; set; }
    [DisplayName("べースID")] public int base_inventory_id { get; set; }
    [DisplayName("強化/進化")] public List<int> itemids { get; set; } = [];
    public List<int> quantities { get; set; } = [];

    protected override Observable<Unit> Send() =>
        CardGrow(base_inventory_id, money, itemids, quantities).AsUnitObservable();
}

/// <summary>
/// Has its own base, items and quantities, so values entered for Grow aren't carried over and must
/// be entered here again.
/// </summary>
public sealed class NetworkAPI_Card_SkillGrow : NetworkAPITemplate
{
    public int money { get; set; }
    [DisplayName("べースID")] public int base_inventory_id { get; set; }
    [DisplayName("強化/進化")] public List<int> itemids { get; set; } = [];
    public List<int> quantities { get; set; } = [];

    protected override Observable<Unit> Send() =>
        CardUpgradeSkill(base_inventory_id, money, itemids, quantities).AsUnitObservable();
}

/// <summary>
/// The labels speak of lessons while the operations are the training requests: CancelLesson, at
/// index 2, sends TrainingCharge.
/// </summary>
public sealed class NetworkAPI_Lesson() : NetworkAPIBase(
    ("GetList", new NetworkAPI_Training_Get()), ("StartLesson", new NetworkAPI_Training_Start()),
    ("CancelLesson", new NetworkAPI_Training_Charge()));

public sealed class NetworkAPI_Training_Get : NetworkAPITemplate
{
    protected override Observable<Unit> Send() => TrainingGet().AsUnitObservable();
}

public sealed class NetworkAPI_Training_Start : NetworkAPITemplate
{
    public List<int> character_ids { get; set; } = [];

    protected override Observable<Unit> Send() => TrainingSetMember(character_ids).AsUnitObservable();
}

public sealed class NetworkAPI_Training_Charge : NetworkAPITemplate
{
    /// <summary>
    /// Goes out together with item_quantity_ids as two separate lists, in the order in which they
    /// were entered.
    /// </summary>
    public List<int> item_ids { get; set; } = [];
    public List<int> item_quantity_ids { get; set; } = [];

    protected override Observable<Unit> Send() => TrainingCharge(item_ids, item_quantity_ids).AsUnitObservable();
}

public sealed class NetworkAPI_Mission() : NetworkAPIBase(
    ("Get", new NetworkAPI_Mission_Get()), ("GetReward", new NetworkAPI_Mission_Reward_Get()));

public sealed class NetworkAPI_Mission_Get : NetworkAPITemplate
{
    public bool is_event { get; set; }

    /// <summary>
    /// The toggle changes the flag alone; eventId is 0 with either setting.
    /// </summary>
    protected override Observable<Unit> Send() => MissionGet(is_event, eventId: 0).AsUnitObservable();
}

public sealed class NetworkAPI_Mission_Reward_Get : NetworkAPITemplate
{
    /// <summary>
    /// Left at -1, the request claims every reward, as the label says; any other value is sent as
    /// the id of one mission.
    /// </summary>
    [DisplayName("-1で全受け取り")] public int mission_id { get; set; } = -1;

    protected override Observable<Unit> Send() => MissionReceive(mission_id).AsUnitObservable();
}

public sealed class NetworkAPI_PvP() : NetworkAPIBase(("GetList", new NetworkAPI_PvP_GetList()));

public sealed class NetworkAPI_PvP_GetList : NetworkAPITemplate
{
    /// <summary>
    /// Sends the same request as the Get operation of the user area.
    /// </summary>
    protected override Observable<Unit> Send() => UserGet().AsUnitObservable();
}

public sealed class NetworkAPI_Shop()
    : NetworkAPIBase(("Get", new NetworkAPI_Shop_Get()), ("Buy", new NetworkAPI_Shop_Buy()));

public sealed class NetworkAPI_Shop_Get : NetworkAPITemplate
{
    protected override Observable<Unit> Send() => ShopGet(eventId: 0).AsUnitObservable();
}

/// <summary>As in the shop itself, a payment that is still open is settled first.</summary>
public sealed class NetworkAPI_Shop_Buy : NetworkAPITemplate
{
    public int shop_id { get; set; } = 1;

    /// <summary>
    /// ShopBuy is called from SelectMany, thus not before the payment step has yielded a value. If
    /// that step fails or ends without one, no purchase is sent.
    /// </summary>
    protected override Observable<Unit> Send() =>
        PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, nameof(OnAwake))
        .SelectMany(_ => ShopBuy(shop_id, amount: 1)).AsUnitObservable();
}

public sealed class NetworkAPI_User() : NetworkAPIBase(
    ("Get", new NetworkAPI_UserGet()), ("Nickname", new NetworkAPI_UserNickname()),
    ("Comment", new NetworkAPI_UserComment()), ("Birthday", new NetworkAPI_UserBirthday()));

public sealed class NetworkAPI_UserGet : NetworkAPITemplate
{
    protected override Observable<Unit> Send() => UserGet().AsUnitObservable();
}

/// <summary>Changes the player's record on this device, from which the request takes the whole profile.</summary>
public abstract class NetworkAPI_UserUpdate : NetworkAPITemplate
{
    /// <summary>
    /// Must finish its changes before it returns, since Send makes the request directly afterwards.
    /// </summary>
    protected abstract void Change(LocalUser user);

    protected override Observable<Unit> Send()
    {
        // Comes first because UserUpdate receives nulls and takes the profile from this same
        // instance; the other way round, the new value would miss the request.
        Change(LocalUser.Instance);
        return UserUpdate(name: null, nickname: null, commentId: null).AsUnitObservable();
    }
}

public sealed class NetworkAPI_UserNickname : NetworkAPI_UserUpdate
{
    public string nickname { get; set; } = "";

    protected override void Change(LocalUser user) => user.UpdateUserNickName(nickname);
}

public sealed class NetworkAPI_UserComment : NetworkAPI_UserUpdate
{
    public int comment_id { get; set; } = 1;
    public int word1_id { get; set; } = 1;
    public int word2_id { get; set; }

    /// <summary>
    /// Two calls, but one request: comment and words are both in the record before Send goes on.
    /// With the defaults that is comment 1 with the words 1 and 0.
    /// </summary>
    protected override void Change(LocalUser user)
    {
        user.UpdateUserComment(comment_id);
        user.UpdateUserCommentWord(word1_id, word2_id);
    }
}

public sealed class NetworkAPI_UserBirthday : NetworkAPI_UserUpdate
{
    public string birthday { get; set; } = "";

    protected override void Change(LocalUser user) => user.UpdateUserBirthday(birthday);
}

public sealed class NetworkAPI_Weapon()
    : NetworkAPIBase(("Grow", new NetworkAPI_Weapon_Grow()), ("Sell", new NetworkAPI_Weapon_Sell()));

public sealed class NetworkAPI_Weapon_Grow : NetworkAPITemplate
{
    [DisplayName("強化費用: 1 => 375, 2 => 750, 3 => 1500, 4 => 3000")] public int money { get; set; }
    [DisplayName("べースID")] public int base_inventory_id { get; set; }
    [DisplayName("素材Id")] public List<int> materials { get; set; } = [];
    public List<int> quantities { get; set; } = [];

    /// <summary>
    /// The callback copies user data, items and weapons from the answer, as a growth touches all
    /// three. It is part of the returned sequence, so it takes effect when OnAwake subscribes.
    /// </summary>
    protected override Observable<Unit> Send() =>
        WeaponGrow(base_inventory_id, money, materials, quantities).Answered(static grown =>
    {
        LocalUser.Instance.UpdateUser(grown.UserData);
        LocalUser.Instance.UpdateTUserItemInventory(grown.TUserItemInventoryList);
        LocalUser.Instance.ReplaceTUserWeapon(grown.TUserWeaponInventoryList);
    });
}

public sealed class NetworkAPI_Weapon_Sell : NetworkAPITemplate
{
    [DisplayName("売却Id")] public List<int> materials { get; set; } = [];

    /// <summary>
    /// A sale takes no items, so user data and weapons are all that is copied back.
    /// </summary>
    protected override Observable<Unit> Send() => WeaponSell(materials).Answered(static sold =>
    {
        LocalUser.Instance.UpdateUser(sold.UserData);
        LocalUser.Instance.UpdateTUserWeaponInventory(sold.TUserWeaponInventoryList);
    });
}
