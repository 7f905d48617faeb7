namespace Nerith.Battle.UI;

/// <summary>Keeps an element over a body on the stage. Its parent fills the picture.</summary>
[OnQuad]
public sealed class BodyFollower : Component, ILateUpdate
{
    /// <summary>Units of the canvas: how far it steps aside before it climbs over another, and how fast it does either.</summary>
    const float LongestSidestep = 48, Gap = 6, EvasionSpeed = 400;

    /// <summary>What is hidden while the body is out of sight.</summary>
    [Authored] readonly Scenode body = null!;

    /// <summary>Whether it waits at the picture's edge instead, as what must be touched or read does.</summary>
    [Authored] readonly bool staysInside = false;

    /// <summary>The room at the edges that it leaves to others.</summary>
    [Authored] readonly Insets margins = new(8, 8, 8, 8);

    /// <summary>Whether it gives way to those of its kind that come before it.</summary>
    [Authored] readonly bool keepsApart = false;

    /// <summary>A panel that it stays above, and by how much.</summary>
    [Authored] readonly Quadnode? above = null;
    [Authored] readonly float clearance = 0;

    Camera? camera;
    Transform? root, height;
    Vector2 offset, evasion;

    Quadnode Quad => (Quadnode)Transform;

    /// <summary>Follows the place that lies above a root at the height of another node.</summary>
    /// <param name="offset">In units of the canvas.</param>
    public void Follow(Camera camera, Transform root, Transform? height, Vector3 offset = default)
    {
        this.camera = camera;
        this.root = root;
        this.height = height;
        this.offset = new(offset.X, offset.Y);
        Place(reach: float.PositiveInfinity);
    }

    public void Follow(BodyFollower other) => Follow(other.camera!, other.root!, other.height, new(other.offset, 0));

    public void LateUpdate() => Place(EvasionSpeed * Time.UnscaledDelta);

    static Rect Moved(Rect rect, Vector2 way) => rect with { X = rect.X + way.X, Y = rect.Y + way.Y };

    /// <param name="reach">How far it may get in giving way.</param>
    void Place(float reach)
    {
        if (camera.IsGone() || root.IsGone())
            return;
        var seen = camera.WorldToViewport(root.Position with { Y = (height.Alive() ?? root).Position.Y });
        // A tall body is in sight as long as its feet are.
        var isInSight = seen is { X: >= 0 and <= 1, Y: >= 0 } && camera.WorldToViewport(root.Position).Y <= 1;
        body.ActiveSelf = seen.Z > 0 && (staysInside || isInSight);
        if (!body.ActiveSelf)
            return;
        var (own, room) = (Quad.Rect, ((Quadnode)Quad.Parent!).Rect);
        var place = Vector2.Clamp(room.At(new(seen.X, seen.Y)) + offset,
            new(room.X - own.X + margins.Left, room.Y - own.Y + margins.Bottom),
            new(room.Right - own.Right - margins.Right, room.Top - own.Top - margins.Top));
        evasion += Vector2.Clamp(Evasion(Moved(own, place), room) - evasion, new(-reach), new(reach));
        // On whole pixels texts stay sharp, and a body that only breathes does not make the interface draw anew.
        var pixel = 1 / Canvas.PixelsPerUnit;
        Quad.AnchoredPosition = Vector2.Round((place + evasion - room.Center) / pixel) * pixel;
    }

    /// <summary>The way from where it would stand to where it covers nothing.</summary>
    Vector2 Evasion(Rect own, Rect room)
    {
        var way = Vector2.Zero;
        if (above is { Node.ActiveInHierarchy: true } && RectOf(above) is var panel && own.Right > panel.X && own.X < panel.Right)
            way.Y = MathF.Max(0, panel.Top + clearance - own.Y);
        if (!keepsApart)
            return way;
        foreach (var sibling in Node.Parent!.Children)
        {
            if (sibling == Node)
                break;
            if (sibling.Get<BodyFollower>() is not { body.ActiveInHierarchy: true } earlier)
                continue;
            var (mine, other) = (Moved(own, way), RectOf(earlier.Quad));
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

    /// <summary>Where an element lies in the parent of this one, which for the tutorial's copy is on another canvas.</summary>
    Rect RectOf(Quadnode element)
    {
        var corner = ((Quadnode)Quad.Parent!).FromScreen(element.ToScreen(element.Rect.At(Vector2.Zero))) ?? default;
        return element.Rect with { X = corner.X, Y = corner.Y };
    }
}
