using Nerith.Api.DataUserDeck;
using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_FORMED = "ViewNew/UI_sub_FormationAutoFormed";

    /// <summary>
    /// Shows a deck as it was and as it has been formed automatically. Emits false if the player wants the former one back.
    /// </summary>
    public Observable<bool> AddFormedDialog(IReadOnlyList<Deck> former, IReadOnlyList<Deck> formed) =>
        Ask<FormedDialogView>(PATH_DIALOG_FORMED, view => view.Set(former, formed)).IsYes();
}

public sealed class FormedDialogView : ResponseDialogView
{
    [Authored] readonly List<ItemIcon> former = [], formed = [];
    [Authored] readonly Text formerPower = null!, formedPower = null!;

    public void Set(IReadOnlyList<Deck> before, IReadOnlyList<Deck> after)
    {
        Show(before, former, formerPower);
        Show(after, formed, formedPower);
    }

    static void Show(IReadOnlyList<Deck> rows, List<ItemIcon> icons, Text power)
    {
        foreach (var (index, icon) in icons.Index())
        {
            var owned = LocalUser.Instance.GetTUserCharacterInventoryByCharaId(rows.ElementAtOrDefault(index)?.CharacterId ?? 0);
            icon.Node.ActiveSelf = owned is not null;
            if (owned is not null)
                icon.SetItem(owned);
        }
        power.Value = $"{LocalUser.Instance.Units.Power(rows):N0}";
    }
}
