using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    // There is a screen with the same content and file name in ViewNew.
    public const string PATH_DIALOG_FRIEND_ASSIST = "Prefabs/Dialogs/UI_sub_FriendAssist";

    /// <summary>Shows the character that another player lends.</summary>
    public Observable<DialogResponse> AddFriendAssist(FriendAssistDetailPresenter.Context context, bool isOverDialog = false) =>
        Ask<FriendAssistDetailDialogView>(PATH_DIALOG_FRIEND_ASSIST, view => view.Init(context),
            Over(isOverDialog, DialogLayer.ItemDetail));
}

/// <summary>Shows the heroine who helps in the next battle, and can send her home.</summary>
public sealed class FriendAssistDetailDialogView : DialogView
{
    [Authored] readonly UnitSummary summary = null!;
    [Authored] readonly ItemIcon charaIcon = null!;
    [Authored] readonly Text epithet = null!, heroineName = null!;
    [Authored] readonly Scenode btnRemove = null!, nobody = null!;

    public void Init(FriendAssistDetailPresenter.Context context)
    {
        var lent = context.Friend?.FriendCharacter;
        btnRemove.ActiveSelf = context.IsShowRemoveButton;
        summary.Node.ActiveSelf = lent is not null;
        nobody.ActiveSelf = lent is null;
        if (lent is null)
            return;
        var unit = new CharacterData(lent.CharacterId, lent.CharacterLevel, lent.SkillLevel, lent.Rare);
        charaIcon.SetItem(lent);
        charaIcon.LongClick = null;
        epithet.Value = unit.Name;
        heroineName.Value = MasterData.GetMHeroine(unit.Heroine_ID)?.Name ?? "";
        summary.Show(unit.GetBaseParam(unit.Level), unit.MainSkill);
    }

    void Remove() => ChosenParty.Assist = null;
}
