namespace Nerith.Engine;

/// <summary>
/// Finds the control to which keys lead: the first of a window, the next in a direction, or the next row of a list.
/// </summary>
static class FocusSearch
{
    /// <summary>What is added to the cost of a control to which keys lead only if there is no other.</summary>
    const float LastResort = 10000;

    static readonly List<(float Cost, Control Control)> found = [];

    /// <summary>
    /// The control at which keys begin in a window: one that fills the picture and waits for a press, else the one that
    /// the game names, else the one nearest to the upper left that leads on.
    /// </summary>
    public static Control? First(Scenode? window)
    {
        // More than any distance in the picture.
        const float before = 1e5f;
        var corner = new Vector2(0, Canvas.Picture.Y);
        return Best(control => IsOffered(control, window) || IsNamed(control), Cost);

        float Cost(Control control)
        {
            var distance = Vector2.Distance(control.ScreenCenter, corner);
            if (FillsPicture(control))
                return distance - 2 * before;
            if (IsNamed(control))
                return distance - before;
            if (control.LeadsBack)
                return distance + 2 * before;
            return control.LeadsOn ? distance : distance + before;
        }
    }

    /// <summary>The control nearest to a place, in pixels.</summary>
    public static Control? Nearest(Scenode? window, Vector2 position) =>
        Best(control => IsOffered(control, window), control => Vector2.Distance(control.ScreenCenter, position));

    /// <summary>
    /// The control that follows on one that has gone with its row or list: the same one in a list that was made anew, or the
    /// nearest of its kind.
    /// </summary>
    public static Control? InPlaceOf(SelectionStop stop, Scenode window)
    {
        // More than any distance in the picture.
        const float before = 1e5f;
        return Best(control => control is not TextField && control.Node.IsBelow(window) && stop.Likeness(control) > 0,
            control => Vector2.Distance(control.ScreenCenter, stop.Position) - stop.Likeness(control) * before);
    }

    /// <summary>
    /// The nearest control in a direction that a finger could press. Keys leave a window only where it has nothing more:
    /// above a list come its tabs, however far aside, and only then the header. To the side they keep to their row. They
    /// come to what costs something only from beside it, not from another window.
    /// </summary>
    /// <param name="aside">How far the control lies beside the line on which the player moves.</param>
    public static Control? Next(Control from, Vector2 direction, Vector2 aside)
    {
        var window = Selection.Windows?.Front;
        var startsInside = IsInWindow(from);
        if (!startsInside)
            return Best(control => control != from && IsAhead(from, control, direction)
                && (window is null || direction.X == 0 || GapAside(from, control, direction) < 0), Cost);
        return Best(control => IsInside(control) && !FillsPicture(control) && IsAhead(from, control, direction), Cost)
            ?? Best(control => IsInside(control) && !FillsPicture(control) && IsInNextRow(from, control, direction), Cost)
            ?? Best(control => IsInside(control) && IsAhead(from, control, direction)
                || IsOutside(control) && (direction.X == 0 || GapAside(from, control, direction) < 0), Cost);

        bool IsInWindow(Control control) => window is not null && control.Node.IsBelow(window);

        bool IsInside(Control control) => control != from && IsInWindow(control);

        bool IsOutside(Control control) => !IsInWindow(control) && !control.Costs && !FillsPicture(control)
            && (IsAhead(from, control, direction) || IsBeyond(from, control, direction));

        float Cost(Control control) => CostOf(from, control, direction, aside)
            + (control.Costs && !startsInside && IsInWindow(control) ? LastResort : 0);
    }

    /// <summary>
    /// The next control in the list around another. A row that is not entirely visible is scrolled into sight.
    /// </summary>
    /// <param name="aside">How far the control lies beside the line on which the player moves.</param>
    public static Control? NextInList(Control from, Vector2 direction, Vector2 aside)
    {
        if (ListOf(from, direction) is not { } list)
            return null;
        Gather(control => control != from && control.Node.IsBelow(list.Content.Node) && IsAhead(from, control, direction)
            && IsInLine(from, control, direction), control => CostOf(from, control, direction, aside));
        return TakeFirst(control =>
        {
            list.Reveal(control.Quad);
            LayoutPass.Run();
            return control.IsInReach;
        });
    }

    /// <summary>
    /// Scrolls the list around a control by about a row, so that it makes the next one. False at its end.
    /// </summary>
    public static bool MoveListOn(Control from, Vector2 direction) =>
        ListOf(from, direction) is { } list
        && list.Scroll(direction, MathF.Abs(Vector2.Dot(from.Quad.Rect.Size, direction)), glides: false);

    /// <summary>
    /// Scrolls the list around the selected control, or else the one in the middle of the picture. False if there is none.
    /// </summary>
    public static bool Scroll(Control? from, Vector2 direction)
    {
        // The share of the visible part that is scrolled at a press.
        const float share = 0.6f;
        var list = from is null ? null : ListOf(from, direction);
        list ??= Targets.InInterface(Canvas.Picture / 2)?.Above<ScrollView>();
        list?.Scroll(direction, MathF.Abs(Vector2.Dot(((Quadnode)list.Content.Parent!).Rect.Size, direction)) * share,
            glides: true);
        return list is not null;
    }

    /// <summary>
    /// A place for a tap that may go anywhere, such as the dimmed area behind a guide who talks. Null where every tap
    /// would press something.
    /// </summary>
    public static Vector2? PointForAnyTap()
    {
        // The middle of the picture, or a place beside whatever stands there.
        foreach (var share in (ReadOnlySpan<Vector2>)[new(0.5f), new(0.01f, 0.5f)])
        {
            var point = Canvas.Picture * share;
            if (Handlers.Find<IClick>(Targets.InInterface(point)) is { Transform: Quadnode quad }
                && FillsPicture(Control.SizeOnScreenOf(quad)))
                return point;
        }
        return null;
    }

    /// <summary>Whether the control fills the picture, as where a tap anywhere continues.</summary>
    public static bool FillsPicture(Control control) => FillsPicture(control.SizeOnScreen);

    static bool FillsPicture(Vector2 size)
    {
        // Less than the whole, for pictures of other proportions.
        const float most = 0.9f;
        return size.X >= Canvas.Picture.X * most && size.Y >= Canvas.Picture.Y * most;
    }

    /// <summary>
    /// Whether keys may begin at a control: not at one that costs something, nor at a text field, as it would take the
    /// keys.
    /// </summary>
    static bool IsOffered(Control control, Scenode? window) =>
        control is not TextField and { Costs: false } && (window is null || control.Node.IsBelow(window));

    static bool IsNamed(Control control) => Selection.Windows?.IsFirst(control) == true;

    /// <summary>
    /// Whether a control lies in a direction: in the same row or column, or else beyond the edge and rather ahead than
    /// aside. What stands above a wide card is not at its side, nor is a far corner of the picture.
    /// </summary>
    static bool IsAhead(Control from, Control control, Vector2 direction)
    {
        var ahead = Vector2.Dot(control.ScreenCenter - from.ScreenCenter, direction);
        var aside = GapAside(from, control, direction);
        return ahead > 1 && (aside < 0
            || ahead >= aside && ahead > Vector2.Dot(from.SizeOnScreen, Vector2.Abs(direction)) / 2);
    }

    /// <summary>Whether a control lies entirely above or below another one, on the way there, however far aside.</summary>
    static bool IsBeyond(Control from, Control control, Vector2 direction) => direction.Y != 0
        && (control.ScreenCenter - from.ScreenCenter).Y * direction.Y >= (from.SizeOnScreen + control.SizeOnScreen).Y / 2;

    /// <summary>Whether a control lies beyond another one and not in a far corner, where only tabs may be.</summary>
    static bool IsInNextRow(Control from, Control control, Vector2 direction) => IsBeyond(from, control, direction)
        && (!control.LeadsOn || GapAside(from, control, direction) < Canvas.Picture.X / 3);

    /// <summary>The distance between two controls across a direction. It is negative if they share a row or column.</summary>
    static float GapAside(Control from, Control control, Vector2 direction)
    {
        var across = Across(direction);
        return Vector2.Dot(Vector2.Abs(control.ScreenCenter - from.ScreenCenter), across)
            - Vector2.Dot(from.SizeOnScreen + control.SizeOnScreen, across) / 2;
    }

    /// <summary>The axis across a direction.</summary>
    static Vector2 Across(Vector2 direction) => Vector2.Abs(new(direction.Y, direction.X));

    /// <summary>Whether a control lies in the same row or column, so that keys leave a list at its side.</summary>
    static bool IsInLine(Control from, Control control, Vector2 direction)
    {
        var offset = control.ScreenCenter - from.ScreenCenter;
        var across = Across(direction);
        return MathF.Abs(Vector2.Dot(offset, across)) <= Vector2.Dot(offset, direction)
            + Vector2.Dot(from.SizeOnScreen, across) / 2;
    }

    static float CostOf(Control from, Control control, Vector2 direction, Vector2 aside)
    {
        // Keys keep to a row or column as long as it goes on, also where hexagons are packed: the one straight ahead is
        // nearer than those that reach in from both sides. A control that fills the picture comes last.
        const float sideways = 0.75f, beyond = 3;
        var offset = control.ScreenCenter - from.ScreenCenter;
        var across = Across(direction);
        return Vector2.Dot(offset, direction) + MathF.Abs(Vector2.Dot(offset + aside, across)) * sideways
            + MathF.Max(GapAside(from, control, direction), 0) * beyond + (FillsPicture(control) ? LastResort : 0);
    }

    /// <summary>The nearest list around a control that can be scrolled in a direction.</summary>
    static ScrollView? ListOf(Control from, Vector2 direction)
    {
        for (var list = from.Node.Above<ScrollView>(); list is not null; list = list.Node.Parent?.Above<ScrollView>())
            if (list.Limit != ScrollLimit.None && (direction.X != 0 ? list.Horizontal : list.Vertical))
                return list;
        return null;
    }

    /// <summary>The control with the least cost that a finger could press.</summary>
    static Control? Best(Func<Control, bool> matches, Func<Control, float> cost)
    {
        Gather(matches, cost);
        return TakeFirst(static control => control.IsInReach);
    }

    /// <summary>The first of the listed controls that matches. The list is emptied, as it would keep their scene in memory.</summary>
    static Control? TakeFirst(Func<Control, bool> matches)
    {
        var first = found.Find(entry => matches(entry.Control)).Control;
        found.Clear();
        return first;
    }

    /// <summary>Lists the selectable controls that match, the one with the least cost first.</summary>
    static void Gather(Func<Control, bool> matches, Func<Control, float> cost)
    {
        found.Clear();
        foreach (var control in Control.Active)
            if (control.IsSelectable && matches(control))
                found.Add((cost(control), control));
        found.Sort(static (a, b) => a.Cost.CompareTo(b.Cost));
    }
}
