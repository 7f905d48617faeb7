/*
 * Keeps one chosen title id, which the texts, the OK button and the list follow. A click runs Show
 * for the texts and the button, and then refreshes the list so that its mark can move.
 */
using Nerith.Api.Title;

namespace Nerith.UI;

/// <summary>
/// Lists all titles. The player can choose the owned ones; for the others the list tells how to earn them.
/// </summary>
public sealed class UserProfileSelectTitlePresenter : UIPresenter<ResponseGet>
{
    const int NoTitle = 0;

    [Authored] readonly CellList list = null!;
    [Authored] readonly Text prevText = null!, currentText = null!, requirementTitle = null!, requirementText = null!;
    [Authored] readonly Button okButton = null!;

    HashSet<int> titleIdList = [];
    int currentTitleId;

    protected override void OnAwake(ResponseGet data)
    {
        // No title and the unset title count as owned, whatever the inventory holds.
        titleIdList = [NoTitle, GameDefine.ID_TITLE_UNSET,
            .. data.TUserTitleInventoryList.Select(static title => title.TitleId)];
        var worn = data.UserData.TitleId;
        // A worn title that the master data does not know falls back to the unset one.
        Show(worn == NoTitle || MasterData.GetMTitle(worn) is not null ? worn : GameDefine.ID_TITLE_UNSET);
        // Must follow Show, which has just written the worn title; later clicks change only
        // currentText.
        prevText.Value = currentText.Value;
        List<int> ids = [NoTitle, .. MasterData.GetMTitleAll().Select(static row => row.Id)];
        list.Show<ChoiceRow>(ids.Count, (row, index) => Fill(row, ids[index]));
    }

    void Fill(ChoiceRow row, int id) => row.Set(titleIdList.Contains(id) ? PlayerUtility.GetTitleString(id) : "",
        isChosen: id == currentTitleId, () => ClickToggleAction(id), isLocked: !titleIdList.Contains(id));

    void ClickToggleAction(int id)
    {
        Show(id);
        list.Refresh();
    }

    void Show(int id)
    {
        currentTitleId = id;
        // A title that is not owned can be selected, but OK is then off and its name hidden.
        var isOwned = okButton.Interactable = titleIdList.Contains(id);
        currentText.Value = isOwned ? PlayerUtility.GetTitleString(id) : "？？？";
        requirementTitle.Value = id == NoTitle ? "-" : currentText.Value;
        requirementText.Value = MasterData.GetMTitle(id)?.Description ?? "-";
    }

    void Save() =>
        ProfileEdit.Submit(baseView, okButton, profile => profile.TitleId = currentTitleId, Word.EQUIP_TITLE_DECISION);
}
