using Nerith.UI;

namespace Nerith.Home;

/// <summary>An endless strip of banners, which turns its page when it has been left alone for ten seconds.</summary>
public sealed class HomeBannerController : Component, IUpdate
{
    const float RestSeconds = 10;

    /// <summary>A banner on either side of the one that is seen; fewer are shown twice.</summary>
    const int LeastBanners = 3;

    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly SnapScroll snapScroll = null!;
    [Authored] readonly InfiniteScroll infiniteScroll = null!;
    [Authored] readonly HomeTopBanner defaultContent = null!;
    [Authored] readonly PageDots eventNavi = null!;

    List<MEvent> events = [];
    float lastPosition;

    /// <summary>The time at which the strip moved last.</summary>
    double bannerTapInterval;

    /// <summary>The event whose banner is in front; null for an empty strip.</summary>
    public MEvent? Shown => events.ElementAtOrDefault(Page);

    int Page => events.Count == 0 ? 0 : (infiniteScroll.CurrentItemNo % events.Count + events.Count) % events.Count;

    public void CreateBunner(List<MEvent> rows)
    {
        events = rows;
        Node.ActiveSelf = rows.Count > 0;
        if (rows.Count == 0)
            return;
        var count = rows.Count < LeastBanners ? 2 * rows.Count : rows.Count;
        // The first cell stands to the left of the window, and shows the last event.
        for (var cell = 0; cell < count; cell++)
            infiniteScroll.ItemList.AddLast(CreateBanner(rows[(cell + rows.Count - 1) % rows.Count]));
        infiniteScroll.InstantateItemCount = count;
        infiniteScroll.Offset = -infiniteScroll.ItemScale;
        infiniteScroll.StartScroll();
        infiniteScroll.Reposition();
        infiniteScroll.OnItemPositionChange.Subscribe(_ => Focused()).AddTo(this);
        scrollRect.Enabled = snapScroll.Enabled = rows.Count > 1;
        Focused();
    }

    public void Update()
    {
        var position = infiniteScroll.AnchoredPosition;
        if (position != lastPosition || Input.Primary.Pressed?.IsBelow(Node) == true)
            ResetBunnerTapInverval();
        lastPosition = position;
        if (!snapScroll.Enabled || Time.Now - bannerTapInterval <= RestSeconds)
            return;
        snapScroll.Page++;
        snapScroll.Move(snapScroll.Page, isPlayAnimation: true);
        ResetBunnerTapInverval();
    }

    protected override void OnEnable() => ResetBunnerTapInverval();

    void ResetBunnerTapInverval() => bannerTapInterval = Time.Now;

    void Focused() => eventNavi.Show(Page, events.Count);

    Quadnode CreateBanner(MEvent row)
    {
        var banner = defaultContent.Another();
        banner.Node.Name = $"Banner{row.Id}";
        banner.Node.ActiveSelf = true;
        banner.OnAwake(row);
        return (Quadnode)banner.Transform;
    }
}
