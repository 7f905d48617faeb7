using Nerith.Home;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>The strip of banners, and for the chosen one its picture, its title and its draw buttons.</summary>
public sealed class TopViewBanner : Component
{
    /// <summary>Cells on either side of the chosen one: one is seen, and one waits beyond the edge.</summary>
    const int Neighbours = 2;

    const int ImageTimeoutSeconds = 10;
    const float ChosenScale = 1.2f, GrowSeconds = 0.15f;

    /// <summary>Each offers the sells of one group, from 1 on.</summary>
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

    /// <summary>As the server has told of it last. One that has closed under the open screen stays as it was.</summary>
    public Banner Current => Data.BannerOf(banners[CurrentIndex].GachaId) ?? banners[CurrentIndex];

    static GachaData Data => GachaData.Instance;

    /// <summary>
    /// Of a group's entries, a ticket that the player can pay with comes first, and otherwise the last one.
    /// </summary>
    public static ApiGacha? GetButtonData(int groupNo, IEnumerable<ApiGacha> entries)
    {
        var group = entries.Where(entry => entry.GroupNo == groupNo).ToList();
        return group.Find(static entry => entry.CostType == CostType.Ticket && !entry.IsShort()) ?? group.LastOrDefault();
    }

    /// <summary>A picture from the web; none if it cannot be had.</summary>
    public static Observable<Texture?> LoadNewImage(string url) => HTTPRequestUtil.GetTexture(url, ImageTimeoutSeconds)
        .Select(Texture? (texture) => texture).Catch(Observable.Return<Texture?>(null));

    public void Create(Action<Banner> selected)
    {
        banners = Data.Banners;
        selectedContent = selected;
        if (Data.DrawApiGacha is { } drawn && Data.IndexOf(drawn.GachaId) is >= 0 and var index)
            Data.DrawIndex = index;
        if (Data.DrawIndex >= banners.Count)
            Data.DrawIndex = 0;
        CreateBanners();
        snapScroll.Page = Data.DrawIndex;
        snapScroll.OnPageChanged += () => Selected(IndexAt(snapScroll.Page));
        snapScroll.RefreshPage(isPlayAnimation: false);
    }

    /// <summary>Moves the strip by so many banners; it has no end.</summary>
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

    /// <summary>Leaves the first draw as the only thing to tap; it asks nothing.</summary>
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
        // Whole rounds, so that a cell which comes back on the other side shows the right banner.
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
        var place = (Quadnode)cell.Transform;
        cell.Node.Name = $"banner{banners[index].GachaId}";
        cell.Node.Below<ImageIcon>()!.Show(AssetPath.ToGachaBannerPath(banners[index].GachaId));
        cell.Node.FindChildByName("New")!.ActiveSelf = banners[index].IsNew;
        cell.Clicked.Subscribe(_ =>
            Turn((int)MathF.Round(place.AnchoredPosition.X / infiniteScroll.ItemScale) - snapScroll.Page)).AddTo(this);
        infiniteScroll.ItemList.AddLast(place);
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
