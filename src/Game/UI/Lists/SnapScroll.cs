namespace Nerith.UI;

/// <summary>Makes the scroll view beside it stop at whole pages. Its owner says how large they are and how many.</summary>
public sealed class SnapScroll : Component, IDrag, ILateUpdate
{
    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly Axis direction = Axis.Horizontal;

    /// <summary>Only a drag moves it sideways, so that the wheel never leaves it between two pages.</summary>
    [Authored] readonly bool isRefuseWheelScrollHorizontal = false;

    /// <summary>A drag turns one page, however far it goes.</summary>
    [Authored] readonly bool moveOnePage = true;

    /// <summary>How far the content had come at the last two steps of the drag.</summary>
    float dragPos, prevDragPos;
    bool isDragged;

    /// <summary>Raised after every move, also one back to the same page.</summary>
    public event Action? OnPageChanged;

    [Authored] public int Page { get; set; }

    [Authored] public int MaxPage { get; set; }

    /// <summary>Whether the page stays between 0 and <see cref="MaxPage"/>.</summary>
    [Authored] public bool UseEdgeRestrict { get; set; }

    [Authored] public float PageSize { get; set; }

    /// <summary>A drag whose last step is at least this long is a flick.</summary>
    [Authored] public float ScrollableDistance { get; set; } = 2;

    /// <summary>The pages that a flick turns.</summary>
    [Authored] public int MinMovePage { get; set; } = 1;

    [Authored] public TweenAnchorPosition Tween { get; } = new();

    public Observable<Vector2> ValueChangedEvent => scrollRect.Changed;

    Quadnode Content => scrollRect.Content;

    /// <summary>How far the content has come from page 0 towards higher ones.</summary>
    float Way => direction == Axis.Vertical ? Content.AnchoredPosition.Y : -Content.AnchoredPosition.X;

    /// <summary>Goes to the page that the drag has led to.</summary>
    public void Move()
    {
        scrollRect.StopMovement();
        var (distance, flick) = (Way - PageSize * Page, Way - prevDragPos);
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
        // In every frame, because a recycling list switches its axis on whenever it starts.
        if (isRefuseWheelScrollHorizontal && !isDragged)
            scrollRect.Horizontal = false;
    }

    bool IDrag.Wants(Pointer pointer) => MathF.Abs(pointer.Delta[(int)direction]) >= MathF.Abs(pointer.Delta[1 - (int)direction]);

    void IDrag.OnBeginDrag(Pointer pointer)
    {
        Tween.Stop();
        isDragged = true;
        scrollRect.Horizontal |= isRefuseWheelScrollHorizontal;
        dragPos = prevDragPos = Way;
    }

    void IDrag.OnDrag(Pointer pointer)
    {
        prevDragPos = dragPos;
        dragPos = Way;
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
        Page = (int)(UseEdgeRestrict ? Math.Clamp(next, 0, Math.Max(MaxPage, 0)) : Math.Clamp(next, int.MinValue, int.MaxValue));
    }
}
