namespace Nerith.Battle.UI;

/// <summary>Keeps an element of the HUD over a body on the stage. The element's parent must fill the picture.</summary>
[OnQuad]
public sealed class BodyFollower : Component, IAfterCameras
{
    /// <summary>
    /// In units of the canvas: the most that the element moves aside before it moves up instead, the gap between two elements, and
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
    /// <param name="point">The point on the body over which the element stays; without one it is the root.</param>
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

    public void AfterCameras() => Place(EvasionSpeed * Time.UnscaledDelta);

    static Rect Moved(Rect rect, Vector2 shift) => rect with { X = rect.X + shift.X, Y = rect.Y + shift.Y };

    /// <param name="reach">The most that the element may move aside in this frame.</param>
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
        var position = Vector2.Clamp(room.At(new(seen.X, seen.Y)) + offset,
            new(room.X - own.X + margins.Left, room.Y - own.Y + margins.Bottom),
            new(room.Right - own.Right - margins.Right, room.Top - own.Top - margins.Top));
        evasion += Vector2.Clamp(Evasion(Moved(own, position), room) - evasion, new(-reach), new(reach));
        // On whole pixels texts stay sharp, and a body that only breathes does not make the interface draw anew.
        var pixel = 1 / Canvas.PixelsPerUnit;
        Quad.AnchoredPosition = Vector2.Round((position + evasion - room.Center) / pixel) * pixel;
    }

    /// <summary>The offset from the element's normal position to one at which it covers nothing.</summary>
    Vector2 Evasion(Rect own, Rect room)
    {
        var shift = Vector2.Zero;
        if (above is { Node.ActiveInHierarchy: true })
        {
            var panel = RectOf(above);
            if (own.Right > panel.X && own.X < panel.Right)
                shift.Y = MathF.Max(0, panel.Top + clearance - own.Y);
        }
        foreach (var board in boards)
            if (board.Node.ActiveInHierarchy && RectOf(board) is var covered && own.Right > covered.X && own.X < covered.Right)
                shift.Y = MathF.Min(shift.Y, covered.Y - Gap - own.Top);
        if (!keepsApart)
            return shift;
        foreach (var sibling in Node.Parent!.Children)
        {
            if (sibling == Node)
                break;
            if (sibling.Get<BodyFollower>() is not { body.ActiveInHierarchy: true } earlier)
                continue;
            var mine = Moved(own, shift);
            var other = RectOf(earlier.Quad);
            var step = other.Right + Gap - mine.X;
            if (step <= 0 || mine.Right <= other.X || mine.Y >= other.Top || mine.Top <= other.Y)
                continue;
            if (shift.X + step <= LongestSidestep && mine.Right + step <= room.Right - margins.Right)
                shift.X += step;
            else
                shift.Y += other.Top - mine.Y;
        }
        return shift;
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
