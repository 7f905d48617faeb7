using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>
/// Shows the chosen banner in full. The player changes to another one by the arrows, the strip, or a swipe across the
/// screen.
/// </summary>
public sealed class TopView : UIView, IUpdate
{
    [Authored] readonly Scenode cardSwitchPreviousButton = null!, cardSwitchNextButton = null!, guideButton = null!;

    /// <summary>The X coordinate at which the present swipe has begun; null while there is none.</summary>
    float? pressed;

    /// <summary>The next gacha: what draws costs something, and lies at its side.</summary>
    public override Control? FirstControl => cardSwitchNextButton.Get<Control>();

    [Authored] public TopViewBanner Banner { get; } = null!;

    [Authored] public TopViewContent Content { get; } = null!;

    static bool IsOverlaid =>
        Header.Instance.IsEmphasisButton || Header.Instance.IsMenuOpen || Dialog.Instance.DialogCount > 0
        || MainCanvas.Instance.GetOverlayCanvas()?.ViewCount > 0 || MainCanvas.Instance.ContentViewCount > 1;

    /// <summary>
    /// The direction of a movement. It counts as a swipe only if it is longer than a third of the canvas.
    /// </summary>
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

    /// <summary>Opens the exchange list, or updates it after an exchange.</summary>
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
        // The strip of banners handles its own drags.
        if (pointer.WentDown)
            pressed = IsOpen && !IsOverlaid && !Banner.IsInStrip(pointer.Over) ? x : null;
        if (!pointer.WentUp || pressed is not { } start)
            return;
        pressed = null;
        var direction = GetSwipedWithDirection(x, start);
        if (!IsOverlaid && direction != SwipedDirection.None)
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
