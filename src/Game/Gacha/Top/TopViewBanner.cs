using Nerith.Home;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>The strip of banners, and the picture, the title and the draw buttons of the chosen one.</summary>
public sealed class TopViewBanner : Component
{
    /// <summary>The number of cells on each side of the chosen one: a visible one, and one beyond the edge.</summary>
    const int Neighbours = 2;

    const int ImageTimeoutSeconds = 10;
    const float ChosenScale = 1.2f, GrowSeconds = 0.15f;

    /// <summary>
    /// The draw buttons. The first offers the entries of group 1, the second those of group 2, and so on.
    /// </summary>
    [Authored] readonly List<GachaButton> gachaButtons = [];

    [Authored] readonly Button gachaBannerBase = null!;
    [Authored] readonly ScrollView bannerScrollRect = null!;
    [Authored] readonly SnapScroll snapScroll = null!;
    [Authored] readonly InfiniteScroll infiniteScroll = null!;
    [Authored] readonly PageDots pagePointPanel = null!;
    [Authored] readonly ImageIcon gachaInfoImage = null!;
    [Authored] readonly BannerBackground background = null!;
    [Authored] readonly TutorialEmphasisButton tutorialEmphasisButton = null!;

    readonly List<(Button Cell, int Index)> cells = [];
    List<Banner> banners = [];
    Action<Banner>? selectedContent;

    public int CurrentIndex { get; private set; } = -1;

    /// <summary>
    /// The chosen banner with the server's latest data. If it has closed meanwhile, it is the one that was opened.
    /// </summary>
    public Banner Current => Data.BannerOf(banners[CurrentIndex].GachaId) ?? banners[CurrentIndex];

    static GachaData Data => GachaData.Instance;

    /// <summary>
    /// The entry that a button offers: one for which the player has a ticket, or else the last entry of the group.
    /// </summary>
    public static ApiGacha? GetButtonData(int groupNo, IEnumerable<ApiGacha> entries)
    {
        var group = entries.Where(entry => entry.GroupNo == groupNo).ToList();
        return group.Find(static entry => entry.CostType == CostType.Ticket && !entry.IsShort()) ?? group.LastOrDefault();
    }

    /// <summary>Downloads a picture; null if that fails.</summary>
    public static Observable<Texture?> LoadNewImage(string url) => HTTPRequestUtil.GetTexture(url, ImageTimeoutSeconds)
        .Select(Texture? (texture) => texture).Catch(Observable.Return<Texture?>(null));

    public void Create(Action<Banner> selected)
    {
        banners = Data.Banners;
        selectedContent = selected;
        var drawn = Data.IndexOf(Data.DrawApiGacha?.GachaId ?? 0);
        if (drawn >= 0)
            Data.DrawIndex = drawn;
        if (Data.DrawIndex >= banners.Count)
            Data.DrawIndex = 0;
        CreateBanners();
        snapScroll.Page = Data.DrawIndex;
        snapScroll.OnPageChanged += () => Selected(IndexAt(snapScroll.Page));
        snapScroll.RefreshPage(isPlayAnimation: false);
    }

    /// <summary>Moves the endless strip by a number of banners.</summary>
    public void Turn(int pages)
    {
        if (banners.Count > 1)
            snapScroll.Move(snapScroll.Page += pages, isPlayAnimation: true);
    }

    public bool IsInStrip(Scenode? node) => node?.IsBelow(bannerScrollRect.Node) == true;

    public void UpdateGachaButtonCondition()
    {
        foreach (var (index, button) in gachaButtons.Index())
        {
            var entry = GetButtonData(index + 1, Current.ApiGachas);
            button.Node.ActiveSelf = entry is not null;
            if (entry is not null)
                button.SetGacha(entry, DrawPointCheck);
        }
    }

    /// <summary>Highlights the first draw and blocks everything else. A tap draws without a question.</summary>
    public void EmphasisClone()
    {
        var copy = tutorialEmphasisButton.CreateTutorialClone()!.Get<TutorialEmphasisButton>()!;
        Header.Instance.EmphasisToggle(copy.Node);
        copy.SetHighLight(true);
        copy.AddTutorialEmphasisButtonEvent().Take(1).Subscribe(_ =>
        {
            Header.Instance.EmphasisToggle(null);
            Draw(Current.ApiGachas[0]);
        });
    }

    int IndexAt(int page) => (page % banners.Count + banners.Count) % banners.Count;

    void CreateBanners()
    {
        var isAlone = banners.Count == 1;
        var first = isAlone ? 0 : -Neighbours;
        // Cells that leave the strip on one side come back on the other. Their number is a multiple of the banners', so
        // that each shows the right banner there.
        while (cells.Count < 1 - 2 * first || cells.Count % banners.Count != 0)
            CreateCell(IndexAt(first + cells.Count));
        infiniteScroll.InstantateItemCount = cells.Count;
        infiniteScroll.Offset = first * infiniteScroll.ItemScale;
        infiniteScroll.StartScroll();
        infiniteScroll.Reposition();
        bannerScrollRect.Enabled = snapScroll.Enabled = !isAlone;
    }

    void CreateCell(int index)
    {
        var cell = gachaBannerBase.Another();
        var quad = (Quadnode)cell.Transform;
        cell.Node.Name = $"banner{banners[index].GachaId}";
        cell.Node.Below<ImageIcon>()!.Show(AssetPath.ToGachaBannerPath(banners[index].GachaId));
        cell.Node.FindChildByName("New")!.ActiveSelf = banners[index].IsNew;
        cell.Clicked.Subscribe(_ =>
            Turn((int)MathF.Round(quad.AnchoredPosition.X / infiniteScroll.ItemScale) - snapScroll.Page)).AddTo(this);
        infiniteScroll.ItemList.AddLast(quad);
        cells.Add((cell, index));
    }

    void Selected(int index)
    {
        if (index == CurrentIndex)
            return;
        CurrentIndex = index;
        pagePointPanel.Show(index, banners.Count);
        UpdateGachaButtonCondition();
        selectedContent?.Invoke(Current);
        gachaInfoImage.Show(AssetPath.ToGachaInfoPath(Current.GachaId));
        background.Show(Current);
        foreach (var (cell, shown) in cells)
        {
            cell.Node.Get<UISwitch>()!.SetMode(shown == index ? SwitchMode.PatternB : SwitchMode.PatternA);
            cell.Transform.ScaleTo(shown == index ? ChosenScale : 1, GrowSeconds);
        }
    }

    void DrawPointCheck(ApiGacha entry) => GachaMessage.ConfirmPoints(this, entry, () => Draw(entry));

    void Draw(ApiGacha entry)
    {
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0707_gacha_tap);
        Data.DrawApiGacha = entry;
        Data.DrawIndex = CurrentIndex;
        GachaSceneManager.Functor.Instance.DrawGacha?.Invoke();
    }
}
