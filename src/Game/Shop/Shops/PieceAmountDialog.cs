using Nerith.Api.Piece;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_PIECE_AMOUNT = "Prefabs/UIparts/UI_NumSelectPiece";

    /// <summary>Asks how many pieces of a character to get in the piece shop.</summary>
    public Observable<DialogResponse> AddPieceAmountDialog(string? titleText, ExchangePiece exchangePiece,
        string? itemName, string detail, int startValue, int limitValue, Action<DialogResponse, int>? decide,
        Action? shortageAction = null) =>
        AskCount<PieceAmountDialogView>(PATH_DIALOG_PIECE_AMOUNT,
            view => view.Set(titleText, exchangePiece, itemName, detail, startValue, limitValue), decide, startValue,
            shortageAction);
}

public sealed class PieceAmountDialogView : CountDialogView
{
    [Authored] readonly Text title = null!, subjectName = null!, subjectText = null!, currentGeneralPieceRateText = null!;
    [Authored] readonly ItemIcon pieceIcon = null!;
    [Authored] readonly ChangeRow possessions = null!, price = null!;

    int owned, rate;

    protected override int Least => 1;

    public void Set(string? titleText, ExchangePiece exchangePiece, string? itemName, string detail, int startValue,
        int limitValue)
    {
        if (!string.IsNullOrEmpty(titleText))
            title.Value = titleText;
        if (!string.IsNullOrEmpty(itemName))
            subjectName.Value = itemName;
        subjectText.Value = detail;
        rate = exchangePiece.Rate;
        currentGeneralPieceRateText.Value = $"{rate:#,0}";
        pieceIcon.SetItem(ItemIconType.CharacterFragment, exchangePiece.CharacterId);
        Missing = MasterData.GetRewardName(eRewardTypes.Item, GameDefine.GENERAL_PIECE_ITEM_ID) ?? "";
        owned = LocalUser.Instance.GetTUserCharacterInventoryByCharaId(exchangePiece.CharacterId)?.Fragment ?? 0;
        Count(startValue, limitValue);
    }

    /// <summary>The amount can start at 0, but once it is raised, the buttons don't lower it below 1.</summary>
    protected override int Bounded(int value) => Math.Clamp(value, Math.Min(Amount, Least), Limit);

    protected override void ShowOutcome()
    {
        possessions.Show(owned, owned + Amount);
        price.Show(PieceShopItem.GeneralPieces, PieceShopItem.GeneralPieces - Amount * rate);
    }
}
