namespace Nerith.General;

/// <summary>A dialog in which the player counts: an amount between its bounds, four buttons, and what follows from the amount.</summary>
public abstract class CountDialogView : DialogView
{
    [Authored] readonly Text amountText = null!, limitText = null!;
    [Authored] readonly Button btnMinuses = null!, btnMinus = null!;
    [Authored] readonly Color defaultAmountColor = Color.Parse("#314252"), maxAmountColor = Color.Parse("#FD6802");

    [Authored] public Button BtnPlus { get; } = null!;
    [Authored] public Button BtnPluses { get; } = null!;
    [Authored] public Button BtnOk { get; } = null!;

    public int Amount { get; private set; }

    public int Limit { get; private set; }

    /// <summary>The buttons count down to here.</summary>
    protected abstract int Least { get; }

    /// <summary>Whether the amount stands out.</summary>
    protected virtual bool IsSetMaxAmountColor => Amount >= Limit;

    public void CountUp(int by) => ChangeAmount(Amount + by);

    public void CountDown(int by) => ChangeAmount(Amount - by);

    public void ChangeAmount(int value)
    {
        Amount = Bounded(value);
        amountText.Value = $"{Amount}";
        amountText.Color = IsSetMaxAmountColor ? maxAmountColor : defaultAmountColor;
        btnMinus.Interactable = btnMinuses.Interactable = Amount > Least;
        BtnPlus.Interactable = BtnPluses.Interactable = Amount < Limit;
        ShowOutcome();
    }

    /// <summary>Not even one can be had: the limit says nothing, and OK looks it but still tells what is missing.</summary>
    public void ShowShortage()
    {
        limitText.Value = "";
        (BtnOk as UI.ButtonEx)?.SetDisabledColor();
    }

    /// <summary>Ends a set-up.</summary>
    protected void Count(int startValue, int limitValue)
    {
        Limit = Math.Max(limitValue, 0);
        limitText.Value = $"/ {Limit}";
        ChangeAmount(startValue);
    }

    /// <summary>Where the bounds cross, the limit holds.</summary>
    protected virtual int Bounded(int value) => Math.Min(Math.Max(value, Least), Limit);

    /// <summary>Shows what the amount costs and brings.</summary>
    protected abstract void ShowOutcome();
}
