using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The picture of everything on a <see cref="Flattened"/> element, in pixels of the size that it has at rest. It is
/// kept from frame to frame, and only what has changed is painted again.
/// </summary>
sealed class FlatPicture : IDisposable
{
    /// <summary>
    /// The number of frames by which the picture lags, so that it can first be painted in the background.
    /// </summary>
    const int Lag = 2;

    /// <summary>
    /// The painted area as a multiple of the screen: an element that shrinks brings its surroundings into sight.
    /// </summary>
    const float Reach = 1.25f;

    static readonly List<FlatPicture> waiting = [];

    readonly DisplayList list = new();
    readonly CpuPainting painting = new();
    readonly Queue<Moment> moments = new();
    Damage damage = new(SKRect.Empty);

    /// <summary>How the element stood in a frame, and how strongly it showed.</summary>
    public readonly record struct Moment(Matrix4x4 World, float Alpha);

    /// <summary>Grows with every change of the pixels.</summary>
    public int Version { get; private set; }

    /// <summary>Whether the element is still shown as it was before it began to move, and painted in its place.</summary>
    public bool IsAhead { get; private set; }

    public SKRectI Area => painting.Area;

    /// <summary>Remembers how the element stands now.</summary>
    public void Remember(Scenode node) =>
        moments.Enqueue(new(node.Transform.World, node.Get<CanvasGroup>() is { Enabled: true } group ? group.Alpha : 1));

    /// <summary>Finds what has changed on the element.</summary>
    /// <param name="surface">The panel or control on which the element stands.</param>
    /// <returns>The moment that is shown in this frame.</returns>
    public Moment Refresh(Scenode node, Look? surface)
    {
        // A single frame must show how things stand now.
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
        // The picture has to catch up even if nothing else happens.
        if (moments.Any(later => later != shown))
            InterfaceLayer.MarkChanged();
        return shown;
    }

    /// <summary>The picture with all changes.</summary>
    public SKImage Finish()
    {
        if (damage.Parts.Count > 0)
            Start(isUrgent: true);
        painting.Finish();
        return painting.ToImage();
    }

    /// <summary>Lets other threads paint what is not needed in this frame.</summary>
    public static void PaintAhead()
    {
        waiting.RemoveAll(static picture => picture.damage.Parts.Count == 0 || picture.painting.IsPainting);
        // OpenGL's threads are still drawing this frame, and must not have to share the processors.
        if (waiting.Count > 0)
            Display.Current!.Gl.Finish();
        foreach (var picture in waiting)
            picture.Start(isUrgent: false);
        waiting.Clear();
    }

    /// <summary>The inverse of a matrix, whose depth is ignored; null for an element that is seen edge-on.</summary>
    public static Matrix4x4? Invert(Matrix4x4 matrix)
    {
        if (matrix.M33 == 0)
            matrix.M33 = 1;
        if (!Matrix4x4.Invert(matrix, out var inverse))
            return null;
        // Rounding errors must not become a perspective.
        inverse.M14 = 0;
        inverse.M24 = 0;
        inverse.M34 = 0;
        inverse.M44 = 1;
        return inverse;
    }

    public void Dispose()
    {
        waiting.Remove(this);
        moments.Clear();
        painting.Dispose();
        damage = new(SKRect.Empty);
    }

    /// <summary>Makes the picture large enough for everything that is drawn and can come into sight.</summary>
    void Fit(Vector2 center)
    {
        var covered = new Damage(SKRect.Inflate(new(center.X, -center.Y, center.X, -center.Y),
            Canvas.Picture.X / 2 * Reach, Canvas.Picture.Y / 2 * Reach));
        list.FindCovered(covered);
        var needed = SKRectI.Empty;
        foreach (var part in covered.Parts)
            needed = needed.IsEmpty
                ? SKRectI.Ceiling(part, outwards: true)
                : SKRectI.Union(needed, SKRectI.Ceiling(part, outwards: true));
        if (needed.IsEmpty || Area.Contains(needed))
            return;
        needed = Area.IsEmpty ? needed : SKRectI.Union(needed, Area);
        painting.Show(needed);
        damage = new(needed);
        damage.Add(needed);
    }

    void Start(bool isUrgent)
    {
        painting.Finish();
        painting.Start(damage.Parts, list.Draw, isUrgent: isUrgent);
        damage.Clear();
    }
}
