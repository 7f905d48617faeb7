using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>
/// The chosen banner in full, with the ways to the others: arrows, the strip, and a swipe across the screen.
/// </summary>
public sealed class TopView : UIView, IUpdate
{
    [Authored] readonly Scenode cardSwitchPreviousButton = null!, cardSwitchNextButton = null!, guideButton = null!;

    /// <summary>Where the swipe that is going on has begun.</summary>
    float? pressed;

    [Authored] public TopViewBanner Banner { get; } = null!;

    [Authored] public TopViewContent Content { get; } = null!;

    static bool IsOverlaid =>
        Header.Instance.IsEmphasisButton || Header.Instance.IsMenuOpen || Dialog.Instance.DialogCount > 0
        || MainCanvas.Instance.GetOverlayCanvas()?.ViewCount > 0 || MainCanvas.Instance.ContentViewCount > 1;

    /// <summary>A swipe covers more than a third of the canvas.</summary>
    public static SwipedDirection GetSwipedWithDirection(float up, float down) =>
        MathF.Abs(up - down) > CanvasEx.width / 3 ? (SwipedDirection)MathF.Sign(up - down) : SwipedDirection.None;

    public void Create()
    {
        cardSwitchPreviousButton.ActiveSelf = cardSwitchNextButton.ActiveSelf = guideButton.ActiveSelf =
            !TopPresenter.IsTutorial;
        Banner.Create(Content.Selected);
    }

    public override void ReturnUpdate() => Banner.UpdateGachaButtonCondition();

    public void MoveBannerPage(bool isNext) => Banner.Turn(isNext ? 1 : -1);

    /// <summary>Opens the exchange, or fills it anew after a trade.</summary>
    public void ExchangeListAction()
    {
        var list = MainCanvas.Instance.GetOverlayCanvas()?.GetTopView() as GachaExchangeListView
            ?? MainCanvas.AddGachaExchangeListView(Content.ExchangeItemInfos.Count) as GachaExchangeListView;
        foreach (var entry in Content.ExchangeItemInfos)
            list?.SetExchangeItem(entry, Traded);
    }

    public void Update()
    {
        var pointer = Input.Primary;
        var x = pointer.Position.X * CanvasEx.Scale;
        // The strip follows a finger by itself.
        if (pointer.WentDown)
            pressed = IsOpen && !IsOverlaid && !Banner.IsInStrip(pointer.Over) ? x : null;
        if (!pointer.WentUp || pressed is not { } start)
            return;
        pressed = null;
        if (!IsOverlaid && GetSwipedWithDirection(x, start) is not SwipedDirection.None and var direction)
            MoveBannerPage(direction == SwipedDirection.RightToLeft);
    }

    void Traded()
    {
        Banner.UpdateGachaButtonCondition();
        Content.Selected(Banner.Current);
        ExchangeListAction();
    }

    void ShowGuide() => Utility.TutorialDialogs(Utility.TUTORIAL_TIPS_GACHA_TOP);

    void ShowRates() => MainCanvas.AddGachaProvisionRateView(Banner.Current.GachaId);

    void ShowDetails() => MainCanvas.AddNoticeView(
        new($"{Environment.WebNoticeServerURLRoot}gacha/gacha_{Banner.Current.GachaId}.html", UseDate: false,
            CheckEnable: false));
}

public enum SwipedDirection { RightToLeft = -1, None, LeftToRight }
