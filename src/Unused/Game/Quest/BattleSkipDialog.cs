/*
 * Adds a yes-or-no question about skipping battles to Dialog. It opens the template at the path,
 * and SetParam fills in the four numbers before the answer is reduced to a bool.
 */
namespace Nerith.General;

public static partial class UnusedDialogs
{
    public const string PATH_DIALOG_BATTLE_SKIP = "Prefabs/Dialogs/BattleSkipDialog";

    extension(Dialog dialogs)
    {
        /// <summary>Asks whether to skip battles, with the costs in stamina and tickets and what is left.</summary>
        public Observable<bool> AddBattleSkipDialog(int afterStamina, int useStamina, int afterTicket, int useTicket) =>
            dialogs.Ask<BattleSkipDialogView>(PATH_DIALOG_BATTLE_SKIP,
                view => view.SetParam(afterStamina, useStamina, afterTicket, useTicket)).IsYes();
    }
}

public sealed class BattleSkipDialogView : DialogView
{
    [Authored] readonly Text afterStamina = null!, useStamina = null!, afterTicket = null!, useTicket = null!;

    /// <summary>
    /// All four are ints, so the compiler won't notice a swap: what is left comes before the cost,
    /// stamina before tickets.
    /// </summary>
    public void SetParam(int staminaLeft, int stamina, int ticketsLeft, int tickets)
    {
        // Groups the thousands and still shows zero: 12345 has a separator after 12, and 0 gives
        // 0.
        afterStamina.Value = $"{staminaLeft:#,0}";
        useStamina.Value = $"{stamina:#,0}";
        afterTicket.Value = $"{ticketsLeft:#,0}";
        useTicket.Value = $"{tickets:#,0}";
    }
}
