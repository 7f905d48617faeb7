using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_BOOST = "ViewNew/UI_Sub_HeroineBoostInfo";

    /// <summary>
    /// Explains the growth boost; true for OK, which without a running boost means that the player wants to buy one.
    /// </summary>
    public Observable<bool> AddBoostGrowthDialog(BoostGrowthDialogArgument argument, bool isOverDialog = false) =>
        Ask<BoostGrowthDialogPresenter>(PATH_DIALOG_BOOST, dialog => dialog.OnAwake(argument), Over(isOverDialog)).IsYes();
}

/// <summary>The player's boost at the moment when this is made.</summary>
public sealed class BoostGrowthDialogArgument
{
    public BoostGrowthDialogArgument() : this(LocalUser.Instance.AccelerationAt.CurrentValue) { }

    /// <param name="endsAt">Plain Unix seconds; 0 for a player who has never had one.</param>
    public BoostGrowthDialogArgument(long endsAt) =>
        (IsPurchesed, RemainedTime) = (endsAt != 0, TimeEx.SecondsUntil(endsAt));

    public bool IsPurchesed { get; }

    public bool IsPurchasing => RemainedTime > 0;

    /// <summary>The seconds for which the boost still runs; 0 once it has ended.</summary>
    public long RemainedTime { get; }
}

public sealed class BoostGrowthDialogPresenter : DialogPresenter
{
    [Authored] readonly BoostGrowthDialogView view = null!;

    public void OnAwake(BoostGrowthDialogArgument argument)
    {
        view.Init(argument);
        // While a boost runs there is nothing to decline.
        if (argument.IsPurchasing)
            SetBackgroundAction(() => Answer(DialogResponse.Yes));
    }
}

public sealed class BoostGrowthDialogView : DialogView
{
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Text remaining = null!;

    public void Init(BoostGrowthDialogArgument argument)
    {
        uiSwitch.SetMode(argument.IsPurchasing ? SwitchMode.PatternA : SwitchMode.PatternB);
        remaining.Value = argument.IsPurchasing ? TimeUtility.GetStringRemainingDays(argument.RemainedTime) : "";
    }
}
