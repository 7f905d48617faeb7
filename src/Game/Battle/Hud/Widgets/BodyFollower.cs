namespace Nerith.Battle.UI;

/// <summary>Keeps an element over a body on the stage. Its parent fills the picture.</summary>
[OnQuad]
public sealed class BodyFollower : Component, ILateUpdate
{
    /// <summary>What is hidden while the body is out of sight.</summary>
    [Authored] readonly Scenode body = null!;

    /// <summary>Whether it waits at the picture's edge instead, as what must be touched or read does.</summary>
    [Authored] readonly bool staysInside = false;

    /// <summary>The room at the edges that it leaves to others.</summary>
    [Authored] readonly Insets margins = new(8, 8, 8, 8);

    Camera? camera;
    Transform? root, height;
    Vector2 offset;

    /// <summary>Follows the place that lies above a root at the height of another node.</summary>
    /// <param name="offset">In units of the canvas.</param>
    public void Follow(Camera camera, Transform root, Transform? height, Vector3 offset = default)
    {
        (this.camera, this.root, this.height, this.offset) = (camera, root, height, new(offset.X, offset.Y));
        LateUpdate();
    }

    public void Follow(BodyFollower other) => Follow(other.camera!, other.root!, other.height, new(other.offset, 0));

    public void LateUpdate()
    {
        if (camera.IsGone() || root.IsGone())
            return;
        var seen = camera.WorldToViewport(root.Position with { Y = (height.Alive() ?? root).Position.Y });
        // A tall body is in sight as long as its feet are.
        var isInSight = seen is { X: >= 0 and <= 1, Y: >= 0 } && camera.WorldToViewport(root.Position).Y <= 1;
        body.ActiveSelf = seen.Z > 0 && (staysInside || isInSight);
        if (!body.ActiveSelf)
            return;
        var quad = (Quadnode)Transform;
        var (own, room) = (quad.Rect, ((Quadnode)quad.Parent!).Rect);
        var place = Vector2.Clamp(room.At(new(seen.X, seen.Y)) + offset,
            new(room.X - own.X + margins.Left, room.Y - own.Y + margins.Bottom),
            new(room.Right - own.Right - margins.Right, room.Top - own.Top - margins.Top));
        // On whole pixels texts stay sharp, and a body that only breathes does not make the interface draw anew.
        var pixel = 1 / Canvas.PixelsPerUnit;
        quad.AnchoredPosition = Vector2.Round((place - room.Center) / pixel) * pixel;
    }
}
