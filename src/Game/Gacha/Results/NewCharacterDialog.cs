using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_NEW_CHARACTER = "ViewNew/UI_sub_GachaResultChara";

    /// <summary>
    /// Announces a character who has just joined, with her icon. Emits false if the player wants no more of these.
    /// </summary>
    /// <param name="skipText">The label of the button that skips the announcements that follow; null if none do.</param>
    public Observable<bool> AddNewCharacterDialog(string titleText, string mainText, int characterId,
        string confirmText = "OK", Action? closed = null, bool isOverDialog = false, string? skipText = null) =>
        Ask<CommonDialogPresenter>(PATH_DIALOG_NEW_CHARACTER, dialog =>
        {
            dialog.OnAwake(new()
            {
                Title = titleText, Text = new(mainText), OK = new(confirmText),
                Cancel = skipText is null ? null : new(skipText)
            });
            dialog.SetBackgroundAction(dialog.ClickOK);
            if (skipText is not null)
                dialog.SetBackAction(dialog.ClickCancel);
            var icon = dialog.Node.Below<ItemIcon>()!;
            icon.SetItem(characterId);
            icon.LongClick = null;
        }, Over(isOverDialog), closed).Select(static answer => answer != DialogResponse.No);
}
