using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>
/// Asks the player to confirm a draw for crystals, and shows how many free and paid crystals would be left.
/// </summary>
public sealed class GachaGemCostWindowView : UIView
{
    [Authored] readonly Text gachaConfirmText = null!;
    [Authored] readonly ChangeRow freeGem = null!, paidGem = null!;
    [Authored] readonly Button okButton = null!;

    public void SetUseGemCost(int cost, bool isPaidOnly, bool isPaidFirst)
    {
        var free = LocalUser.Instance.FreeCrystal.CurrentValue;
        var paid = LocalUser.Instance.PaidCrystal.CurrentValue;
        if (cost > (isPaidOnly ? paid : free + paid))
        {
            Log.Error(isPaidOnly
                ? $"Lack of Paid Gem.\nCurrent Paid Gem:{paid}, GemCost:{cost}\n"
                : $"Lack of Gem.\nCurrent Free Gem:{free}, Current Paid Gem:{paid}, GemCost:{cost}\n");
            return;
        }
        var paidOfMixed = isPaidFirst ? Math.Min(paid, cost) : cost - Math.Min(free, cost);
        var paidSpent = isPaidOnly ? cost : paidOfMixed;
        freeGem.Show(free, free - (cost - paidSpent));
        paidGem.Show(paid, paid - paidSpent);
        gachaConfirmText.Value = $"Varciteを{cost}個使用してガチャを引きます。\nよろしいですか？";
    }

    /// <summary>
    /// Sets what OK does. The action runs after the window has closed, so that it can close the screen below.
    /// </summary>
    public void SetOkButtonEvent(ApiGacha entry, Action<ApiGacha>? draw) =>
        okButton.Clicked.Subscribe(_ => CloseThen(() => draw?.Invoke(entry))).AddTo(this);
}
