using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>Asks before crystals are spent on a draw, and shows how many of each kind would be left.</summary>
public sealed class GachaGemCostWindowView : UIView
{
    [Authored] readonly Text gachaConfirmText = null!;
    [Authored] readonly ChangeRow freeGem = null!, paidGem = null!;
    [Authored] readonly Button okButton = null!;

    public void SetUseGemCost(int cost, bool isPaidOnly, bool isPaidFirst)
    {
        var (free, paid) = (LocalUser.Instance.FreeCrystal.CurrentValue, LocalUser.Instance.PaidCrystal.CurrentValue);
        if (cost > (isPaidOnly ? paid : free + paid))
        {
            Log.Error(isPaidOnly
                ? $"Lack of Paid Gem.\nCurrent Paid Gem:{paid}, GemCost:{cost}\n"
                : $"Lack of Gem.\nCurrent Free Gem:{free}, Current Paid Gem:{paid}, GemCost:{cost}\n");
            return;
        }
        var paidSpent = isPaidOnly ? cost : isPaidFirst ? Math.Min(paid, cost) : cost - Math.Min(free, cost);
        freeGem.Show(free, free - (cost - paidSpent));
        paidGem.Show(paid, paid - paidSpent);
        gachaConfirmText.Value = $"Varciteを{cost}個使用してガチャを引きます。\nよろしいですか？";
    }

    /// <summary>The action follows when the window has gone, so that it can close the screen below.</summary>
    public void SetOkButtonEvent(ApiGacha entry, Action<ApiGacha>? draw) =>
        okButton.Clicked.Subscribe(_ => CloseThen(() => draw?.Invoke(entry))).AddTo(this);
}
