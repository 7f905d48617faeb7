using Nerith.Api.Exchange;
using Nerith.UI;

namespace Nerith.General;

public static partial class UnusedDialogs
{
    public const string PATH_DIALOG_EXCHANGE_AMOUNT = "Prefabs/UIparts/UI_NumSelectExchange";

    extension(Dialog dialogs)
    {
        /// <summary>Asks how often to take an exchange. The dialog shows the offer as the exchange list does.</summary>
        public Observable<DialogResponse> AddExchangeStepDialog(Exchange data, Action<DialogResponse, int>? decide) =>
            dialogs.AskCount<ExchangeAmountDialogView>(PATH_DIALOG_EXCHANGE_AMOUNT, view => view.Set(data), decide, startValue: 1);
    }
}

public sealed class ExchangeAmountDialogView : CountDialogView
{
    [Authored] readonly ExchangeItemSheet itemSheet = null!;

    protected override int Least => 1;

    public void Set(Exchange data)
    {
        itemSheet.Set(data);
        Count(Least, ExchangeItemSheet.GetLimitAmount(data));
        BtnOk.Interactable = Limit >= Least;
    }

    /// <summary>If the player can take none, the amount is still 1, so that the cost is shown.</summary>
    protected override int Bounded(int value) => Math.Max(Math.Min(value, Limit), Least);

    protected override void ShowOutcome() => itemSheet.SetAmount(itemSheet.Data!, Amount);
}
