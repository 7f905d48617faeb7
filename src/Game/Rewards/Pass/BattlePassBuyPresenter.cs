/*
 * Takes the player from the crystal balance through the purchase of the gold pass to its
 * celebration. A purchase checks the season, then the paid balance, and then runs Buy, which sends
 * the request behind a touch guard and merges the answer into the local user. Only when this view
 * goes does Celebrate start, and it ends by asking the screen underneath to show the rewards of
 * tiers already reached.
 */
using Nerith.Api.Battlepass;
using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>Sells the gold pass, for paid crystals only.</summary>
public sealed class BattlePassBuyPresenter : UIPresenter<BattlePassBuyPresenter.Context>
{
    const int Price = GameDefine.SPECIAL_BATTLE_PASS_PRICE;

    [Authored] readonly BattlePassBuyView view = null!;

    UIView? battlePassView;

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        // The balance may have changed while another screen was in front.
        view.setCrystal(Price);
    }

    protected override void OnAwake(Context data)
    {
        battlePassView = data.BattlePassView;
        view.Season.Value = SeasonUtility.Title;
        view.LimitAt.Value = SeasonUtility.TimeUntil(SeasonUtility.Season?.EndAt);
        view.setCrystal(Price);
    }

    void PurchaseGoldPass()
    {
        // On false the player has already been told and is being led home, so nothing more is to
        // be done here.
        if (!SeasonUtility.IsCurrentElseGoHome())
            return;
        // Free crystals do not make up for missing paid ones. A balance equal to the price is
        // enough.
        if (LocalUser.Instance.PaidCrystal.CurrentValue < Price)
            AddCrystalInsufficiency();
        else if (SeasonUtility.Season is { } season)
            Run(Buy(season));
    }

    /// <summary>
    /// Crystals may have been bought from the shop meanwhile, so the balances are drawn again on
    /// closing. If no view was opened, no handler is attached.
    /// </summary>
    void AddCrystalInsufficiency() => MainCanvas.AddCrystalInsufficiencyView(
        new CrystalInsufficiencyPresenter.Argument(Price, DispCrystalInfoType.PaidCrystalOnly, IsOverlayCrystalShop: true))
        ?.AfterClose += () =>
        {
            view.setCrystal(Price);
            Loading.Instance.Hide(LoadingType.Tips);
        };

    IEnumerator<Wait> Buy(MEvent season)
    {
        // Stays null unless an answer arrives, which is how success is told from failure below.
        ResponseBuyPass? purchase = null;
        view.TouchGuard.ActiveSelf = true;
        // Back is blocked just for the wait; the handle is released before the view closes.
        using (BackButtonManager.CreateStopBackKeyHandle())
            yield return Wait.For(PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, nameof(PurchaseGoldPass))
                .SelectMany(_ => API.BattlePassBuy().Answered(answer => purchase = answer)));
        view.TouchGuard.ActiveSelf = false;
        if (purchase is null)
            yield break;
        LocalUser.Instance.Merge(purchase);
        // Attached before Close, or the view could be gone without starting the celebration.
        view.BeforeDestroy += () => Routine.Start(Celebrate(season, purchase));
        view.Close();
    }

    IEnumerator<Wait> Celebrate(MEvent season, ResponseBuyPass purchase)
    {
        yield return Wait.Frame;
        yield return MainCanvas.AddBattlePassBuyAnim(new(season.Name)).ToYieldInstruction();
        // If the opening screen is gone or does not offer the gold pass, the sequence ends with
        // the celebration.
        if (battlePassView.Alive() is IGoldPassOffer offer)
            yield return Wait.For(offer.UnlockReward(purchase));
    }

    /// <param name="BattlePassView">The screen from which the purchase was opened.</param>
    public sealed record Context(UIView? BattlePassView);
}

/// <summary>A screen from which the gold pass can be bought.</summary>
public interface IGoldPassOffer
{
    /// <summary>After the purchase, shows the gold rewards of the tiers that the player had reached before.</summary>
    IEnumerator<Wait> UnlockReward(ResponseBuyPass purchase);
}

public sealed class BattlePassBuyView : UIView
{
    [Authored] readonly Text price = null!, paidBefore = null!, paidAfter = null!, freeBefore = null!, freeAfter = null!;

    [Authored] public Text Season { get; } = null!;

    /// <summary>How long the pass will last.</summary>
    [Authored] public Text LimitAt { get; } = null!;

    [Authored] public Scenode TouchGuard { get; } = null!;

    /// <summary>
    /// Free crystals show the same number before and after, as the cost comes out of the paid ones
    /// alone. At a cost of 1,000, 1,500 paid crystals become 500, and 300 become -700.
    /// </summary>
    public void setCrystal(int cost)
    {
        var (paid, free) = (LocalUser.Instance.PaidCrystal.CurrentValue, LocalUser.Instance.FreeCrystal.CurrentValue);
        price.Value = $"{cost}";
        paidBefore.Value = $"{paid:N0}";
        paidAfter.Value = Marked(paid - cost);
        freeBefore.Value = $"{free:N0}";
        freeAfter.Value = Marked(free);
    }

    static string Marked(int balance) => $"<color=#F03C69>{balance:#,0}</color>";
}
