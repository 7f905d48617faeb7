using System.Globalization;

namespace Nerith.General;

public sealed record SelectAgeTypeDialogArgument(IReadOnlyList<MProductAge> MProductAges)
{
    /// <summary>The bracket that is selected when the dialog opens.</summary>
    public int DefaultID { get; init; } = MProductAges is [var first, ..] ? first.Id : 1;
}

/// <param name="SelectID">The chosen bracket; −1 if the player has cancelled.</param>
public sealed record SelectAgeTypeDialogResponse(DialogResponse Response = DialogResponse.Non, int SelectID = -1);

public sealed partial class Dialog
{
    public const string PATH_DIALOG_SELECT_AGE_TYPE = "ViewNew/UI_sub_parentalControl";

    /// <summary>Asks for the player's age bracket, which limits the purchases of a month.</summary>
    public Observable<SelectAgeTypeDialogResponse> AddSelectAgeTypeDialog(SelectAgeTypeDialogArgument argument) =>
        Ask<SelectAgeTypeDialogView, SelectAgeTypeDialogResponse>(PATH_DIALOG_SELECT_AGE_TYPE, view =>
            view.OnAwake(argument),
            static (view, response) =>
                new(response, response == DialogResponse.Yes ? view.CurrentToggle!.MProductAge.Id : -1));
}

/// <summary>A row for each age bracket. OK is disabled until one is selected.</summary>
public sealed class SelectAgeTypeDialogView : DialogView
{
    [Authored] readonly SelectAgeTypeDialogToggle bracket = null!;
    [Authored] readonly Button btnOk = null!;

    public SelectAgeTypeDialogToggle? CurrentToggle { get; private set; }

    public void OnAwake(SelectAgeTypeDialogArgument argument)
    {
        btnOk.Interactable = false;
        foreach (var age in argument.MProductAges)
        {
            var row = bracket.Another();
            row.OnAwake(age);
            row.Toggle.Changed.Where(static isOn => isOn).Subscribe(_ => Select(row)).AddTo(this);
            row.Toggle.IsOn = age.Id == argument.DefaultID;
        }
    }

    void Select(SelectAgeTypeDialogToggle row)
    {
        CurrentToggle = row;
        btnOk.Interactable = true;
    }
}

public sealed class SelectAgeTypeDialogToggle : Component
{
    const int NoUpperAge = 999, NoLimit = -1;

    [Authored] readonly Text ages = null!, explain = null!;

    public Toggle Toggle => Node.Get<Toggle>()!;

    public MProductAge MProductAge { get; private set; } = null!;

    public static string TitleOf(int lower, int upper)
    {
        if (lower == 0)
            return $"{upper + 1}歳未満";
        return upper == NoUpperAge ? $"{lower}歳以上" : $"{lower}～{upper}歳";
    }

    public static string Explain(int limit)
    {
        var unit = Environment.CurrentAppStoreType == Environment.AppStoreType.Orvex ? "Orvexポイント" : "円";
        return limit == NoLimit ? "制限なし" : string.Create(CultureInfo.InvariantCulture, $"月 {limit:N0}{unit}まで");
    }

    public void OnAwake(MProductAge age)
    {
        MProductAge = age;
        ages.Value = TitleOf(age.LowAge, age.UpperAge);
        explain.Value = Explain(age.PurchaseLimit);
    }
}
