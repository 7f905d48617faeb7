using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>The questions before a draw, which are the same on every screen with a draw button.</summary>
public static class GachaMessage
{
    public static string Stressed(string name) => $"<color=#F03C69>{name}</color>";

    public static (string Title, string Text) GetCostUseMessage(ApiGacha entry, int held)
    {
        var unit = entry.CostType.UnitName();
        return ($"{entry.CostName()}消費確認",
            $"{Stressed(entry.ShownName())}を{entry.Cost}{unit}\n使用します。よろしいですか？\n\n"
            + $"所持{unit}数：{held}{unit}\n使用後{unit}数：<color=#f8376d>{held - entry.Cost}</color>{unit}");
    }

    /// <summary>Shows the cost of a draw, and runs the action if the player agrees.</summary>
    /// <param name="owner">If it is destroyed, the answer is ignored.</param>
    public static void ConfirmCost(Component owner, ApiGacha entry, Action<ApiGacha> agreed)
    {
        if (entry.Cost == 0)
            Ask(owner, ("無料ガチャ", "無料ガチャを引きますか？"), () => agreed(entry));
        else if (entry.CostType != CostType.Crystal)
            Ask(owner, GetCostUseMessage(entry, entry.CostValue()), () => agreed(entry));
        else if (MainCanvas.AddGachaGemCostWidowView(entry.Name) is GachaGemCostWindowView window)
        {
            window.SetUseGemCost(entry.Cost, entry.IsPaid, isPaidFirst: false);
            window.SetOkButtonEvent(entry, agreed);
        }
    }

    /// <summary>
    /// Runs the action. If the draw would raise the gacha's points above their limit, the player has to agree first.
    /// </summary>
    public static void ConfirmPoints(Component owner, ApiGacha entry, Action agreed)
    {
        const int most = GameDefine.EXCHANGE_GACHA_MAX;
        if (entry.SoulPoint + entry.DrawTimes <= most)
            agreed();
        else
            Ask(owner, (Word.DIALOG_TILE_CONFIRM, string.Format(Word.EXCHANGE_POINT_OVER_CONFIRM, Word.EXCHANGE_GACHA_POINT, most)), agreed,
                Word.DIALOG_GACHA_DRAW, Word.DIALOG_BACK);
    }

    public static void OfferStore(Component owner, ApiGacha entry, string title) =>
        Ask(owner, (title, string.Format(Word.GACHA_SHORTAGE_BUY, entry.CostName())),
            static () => Header.Instance.GetPresenter.AddCrystalButtonClick());

    public static void Ask(Component owner, (string Title, string Text) message, Action agreed,
        string yes = Word.DIALOG_OK, string no = Word.DIALOG_CANCEL) =>
        Dialog.Instance.AddYesNoDialog(message.Title, message.Text, yes, no, costs: true).Where(static isYes => isYes)
            .Subscribe(_ => agreed())
            .AddTo(owner);
}
