using Nerith.Api.Piece;
using Nerith.Api.Shop;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>Celebrates a purchase or an exchange of pieces, and shows what the player has got.</summary>
public sealed class ShopBuyAnimPresenter : AnimationPresenterBase<ShopBuyAnimPresenter.Context>
{
    [Authored] readonly ShopBuyAnimView view = null!;

    protected override void OnAwake(Context data)
    {
        base.OnAwake(data);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0275_shop_buy);
        view.Show(data);
    }

    public sealed record Context(IReadOnlyList<BuyItem> Items, string Text)
    {
        public Context(Goods goods, int buyNum) : this(
            ShopCommon.GetValidRewardDataList(goods).ConvertAll(item => item with { quantity = item.quantity * buyNum }),
            string.Format(Word.BUY_SHOP_ITEM_TEXT_FORMAT, MessageUtility.ExcludeLinefeed(goods.Name))) { }

        public Context(ExchangePiece piece, int buyNum)
            : this([new BuyItem(eRewardTypes.Fragment, piece.CharacterId, buyNum)],
            string.Format(Word.EXCHANGE_SHOP_ITEM_TEXT_FORMAT, GameDefine.GetFragmentName(piece.CharacterId))) { }
    }
}

public sealed class ShopBuyAnimView : UIView
{
    [Authored] readonly RewardRow rewards = null!;
    [Authored] readonly Text getText = null!;

    public void Show(ShopBuyAnimPresenter.Context context)
    {
        rewards.Show(context.Items.Select(static item =>
            new GeneralViewRewards.AwakeElement(item.type, item.id, item.quantity)));
        getText.Value = context.Text;
    }
}
