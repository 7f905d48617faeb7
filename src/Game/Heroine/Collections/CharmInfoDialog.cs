using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_CHARM_INFO = "ViewNew/UI_sub_HeroineCharmInfo";

    public Observable<DialogResponse> AddCharmInfoDialog(MCharm? data, bool isShowDescription,
        Action<DialogResponse, CharmInfoDialogView>? decide = null) =>
        Tell(PATH_DIALOG_CHARM_INFO, view => view.Set(data, isShowDescription), decide);
}

public sealed class CharmInfoDialogPresenter : InfoDialogPresenter<CharmInfoDialogView>;

/// <summary>A charm. What it does stays covered until the player has found it.</summary>
public sealed class CharmInfoDialogView : DialogView
{
    [Authored] readonly ItemIcon itemObject = null!;
    [Authored] readonly TextEx itemNameText = null!, defaultDescriptonText = null!;
    [Authored] readonly Scenode mask = null!;

    public void Set(MCharm? data, bool isShowDescription)
    {
        mask.ActiveSelf = data is null || !isShowDescription;
        defaultDescriptonText.Node.ActiveSelf = !mask.ActiveSelf;
        itemNameText.Value = MessageUtility.ExcludeLinefeed(data?.Name) ?? " - ";
        if (data is null)
            return;
        itemObject.ShowAlone(ItemIconType.Charm, data.Id);
        defaultDescriptonText.SetText(MessageUtility.DescriptionReplace(data.Description));
    }
}
