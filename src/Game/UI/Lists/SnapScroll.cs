namespace Nerith.UI;

/// <summary>Makes a scroll view stop at whole pages. The owner sets their size and number.</summary>
public sealed class SnapScroll : Component, IDrag, ILateUpdate
{
    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly Axis direction = Axis.Horizontal;

    /// <summary>
    /// Whether the wheel is disabled for horizontal scrolling, because it would stop between two pages.
    /// </summary>
    [Authored] readonly bool isRefuseWheelScrollHorizontal = false;

    /// <summary>Whether a drag turns one page at most.</summary>
    [Authored] readonly bool moveOnePage = true;

    /// <summary>The position of the content at the last two steps of a drag.</summary>
    float dragPos, prevDragPos;
    bool isDragged;

    /// <summary>Raised after every movement, also if the page is the same.</summary>
    public event Action? OnPageChanged;

    [Authored] public int Page { get; set; }

    [Authored] public int MaxPage { get; set; }

    /// <summary>Whether the page stays between 0 and <see cref="MaxPage"/>.</summary>
    [Authored] public bool UseEdgeRestrict { get; set; }

    [Authored] public float PageSize { get; set; }

    /// <summary>The least length of a drag's last step with which it counts as a flick.</summary>
    [Authored] public float ScrollableDistance { get; set; } = 2;

    /// <summary>The pages that a flick turns.</summary>
    [Authored] public int MinMovePage { get; set; } = 1;

    [Authored] public TweenAnchorPosition Tween { get; } = new();

    public Observable<Vector2> ValueChangedEvent => scrollRect.Changed;

    Quadnode Content => scrollRect.Content;

    /// <summary>The distance of the content from page 0.</summary>
    float Offset => direction == Axis.Vertical ? Content.AnchoredPosition.Y : -Content.AnchoredPosition.X;

    /// <summary>Moves to the page that follows from the last drag.</summary>
    public void Move()
    {
        scrollRect.StopMovement();
        var distance = Offset - PageSize * Page;
        var flick = Offset - prevDragPos;
        if (PageSize > 0 && MathF.Abs(distance) >= PageSize / 2)
            Turn(distance, (int)(MathF.Abs(distance) / PageSize + 0.5f));
        else if (MathF.Abs(flick) >= ScrollableDistance)
            Turn(flick, MinMovePage);
        RefreshPage(true);
    }

    /// <summary>Moves the content to a page and leaves <see cref="Page"/> as it is.</summary>
    public void Move(int page, bool isPlayAnimation)
    {
        var now = Content.AnchoredPosition;
        var target = direction == Axis.Vertical ? now with { Y = PageSize * page } : now with { X = -PageSize * page };
        if (isPlayAnimation)
            Tween.Run(Content, target);
        else
        {
            Tween.Stop();
            Content.AnchoredPosition = target;
            scrollRect.Changed.Invoke(scrollRect.Position);
        }
        OnPageChanged?.Invoke();
    }

    public void RefreshPage(bool isPlayAnimation) => Move(Page, isPlayAnimation);

    public void LateUpdate()
    {
        Tween.Update();
        // In every frame, because a list switches its axis on again when it starts.
        if (isRefuseWheelScrollHorizontal && !isDragged)
            scrollRect.Horizontal = false;
    }

    bool IDrag.Wants(Pointer pointer) =>
        MathF.Abs(pointer.Delta[(int)direction]) >= MathF.Abs(pointer.Delta[1 - (int)direction]);

    void IDrag.OnBeginDrag(Pointer pointer)
    {
        Tween.Stop();
        isDragged = true;
        scrollRect.Horizontal |= isRefuseWheelScrollHorizontal;
        dragPos = prevDragPos = Offset;
    }

    void IDrag.OnDrag(Pointer pointer)
    {
        prevDragPos = dragPos;
        dragPos = Offset;
    }

    void IDrag.OnEndDrag(Pointer pointer)
    {
        isDragged = false;
        Move();
    }

    protected override void OnDisable() => isDragged = false;

    void Turn(float towards, int pages)
    {
        var next = Page + (long)(moveOnePage ? 1 : pages) * (towards < 0 ? -1 : 1);
        if (UseEdgeRestrict)
            Page = (int)Math.Clamp(next, 0, Math.Max(MaxPage, 0));
        else
            Page = (int)Math.Clamp(next, int.MinValue, int.MaxValue);
    }
}
