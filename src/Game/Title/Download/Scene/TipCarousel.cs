using Nerith.UI;

namespace Nerith.Download;

/// <summary>
/// An endless row of tip pages that turns automatically, with a dot for each page. Only three pages are loaded at a
/// time.
/// </summary>
public sealed class TipCarousel : Component, IUpdate
{
    /// <summary>Seconds for which a page is shown.</summary>
    [Authored] readonly float duration = 10;

    /// <summary>The paths of the pages' templates.</summary>
    [Authored] readonly List<string> pages = [];

    [Authored] readonly SnapScroll snapScroll = null!;
    [Authored] readonly InfiniteScroll content = null!;
    [Authored] readonly Shape dot = null!;

    readonly List<Shape> dots = [];
    float pageTimer;

    /// <summary>The index of the page that is shown.</summary>
    public int Index { get; private set; } = -1;

    /// <summary>The index of the page for an item of the endless row, whose number can be negative.</summary>
    public int GetIndex(int item) => pages.Count == 0 ? item : (item % pages.Count + pages.Count) % pages.Count;

    public void Next() => Turn(1);

    public void Previous() => Turn(-1);

    public void Update()
    {
        pageTimer -= Time.Delta;
        if (pageTimer < 0)
            Next();
    }

    protected override void OnEnable() => pageTimer = duration;

    protected override void OnStart()
    {
        dots.AddRange([dot, .. pages.Skip(1).Select(_ => dot.Node.Instantiate(dot.Node.Parent!).Get<Shape>()!)]);
        foreach (var (index, slot) in content.Node.Children.ToList().Index())
        {
            content.ItemList.AddLast((Quadnode)slot.Transform);
            Fill(index - 1, slot);
        }
        content.InstantateItemCount = content.ItemList.Count;
        content.Offset = -content.ItemWidth;
        content.StartScroll();
        content.Reposition();
        content.OnItemPositionChange.Subscribe(OnItemPositionChange).AddTo(this);
        FocusChange();
    }

    void Turn(int by)
    {
        pageTimer = duration;
        snapScroll.Page += by;
        snapScroll.RefreshPage(true);
    }

    /// <summary>
    /// Fills a slot that has moved to the other end of the row. The row begins one page to the left of the shown one.
    /// </summary>
    void OnItemPositionChange((int Item, Scenode Slot) moved)
    {
        Fill(moved.Item - 1, moved.Slot);
        FocusChange();
    }

    void Fill(int item, Scenode slot)
    {
        foreach (var page in slot.Children.ToList())
            page.DestroyNow();
        ResourceLoader.Load<Scenode>(pages[GetIndex(item)])!.Instantiate(slot);
    }

    void FocusChange()
    {
        Index = GetIndex(content.CurrentItemNo);
        pageTimer = duration;
        foreach (var (index, mark) in dots.Index())
            mark.State = index == Index ? ShapeState.Selected : ShapeState.Normal;
    }
}
