using Nerith.Api.Piece;

namespace Nerith.UI.SHOP;

/// <summary>A row of the piece shop: a character whose pieces can be exchanged for general ones.</summary>
public sealed class PieceShopItem : Component
{
    [Authored] readonly Button selfButton = null!;
    [Authored] readonly Scenode complete = null!;
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Text heroineName = null!, pieceName = null!, currentPieceNum = null!, exchangeRate = null!,
        rateStock = null!;

    Action<ExchangePiece>? buy;

    public ExchangePiece ExchangePiece { get; private set; } = null!;

    public static int GeneralPieces =>
        LocalUser.Instance.GetTUserItemMaterialQuantity(GameDefine.GENERAL_PIECE_ITEM_ID);

    /// <summary>
    /// How many pieces the player can get at once, by general pieces, stock and the limit of the inventory.
    /// </summary>
    public static int Limit(ExchangePiece row, int generalPieces, int held) => Math.Min(
        Math.Min(row.Rate == 0 ? 0 : generalPieces / row.Rate, GameDefine.ITEM_LIMIT_CAPACITY - held),
        row.Stock == ShopRules.Unlimited ? GameDefine.MAX_EXCHANGE_LIMIT_NUM : row.Stock);

    public static int HeldOf(ExchangePiece row) =>
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.CharacterId)?.Fragment ?? 0;

    /// <summary>Whether the character has all stars, so that no limit break takes her pieces any more.</summary>
    public static bool IsComplete(ExchangePiece row) =>
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.CharacterId)?.Rare >= GameDefine.MAX_CHARA_RARITY;

    public void Set(ExchangePiece row, Action<ExchangePiece> buyAction)
    {
        ExchangePiece = row;
        buy = buyAction;
        Node.Name = $"piece{row.CharacterId}";
        var character = MasterData.GetMCharacter(row.CharacterId);
        itemIcon.SetItem(ItemIconType.CharacterFragment, row.CharacterId);
        pieceName.Value = string.Format(Word.FRAGMENT_GENERAL_NAME, "", character?.Name);
        heroineName.Value = HeroineUtility.GetPersonalName(character?.HeroineId ?? 0);
        currentPieceNum.Value = $"所持 {HeldOf(row):#,0}";
        exchangeRate.Value = ShopCommon.PriceText(row.Rate, isShortage: GeneralPieces < row.Rate);
        rateStock.Value = row.Stock == ShopRules.Unlimited ? "" : $"あと{row.Stock}個";
        complete.ActiveSelf = IsComplete(row);
        selfButton.Interactable = HeldOf(row) < GameDefine.ITEM_LIMIT_CAPACITY;
    }

    protected override void OnCreate()
    {
        selfButton.Clicked.Subscribe(_ => buy!(ExchangePiece)).AddTo(this);
        selfButton.OnLongPointerDownAsObservable().Where(static isHeld => isHeld)
            .Subscribe(_ => ItemIcon.SimpleLongClick(ExchangePiece.CharacterId, ItemIconType.CharacterFragment)).AddTo(this);
    }
}
