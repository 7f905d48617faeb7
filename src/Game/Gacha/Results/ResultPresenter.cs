using Nerith.Api.Gacha;
using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>
/// The result screen of a draw. It offers the same draw again if the player can pay and the server still offers it.
/// </summary>
public sealed class ResultPresenter : UIPresenter<ResultPresenter.Context>
{
    /// <param name="GachaDataBanner">The gacha as it was before the draw.</param>
    /// <param name="OnClose">Leads back to the top screen; null after the first draw, when the tutorial leads
    /// on.</param>
    public sealed record Context(Banner GachaDataBanner, Action? OnClose, int SoulPointBeforeDraw)
    {
        /// <summary>The template of the cover that hides the items of an item gacha until the player taps it.</summary>
        public Scenode? Performer { get; set; }
    }

    [Authored] readonly ResultView view = null!;
    [Authored] readonly ButtonEx reGachaButton = null!;
    [Authored] readonly Scenode actions = null!, exchangePointTop = null!;
    [Authored] readonly Text beforePointText = null!, afterPointText = null!;

    Context context = null!;

    /// <summary>The same draw as the server offers it now; null if it has reached its limit.</summary>
    ApiGacha? again;

    static GachaData Data => GachaData.Instance;

    /// <summary>Shows the prizes, and then the missions that the draw has completed.</summary>
    public void Open(ResponseDraw draw) =>
        view.DrawSuccess(draw, context.GachaDataBanner.GachaId, () => Achievement.Instance.AddMission(draw.MissionList));

    public void Close(Action closeComplate) => view.CloseThen(closeComplate);

    public override void ReturnUpdate(bool isOverlay)
    {
        if (!view.IsClosing)
            base.ReturnUpdate(isOverlay);
        ShowWhetherAffordable();
    }

    protected override void OnAwake(Context data)
    {
        context = data;
        if (context.Performer is { } performer)
            view.Perform(performer);
        actions.ActiveSelf = context.OnClose is not null;

        var banner = Data.BannerOf(context.GachaDataBanner.GachaId);
        Data.DrawIndex = Math.Max(Data.IndexOf(context.GachaDataBanner.GachaId), 0);
        again = banner?.ApiGachas.Find(static entry =>
            entry.GachaSellId == Data.DrawApiGacha?.GachaSellId && !entry.IsDisable);
        ShowWhetherAffordable();

        exchangePointTop.ActiveSelf = banner is not null && MasterData.Tables.BonusesOf(banner.GachaId).Count > 0;
        beforePointText.Value = $"{context.SoulPointBeforeDraw:#,0}";
        afterPointText.Value = $"{banner?.SoulPoint:#,0}";
    }

    void ShowWhetherAffordable() => reGachaButton.LooksDisabled = again is null || again.IsShort();

    void Back() => context.OnClose?.Invoke();

    void AskAgain()
    {
        if (again is null)
            UIManager.CreateToast(Word.GACHA_TOAST_LIMIT_DRAW);
        else if (!again.IsShort())
            GachaMessage.ConfirmCost(this, again, entry => GachaMessage.ConfirmPoints(this, entry, () => DrawAgain(entry)));
        else if (again.CostType == CostType.Crystal)
            GachaMessage.OfferStore(this, again, title: "");
        else
            UIManager.CreateToast(string.Format(Word.GACHA_TOAST_SHORTAGE_COST, GachaMessage.Stressed(again.ShownName())));
    }

    static void DrawAgain(ApiGacha entry)
    {
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0707_gacha_tap);
        GachaSceneManager.Functor.Instance.ReDrawGacha?.Invoke(entry);
    }
}
