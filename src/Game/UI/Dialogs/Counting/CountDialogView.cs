namespace Nerith.General;

/// <summary>
/// The view of dialogs in which the player chooses an amount by four buttons. Derived classes show its cost and result.
/// </summary>
public abstract class CountDialogView : DialogView
{
    [Authored] readonly Text amountText = null!, limitText = null!;
    [Authored] readonly Text shortage = null!;
    [Authored] readonly Button btnMinuses = null!, btnMinus = null!;
    [Authored] readonly Color defaultAmountColor = Color.Parse("#314252"), maxAmountColor = Color.Parse("#FD6802");

    [Authored] public Button BtnPlus { get; } = null!;
    [Authored] public Button BtnPluses { get; } = null!;
    [Authored] public Button BtnOk { get; } = null!;

    public int Amount { get; private set; }

    public int Limit { get; private set; }

    /// <summary>The name of what the player needs more of if not even one is possible.</summary>
    protected string Missing { get; set; } = "";

    /// <summary>The lowest amount.</summary>
    protected abstract int Least { get; }

    /// <summary>
    /// Whether the amount is drawn in the colour of a maximum, which is orange; by default once it reaches the limit.
    /// </summary>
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

    /// <summary>
    /// Shows that not even one is possible, and why: hides the limit and gives OK the disabled look. OK can still be
    /// pressed, to tell more.
    /// </summary>
    public void ShowShortage()
    {
        shortage.Node.ActiveSelf = true;
        shortage.Value = $"{Missing}が足りません";
        limitText.Value = "";
        (BtnOk as UI.ButtonEx)?.SetDisabledColor();
    }

    /// <summary>Sets the limit and shows the first amount. Derived classes call it at the end of their set-up.</summary>
    protected void Count(int startValue, int limitValue)
    {
        Limit = Math.Max(limitValue, 0);
        limitText.Value = $"/ {Limit}";
        ChangeAmount(startValue);
    }

    /// <summary>Keeps an amount between the lowest one and the limit. If the limit is lower, it wins.</summary>
    protected virtual int Bounded(int value) => Math.Min(Math.Max(value, Least), Limit);

    /// <summary>Shows the cost and the result of the present amount.</summary>
    protected abstract void ShowOutcome();
}
