/*
 * Offers a month and a day without a year, and rebuilds the days whenever the month changes. The
 * choice is submitted only after a Yes.
 */
namespace Nerith.UI;

/// <summary>Asks for the player's birthday, and then for confirmation, since it can be set only once.</summary>
public sealed class UserProfileBirthdaySettingPresenter : UIPresenter
{
    /// <summary>
    /// A leap year, so that February offers 29 days.
    /// </summary>
    const int LeapYear = 2000, Months = 12;

    [Authored] readonly DropDown month = null!, day = null!;
    [Authored] readonly Button buttonOk = null!;

    protected override void OnAwake()
    {
        month.Options = Numbers(Months);
        // The value put in front fills the day list at once, before the player touches the month.
        month.Changed.Prepend(0).Subscribe(_ => SetDayList()).AddTo(this);
    }

    static List<string> Numbers(int count) => [.. Enumerable.Range(1, count).Select(static number => $"{number}")];

    void SetDayList() => day.Options = Numbers(DateTime.DaysInMonth(LeapYear, month.Value + 1));

    void Confirm()
    {
        // The lists count from 0: indexes 1 and 28 give 2/29.
        var newText = $"{month.Value + 1}/{day.Value + 1}";
        var question = $"以下の誕生日を設定します。\nよろしいですか？\n<color=#dc4c80>※一度設定すると変更できません。</color>\n{newText}";
        Dialog.Instance.AddYesNoDialog("誕生日設定　確認", question, costs: true).Where(static isYes => isYes)
            .Subscribe(_ => ProfileEdit.Submit(baseView, buttonOk, profile => profile.Birthday = newText, "誕生日を設定しました"))
            .AddTo(this);
    }
}
