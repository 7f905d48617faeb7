using Nerith.Api.DataDungeon;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_RECOVER_STAMINA = "ViewNew/UI_sub_ItemUse";
    // There is a screen with the same content and file name in ViewNew.
    public const string PATH_DIALOG_CRYSTAL_INSUFFICIENCY = "Prefabs/Dialogs/UI_sub_ShopInsufficiency";

    /// <summary>Opens the dialog that recovers stamina, or tries of the current dungeon.</summary>
    public Observable<StaminaItemSelectDialogResponse> AddRecoverStaminaDialog(Parameter.ItemType itemType, int param = 0,
        Action<List<Dungeon>>? onUsed = null, ItemSelectDialogPresenter.StaminaContext? context = null) =>
        Ask<StaminaItemSelectDialogPresenter, StaminaItemSelectDialogResponse>(PATH_DIALOG_RECOVER_STAMINA,
            dialog => dialog.OnAwake(new(itemType, param, onUsed, context)),
            static (dialog, response) => new(response, dialog.IsGotoShop, dialog.IsCrystal, dialog.IsRecovered, dialog.Argument),
            DialogLayer.ItemDetail);

    /// <summary>Says that there are not enough crystals. After a yes, the caller must open the store.</summary>
    public Observable<DialogResponse> AddCrystalInsufficiencyDialog(CrystalInsufficiencyPresenter.Argument argument,
        bool isOverDialog = false) =>
        Ask<CrystalShortfall>(PATH_DIALOG_CRYSTAL_INSUFFICIENCY, view => view.Initialize(argument), Over(isOverDialog));
}

/// <summary>What the dialog of recoveries recovers, and for whom.</summary>
/// <param name="Param">The stamina that the caller needs, or the recoveries of a dungeon that are left today.</param>
/// <param name="OnUsed">Called after a recovery, with the updated dungeons.</param>
public sealed record StaminaItemSelectDialogArgument(Parameter.ItemType ItemType, int Param, Action<List<Dungeon>>? OnUsed,
    ItemSelectDialogPresenter.StaminaContext? StaminaContext);

/// <summary>How the dialog of recoveries was closed.</summary>
/// <param name="IsGotoShop">Whether the player wants to go to a shop. The loading screen is then shown already.</param>
/// <param name="IsCrystal">Whether that is the store of crystals, not the shop with items of this type.</param>
public sealed record StaminaItemSelectDialogResponse(DialogResponse DialogResponse, bool IsGotoShop, bool IsCrystal, bool IsRecovered,
    StaminaItemSelectDialogArgument Argument)
{
    public Parameter.ItemType ItemType => Argument.ItemType;
}
