using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The picture of all that stands on a <see cref="Flattened"/> element, in pixels of the size that it has at rest. Like that of a
/// canvas, it is kept from frame to frame, and only what changed is painted anew.
/// </summary>
sealed class FlatPicture : IDisposable
{
    /// <summary>Frames in which the first painting can go on beside the game.</summary>
    const int Lag = 2;

    /// <summary>More than the screen shows: what shrinks draws in its surroundings.</summary>
    const float Reach = 1.25f;

    static readonly List<FlatPicture> waiting = [];

    readonly DisplayList list = new();
    readonly CpuPainting painting = new();
    readonly Queue<Moment> moments = new();
    Damage damage = new(SKRect.Empty);

    /// <summary>How the element stood and how strongly it showed in a frame.</summary>
    public readonly record struct Moment(Matrix4x4 World, float Alpha);

    /// <summary>Grows with every change of the pixels.</summary>
    public int Version { get; private set; }

    /// <summary>Whether the element is still seen as it was before it began to move.</summary>
    public bool IsAhead { get; private set; }

    public SKRectI Area => painting.Area;

    /// <summary>Takes note of how the element stands now.</summary>
    public void Remember(Scenode node) =>
        moments.Enqueue(new(node.Transform.World, node.Get<CanvasGroup>() is { Enabled: true } group ? group.Alpha : 1));

    /// <summary>Finds out what has changed on the element.</summary>
    /// <param name="surface">The panel or control on which the element stands.</param>
    /// <returns>The moment that is shown in this frame.</returns>
    public Moment Refresh(Scenode node, Look? surface)
    {
        // Who looks at a single frame wants to see how things stand.
        if (!InterfaceLayer.GoesOn)
            moments.Clear();
        Remember(node);
        IsAhead = moments.Count <= Lag + 1;
        if (!IsAhead)
            moments.Dequeue();
        if (Invert(node.Transform.World) is { } toNode)
        {
            list.Clear();
            list.AddContent(node, toNode * Matrix4x4.CreateScale(Canvas.PixelsPerUnit, -Canvas.PixelsPerUnit, 1), surface);
            Fit(((Quadnode)node.Transform).Rect.Center * Canvas.PixelsPerUnit);
            list.FindChanges(damage);
            if (damage.Parts.Count > 0)
                Version++;
            if (!waiting.Contains(this))
                waiting.Add(this);
        }
        var shown = moments.Peek();
        // The rest follows also when nothing else happens.
        if (moments.Any(later => later != shown))
            InterfaceLayer.MarkChanged();
        return shown;
    }

    /// <summary>The picture with all changes.</summary>
    public SKImage Finish()
    {
        if (damage.Parts.Count > 0)
            Start(isBeside: false);
        painting.Finish();
        return painting.ToImage();
    }

    /// <summary>Has other threads paint what is not needed in this frame.</summary>
    public static void PaintAhead()
    {
        waiting.RemoveAll(static picture => picture.damage.Parts.Count == 0 || picture.painting.IsPainting);
        // OpenGL's threads still colour this frame, and must not share the processors.
        if (waiting.Count > 0)
            Display.Current!.Gl.Finish();
        foreach (var picture in waiting)
            picture.Start(isBeside: true);
        waiting.Clear();
    }

    /// <summary>A matrix that leads back; what is seen edge-on has none. Depth does not count.</summary>
    public static Matrix4x4? Invert(Matrix4x4 matrix)
    {
        if (matrix.M33 == 0)
            matrix.M33 = 1;
        if (!Matrix4x4.Invert(matrix, out var inverse))
            return null;
        // Rounding must not make a perspective of it.
        (inverse.M14, inverse.M24, inverse.M34, inverse.M44) = (0, 0, 0, 1);
        return inverse;
    }

    public void Dispose()
    {
        waiting.Remove(this);
        moments.Clear();
        painting.Dispose();
        damage = new(SKRect.Empty);
    }

    /// <summary>Makes room for all that is drawn, as far as it can come into sight.</summary>
    void Fit(Vector2 center)
    {
        var covered = new Damage(SKRect.Inflate(new(center.X, -center.Y, center.X, -center.Y),
            Canvas.Picture.X / 2 * Reach, Canvas.Picture.Y / 2 * Reach));
        list.FindCovered(covered);
        var needed = SKRectI.Empty;
        foreach (var part in covered.Parts)
            needed = needed.IsEmpty ? SKRectI.Ceiling(part, outwards: true) : SKRectI.Union(needed, SKRectI.Ceiling(part, outwards: true));
        if (needed.IsEmpty || Area.Contains(needed))
            return;
        needed = Area.IsEmpty ? needed : SKRectI.Union(needed, Area);
        painting.Show(needed);
        damage = new(needed);
        damage.Add(needed);
    }

    void Start(bool isBeside)
    {
        painting.Finish();
        painting.Start(damage.Parts, list.Draw, isBeside: isBeside);
        damage.Clear();
    }
}
