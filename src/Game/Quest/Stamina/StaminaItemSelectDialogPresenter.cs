/*
 * Lets the player spend items or crystals on stamina, or an item on the tries of a dungeon. A
 * click on a row goes through Use, which offers a shop if the player has too little and otherwise
 * asks for the amount. A confirmed amount becomes a request in Send, whose answer is merged into
 * LocalUser. Stamina recovery refreshes the list and leaves the dialog open, while dungeon
 * recovery and a visit to the shop close it. The public flags describe the outcome to the caller
 * and must be set before Answer.
 */
using Google.Protobuf;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Recovers stamina any number of times, or a dungeon's tries once. Without an item it offers the shop.</summary>
public sealed class StaminaItemSelectDialogPresenter : ItemSelectDialogPresenter
{
    /// <summary>
    /// The stamina that was missing when the dialog opened. It stays 0 for dungeons and is not
    /// lowered by later recoveries.
    /// </summary>
    int requireValue;
    /// <summary>
    /// True from the start of a request until its subscription ends, whether by success or failure.
    /// Meanwhile rows and dialog buttons do nothing.
    /// </summary>
    bool isWaitingForServer;

    public StaminaItemSelectDialogArgument Argument { get; private set; } = null!;

    public bool IsGotoShop { get; private set; }

    public bool IsCrystal { get; private set; }

    public bool IsRecovered { get; private set; }

    static int Stamina => LocalUser.Instance.Stamina.CurrentValue;

    static string DungeonTitle => string.Format(Word.DUNGEON_RECOVER_TITLE, DungeonQuestSelectView.GetDungeonName());

    /// <summary>
    /// Any other item type is handled as a dungeon recovery.
    /// </summary>
    bool IsStaminaMode => Argument.ItemType == Parameter.ItemType.RecoverStamina;

    /// <summary>The amount that is preselected, and the largest useful one.</summary>
    public static (int Start, int Limit) Offer(int stamina, int missing, int effect, int uses)
    {
        var room = Math.Max(GameDefine.STAMINA_UPPER_LIMIT - stamina, 0);
        // The limit rounds up, so the last use may pass the cap. With 70 missing, an effect of 50,
        // a room of 120 and 2 uses, the start is 70 / 50 + 1 = 2, and the limit is the smaller of
        // 2 and (120 + 49) / 50 = 3, so 2. An effect of 0 or less would break the division and
        // gives a limit of 0.
        return effect <= 0 ? (1, 0) : (missing / effect + 1, Math.Min(uses, (room + effect - 1) / effect));
    }

    public void OnAwake(StaminaItemSelectDialogArgument argument)
    {
        Argument = argument;
        View.Initialize(argument.ItemType, IsStaminaMode && argument.StaminaContext is { AddCrystal: true }, Click);
        // Param has two meanings: the stamina needed here, and the recoveries left today in the
        // dungeon's text below.
        if (IsStaminaMode)
            requireValue = Math.Max(argument.Param - Stamina, 0);
        else
            View.SetText(DungeonTitle, string.Format(Word.DUNGEON_RECOVER_MESSAGE, DungeonQuestSelectView.GetDungeonName(),
                argument.Param, Parameter.MAX_DUNGEON_RECOVERY_TIMES));
    }

    /// <summary>Does nothing during a request, whose result belongs to the answer.</summary>
    public override void ClickDialogButton(DialogResponse response)
    {
        if (!isWaitingForServer)
            base.ClickDialogButton(response);
    }

    void Click(ItemSelectElement row)
    {
        if (!IsCurrent || isWaitingForServer)
            return;
        UIManager.DestroyToast();
        Use(row).Subscribe().AddTo(this);
    }

    Observable<Unit> Use(ItemSelectElement row)
    {
        if (!row.IsHave)
            return NotHaveEvent(row);
        return IsStaminaMode ? ClickEventStaminaItem(row) : ClickEventDungeonItem(row);
    }

    Observable<Unit> ClickEventStaminaItem(ItemSelectElement row)
    {
        // The row of crystals has no MItem and uses the fixed effect. Its uses are whole steps: if
        // one cost 10, 35 crystals would give 3.
        var effect = row.MItem?.EffectValue ?? GameDefine.CRYSTAL_RECOVER_STAMINA;
        var (start, limit) = Offer(Stamina, requireValue, effect, row.Quantity / row.Step);
        return AskAmount(row, start, limit, amount =>
        {
            // Checked again on confirmation, against the stamina of that moment, so that nothing
            // is spent at the cap.
            if (Stamina >= GameDefine.STAMINA_UPPER_LIMIT || effect <= 0)
                UIManager.CreateToast(Word.OVER_RECOVER_STAMINA_TOAST);
            else if (row.MItem is { } item)
                Recover(item, amount);
            else
                RecoverByCrystal(amount);
        });
    }

    /// <summary>
    /// With no recoveries left today, only a notice appears. Otherwise the amount is fixed at 1, as
    /// one request recovers once.
    /// </summary>
    Observable<Unit> ClickEventDungeonItem(ItemSelectElement row) => Argument.Param != 0
        ? AskAmount(row, 1, 1, _ => RecoverDungeon())
        : Dialog.Instance.AddConfirmDialog(DungeonTitle, string.Format(Word.LIMIT_DUNGEON_RECOVER_DIALOG, "2595E2"),
            isOverDialog: true);

    Observable<Unit> NotHaveEvent(ItemSelectElement row) => row.MItem is null
        ? Dialog.Instance.AddCrystalInsufficiencyDialog(new(GameDefine.CRYSTAL_RECOVER_COST), isOverDialog: true)
            .IsYes().Where(static isYes => isYes).Do(_ => TransitionShopAction(isCrystal: true)).AsUnitObservable()
        : Dialog.Instance.AddYesNoDialog("", Word.TRANSITION_FORM_ITEM_SELECT, isOverDialog: true)
            .Where(static isYes => isYes).Do(_ => TransitionShopAction(isCrystal: false)).AsUnitObservable();

    static Observable<Unit> AskAmount(ItemSelectElement row, int start, int limit, Action<int> use) =>
        Dialog.Instance.AddAmountStaminaDialog(row.MItem is null ? Word.DIALOG_TILE_CONFIRM : Word.DIALOG_ITEM_SELECT_TITLE,
            row.MItem, row.Reward, row.Quantity, row.Step, start, limit, (response, amount) =>
            {
                if (response == DialogResponse.Yes && amount > 0)
                    use(amount);
            }, isOverDialog: true).AsUnitObservable();

    /// <summary>
    /// The request needs the id of the player's inventory entry, not that of the master item. The
    /// entry exists, because Use lets a row through only if its quantity is at least 1.
    /// </summary>
    void Recover(MItem item, int amount) =>
        Send(API.UseItem([(LocalUser.Instance.GetTUserItemInventoryFromItemID(item.Id)!.Id, amount)]),
            used => Recovered(used.Response));

    /// <summary>
    /// SelectMany sends the recovery only after the purchase process has delivered a result.
    /// </summary>
    void RecoverByCrystal(int amount) => Send(
        PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, "CrystalRecoverDialogResponse")
            .SelectMany(_ => API.RecoverStamina(amount)),
        bought => Recovered(bought.Response));

    void Recovered(IMessage answer)
    {
        // Read before the merge, so that the toast shows the real gain: from 40 to 90 it says 50.
        var before = Stamina;
        LocalUser.Instance.Merge(answer);
        UIManager.CreateToast(string.Format(null, Word.RECOVER_STAMINA_TOAST, Stamina - before));
        IsRecovered = true;
        if (IsAlive)
            View.UpdateList();
    }

    void RecoverDungeon() => Send(API.DungeonRecovery((int)QuestKind.Dungeons.DungeonType), recovery =>
    {
        // The callback runs before the merge, so it gets the new dungeons as its argument while
        // LocalUser still holds the old ones.
        Argument.OnUsed?.Invoke([.. recovery.Response.DungeonList]);
        LocalUser.Instance.Merge(recovery.Response);
        LocalUser.Instance.UpdateDungeonQuest(recovery.Response.DungeonList);
        IsRecovered = true;
        // Calls Answer directly, since ClickDialogButton would ignore the call: the waiting flag
        // is cleared only after this handler, when the request's subscription ends.
        if (IsAlive)
            Answer(DialogResponse.Yes);
    });

    /// <summary>The answer is applied even if the dialog has closed meanwhile, since the item is spent.</summary>
    void Send<T>(Observable<T> request, Action<T> apply)
    {
        // Set before subscribing, so that a request that ends at once still leaves the flag false.
        // The subscription is deliberately not bound to the dialog, unlike that in Click.
        isWaitingForServer = true;
        request.Do(onDispose: () => isWaitingForServer = false).Subscribe(apply);
    }

    void TransitionShopAction(bool isCrystal)
    {
        // The context belongs to the caller and outlives the dialog, which lets the caller open it
        // again after the shop.
        if (IsStaminaMode)
            Argument.StaminaContext?.IsOpenShopView = true;
        IsGotoShop = true;
        IsCrystal = isCrystal;
        Loading.Instance.Show(LoadingType.Tips);
        Answer(DialogResponse.Yes);
    }
}
