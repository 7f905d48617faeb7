using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>A simpler top screen: the banners as a list, in front of a pager of featured cards.</summary>
public sealed class GachaTopPresenter : UIPresenter<GachaTopPresenter.Context>
{
    public sealed record Context(GachaTopViewBg ViewBg);

    [Authored] readonly GachaTopView view = null!;

    GachaTopViewBg viewBg = null!;

    public void Close(Action closeComplate)
    {
        view.CloseThen(closeComplate);
        viewBg.Close();
    }

    protected override void OnAwake(Context data)
    {
        GachaSceneManager.FrameStage();
        viewBg = data.ViewBg;
        viewBg.Open();
        view.GachaMenuView.Create(viewBg.GachaMenuContentScrollView);
    }
}

public sealed class GachaTopView : UIView
{
    [Authored] public GachaMenuView GachaMenuView { get; } = null!;

    protected override void Opened() => Header.Instance.Show();
}

public sealed class GachaTopViewBg : UIView
{
    [Authored] public GachaMenuContentScrollView GachaMenuContentScrollView { get; } = null!;
}

/// <summary>Connects the list of banners with the pager of their cards.</summary>
public sealed class GachaMenuView : Component
{
    const float FadeSeconds = 0.1f;

    [Authored] readonly CanvasGroup canvasGroup = null!;
    [Authored] readonly GachaMenuBannerView bannerView = null!;
    [Authored] readonly GachaMenuContentView contentView = null!;

    public void Create(GachaMenuContentScrollView pager)
    {
        contentView.Create(pager);
        bannerView.Create(contentView.Selected);
        canvasGroup.Alpha = 0;
        canvasGroup.FadeTo(1, FadeSeconds);
    }
}
