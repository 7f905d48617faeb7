namespace Nerith.Battle.UI;

/// <summary>Keeps an element of the HUD over a body on the stage. The element's parent must fill the picture.</summary>
[OnQuad]
public sealed class BodyFollower : Component, ILateUpdate
{
    /// <summary>
    /// In units of the canvas: the longest way aside before the element moves up instead, the gap between two elements, and
    /// the speed of these movements.
    /// </summary>
    const float LongestSidestep = 48, Gap = 6, EvasionSpeed = 400;

    /// <summary>The node that is hidden while the body is outside the picture.</summary>
    [Authored] readonly Scenode body = null!;

    /// <summary>Whether the element stays at the picture's edge while its body is outside.</summary>
    [Authored] readonly bool staysInside = false;

    /// <summary>The distances that the element keeps from the picture's edges.</summary>
    [Authored] readonly Insets margins = new(8, 8, 8, 8);

    /// <summary>Whether the element moves aside for earlier siblings instead of covering them.</summary>
    [Authored] readonly bool keepsApart = false;

    /// <summary>A panel above which the element stays, and the distance between them.</summary>
    [Authored] readonly Quadnode? above = null;
    [Authored] readonly float clearance = 0;

    /// <summary>Boards at the top of the picture, which the element must not hide behind.</summary>
    [Authored] readonly Quadnode[] boards = [];

    Camera? camera;
    Transform? root, point;
    Vector2 offset, evasion;

    Quadnode Quad => (Quadnode)Transform;

    /// <summary>Follows a body.</summary>
    /// <param name="point">The place on the body over which the element stays; without one it is the root.</param>
    /// <param name="offset">In units of the canvas.</param>
    public void Follow(Camera camera, Transform root, Transform? point, Vector3 offset = default)
    {
        this.camera = camera;
        this.root = root;
        this.point = point;
        this.offset = new(offset.X, offset.Y);
        Place(reach: float.PositiveInfinity);
    }

    public void Follow(BodyFollower other) => Follow(other.camera!, other.root!, other.point, new(other.offset, 0));

    public void LateUpdate() => Place(EvasionSpeed * Time.UnscaledDelta);

    static Rect Moved(Rect rect, Vector2 way) => rect with { X = rect.X + way.X, Y = rect.Y + way.Y };

    /// <param name="reach">The longest way that the element may move aside in this frame.</param>
    void Place(float reach)
    {
        if (camera.IsGone() || root.IsGone())
            return;
        var seen = camera.WorldToViewport((point.Alive() ?? root).Position);
        // A tall body is in sight as long as its feet are.
        var isInSight = seen is { X: >= 0 and <= 1, Y: >= 0 } && camera.WorldToViewport(root.Position).Y <= 1;
        body.ActiveSelf = seen.Z > 0 && (staysInside || isInSight);
        if (!body.ActiveSelf)
            return;
        var own = Quad.Rect;
        var room = ((Quadnode)Quad.Parent!).Rect;
        var place = Vector2.Clamp(room.At(new(seen.X, seen.Y)) + offset,
            new(room.X - own.X + margins.Left, room.Y - own.Y + margins.Bottom),
            new(room.Right - own.Right - margins.Right, room.Top - own.Top - margins.Top));
        evasion += Vector2.Clamp(Evasion(Moved(own, place), room) - evasion, new(-reach), new(reach));
        // On whole pixels texts stay sharp, and a body that only breathes does not make the interface draw anew.
        var pixel = 1 / Canvas.PixelsPerUnit;
        Quad.AnchoredPosition = Vector2.Round((place + evasion - room.Center) / pixel) * pixel;
    }

    /// <summary>The way from the element's normal place to one at which it covers nothing.</summary>
    Vector2 Evasion(Rect own, Rect room)
    {
        var way = Vector2.Zero;
        if (above is { Node.ActiveInHierarchy: true })
        {
            var panel = RectOf(above);
            if (own.Right > panel.X && own.X < panel.Right)
                way.Y = MathF.Max(0, panel.Top + clearance - own.Y);
        }
        foreach (var board in boards)
            if (board.Node.ActiveInHierarchy && RectOf(board) is var covered && own.Right > covered.X && own.X < covered.Right)
                way.Y = MathF.Min(way.Y, covered.Y - Gap - own.Top);
        if (!keepsApart)
            return way;
        foreach (var sibling in Node.Parent!.Children)
        {
            if (sibling == Node)
                break;
            if (sibling.Get<BodyFollower>() is not { body.ActiveInHierarchy: true } earlier)
                continue;
            var mine = Moved(own, way);
            var other = RectOf(earlier.Quad);
            var step = other.Right + Gap - mine.X;
            if (step <= 0 || mine.Right <= other.X || mine.Y >= other.Top || mine.Top <= other.Y)
                continue;
            if (way.X + step <= LongestSidestep && mine.Right + step <= room.Right - margins.Right)
                way.X += step;
            else
                way.Y += other.Top - mine.Y;
        }
        return way;
    }

    /// <summary>
    /// The rectangle of an element in the space of this element's parent. For the tutorial's copy, that is on another
    /// canvas.
    /// </summary>
    Rect RectOf(Quadnode element)
    {
        var corner = ((Quadnode)Quad.Parent!).FromScreen(element.ToScreen(element.Rect.At(Vector2.Zero))) ?? default;
        return element.Rect with { X = corner.X, Y = corner.Y };
    }
}
