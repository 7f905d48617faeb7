using Nerith.Api.DataDungeon;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_RECOVER_STAMINA = "ViewNew/UI_sub_ItemUse";
    // The same name in ViewNew belongs to the screen that says the same.
    public const string PATH_DIALOG_CRYSTAL_INSUFFICIENCY = "Prefabs/Dialogs/UI_sub_ShopInsufficiency";

    /// <summary>Lets the player recover her stamina, or the tries of the dungeon that she is in.</summary>
    public Observable<StaminaItemSelectDialogResponse> AddRecoverStaminaDialog(Parameter.ItemType itemType, int param = 0,
        Action<List<Dungeon>>? onUsed = null, ItemSelectDialogPresenter.StaminaContext? context = null) =>
        Ask<StaminaItemSelectDialogPresenter, StaminaItemSelectDialogResponse>(PATH_DIALOG_RECOVER_STAMINA,
            dialog => dialog.OnAwake(new(itemType, param, onUsed, context)),
            static (dialog, response) => new(response, dialog.IsGotoShop, dialog.IsCrystal, dialog.IsRecovered, dialog.Argument),
            DialogLayer.ItemDetail);

    /// <summary>Tells that the crystals are not enough. Yes means "to the store"; the caller takes the player there.</summary>
    public Observable<DialogResponse> AddCrystalInsufficiencyDialog(CrystalInsufficiencyPresenter.Argument argument,
        bool isOverDialog = false) =>
        Ask<CrystalShortfall>(PATH_DIALOG_CRYSTAL_INSUFFICIENCY, view => view.Initialize(argument), Over(isOverDialog));
}

/// <param name="Param">The stamina that the caller needs, or the recoveries of a dungeon that are left today.</param>
/// <param name="OnUsed">Hears the dungeons as they are after a recovery.</param>
public sealed record StaminaItemSelectDialogArgument(Parameter.ItemType ItemType, int Param, Action<List<Dungeon>>? OnUsed,
    ItemSelectDialogPresenter.StaminaContext? StaminaContext);

/// <param name="IsGotoShop">The player wants to go to a shop; the loading screen is up already.</param>
/// <param name="IsCrystal">That shop is the store of crystals, and not the one with items of this type.</param>
public sealed record StaminaItemSelectDialogResponse(DialogResponse DialogResponse, bool IsGotoShop, bool IsCrystal, bool IsRecovered,
    StaminaItemSelectDialogArgument Argument)
{
    public Parameter.ItemType ItemType => Argument.ItemType;
}
