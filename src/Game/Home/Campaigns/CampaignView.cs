using Nerith.Api.DataCampaign;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>A campaign's picture between two arrows. It slides aside for the next.</summary>
public sealed class CampaignView : UIView
{
    const string IMAGE_FOLDER = "Assets/AssetBundle/UI/Banner/Campaign/";

    /// <summary>Seconds in which a picture leaves, and in which the next comes.</summary>
    const float SWIPE_WAIT_TIME = 0.2f;

    /// <summary>A touch that travels further than this share of the window is a swipe.</summary>
    const float SwipeShare = 1f / 8;

    [Authored] readonly ImageEx campaignImage = null!;
    [Authored] readonly ButtonEx campaignImageButton = null!;
    [Authored] readonly CanvasGroup imagePanel = null!;
    [Authored] readonly PageDots pointPos = null!;
    [Authored] readonly Scenode arrows = null!, empty = null!;
    [Authored] readonly Text caption = null!;

    /// <summary>The pictures by their names. Each is loaded once and kept while the screen is open.</summary>
    readonly Dictionary<string, Texture?> pictures = [];

    string shownName = "";
    Routine? turning;

    /// <summary>Emits true when the player asks for the next picture, and false for the previous one.</summary>
    public Subject<bool> Swiped { get; } = new();

    public Subject<Unit> Tapped { get; } = new();

    public void Show(Campaign? campaign, int page, int pages)
    {
        pointPos.Show(page, pages);
        empty.ActiveSelf = campaign is null;
        imagePanel.Node.ActiveSelf = campaign is not null;
        arrows.ActiveSelf = pages > 1;
        caption.Value = campaign is null ? "" : Explain((CampaignType)campaign.Type);
        if (campaign?.ImageName is not { } name)
            return;
        shownName = name;
        if (pictures.TryAdd(name, null))
            new PictureLoad(LoadType.AssetBundle, IMAGE_FOLDER + name, texture =>
            {
                pictures[name] = texture;
                ShowPicture();
            }).AddTo(this);
        ShowPicture();
    }

    /// <summary>What there is to gain, and where a tap leads.</summary>
    static string Explain(CampaignType type) => type switch
    {
        CampaignType.Gacha => "対象のキャラクターと出会いやすいガチャを開催しています。\n画像を押すと、ガチャへ移動します。",
        CampaignType.Date => "ヒロインと谷へ出かけて、ハートやおかえしを集めましょう。\n画像を押すと、ヒロインのところへ移動します。",
        _ => "画像を押すと、くわしい内容を見られます。"
    };

    /// <summary>Slides the picture out, lets the action show another, and slides that in.</summary>
    public void Turn(bool isFront, Action change)
    {
        turning?.Stop();
        turning = Run(Slide(isFront ? -1 : 1, change));
    }

    protected override void OnStart()
    {
        campaignImageButton.Node.Get<PointerTrigger>()!.WentUp.Subscribe(Lift).AddTo(this);
        campaignImageButton.Clicked.Where(_ => turning is not { IsDone: false }).Subscribe(Tapped.OnNext).AddTo(this);
    }

    void ShowPicture()
    {
        campaignImage.SetTextureAsSprite(pictures[shownName]);
        campaignImage.Enabled = campaignImage.Sprite is not null;
    }

    void Lift(Pointer pointer)
    {
        var travel = (pointer.PressPosition.X - pointer.Position.X) * CanvasEx.Scale;
        if (MathF.Abs(travel) > CanvasEx.width * SwipeShare)
            Swiped.OnNext(travel > 0);
    }

    IEnumerator<Wait> Slide(int towards, Action change)
    {
        var panel = (Quadnode)imagePanel.Transform;
        Tween? moving = null;
        try
        {
            moving = MoveTo(towards * panel.Width, alpha: 0);
            yield return Wait.For(moving);
            change();
            panel.AnchoredPosition = -panel.AnchoredPosition;
            moving = MoveTo(0, alpha: 1);
            yield return Wait.For(moving);
        }
        finally
        {
            moving?.Kill();
            panel.AnchoredPosition = Vector2.Zero;
            imagePanel.Alpha = 1;
        }

        Tween MoveTo(float x, float alpha) =>
            new Sequence().Append(panel.SlideXTo(x, SWIPE_WAIT_TIME)).Join(imagePanel.FadeTo(alpha, SWIPE_WAIT_TIME));
    }
}
