using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_NEW_CHARACTER = "ViewNew/UI_sub_GachaResultChara";

    /// <summary>Announces a character who has just joined, with her icon.</summary>
    public Observable<Unit> AddNewCharacterDialog(string titleText, string mainText, int characterId,
        string confirmText = "OK", Action? closed = null, bool isOverDialog = false) =>
        Ask<CommonDialogPresenter>(PATH_DIALOG_NEW_CHARACTER, dialog =>
        {
            dialog.OnAwake(new() { Title = titleText, Text = new(mainText), OK = new(confirmText) });
            dialog.SetBackgroundAction(dialog.ClickOK);
            var icon = dialog.Node.Below<ItemIcon>()!;
            icon.SetItem(characterId);
            icon.LongClick = null;
        }, Over(isOverDialog), closed).AsUnitObservable();
}
