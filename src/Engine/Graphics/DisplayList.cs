using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The recorded drawings of canvases in the order in which they are painted. A group that fades or clips what lies
/// below it is a pair of steps around its content.
/// </summary>
sealed class DisplayList
{
    enum Kind : byte { Draw, Effect, Flat, Clip, Fade, Mask, End }

    /// <param name="Bounds">Whole pixels that the step can touch; for a group, those of its content.</param>
    /// <param name="End">The step that closes a group.</param>
    /// <param name="Version">
    /// Grows with every change of something without a recording: a particle effect or a flattened element.
    /// </param>
    record struct Step(
        Kind Kind, Component Owner, SKMatrix Matrix, SKPicture? Picture, SKRect Area, float Alpha, SKRect Bounds, int End,
        int Version = 0)
    {
        /// <summary>The number of groups around the step.</summary>
        public int Depth { get; init; }

        /// <summary>Whether no group around the step clips it.</summary>
        public bool IsWhole { get; init; }

        /// <summary>Whether the step lies below a <see cref="ZoomHint"/>.</summary>
        public bool IsZooming { get; init; }
    }

    /// <summary>The active components of a node that matter for drawing it, found in one pass.</summary>
    readonly struct Parts
    {
        public readonly Canvas? Canvas;
        public readonly CanvasGroup? Group;
        public readonly RectangleMask? Frame;
        public readonly ShapeMask? Mask;
        public readonly Shape? Shape;
        public readonly Graphic? Graphic;
        public readonly ParticleEffect? Effect;
        public readonly Flattened? Flattened;
        public readonly bool IsCover, IsZooming;

        public Parts(Scenode node)
        {
            foreach (var component in node.ComponentSpan)
                if (component.Enabled)
                    switch (component)
                    {
                        case Graphic graphic:
                            Graphic ??= graphic;
                            Shape ??= graphic as Shape;
                            break;
                        case CanvasGroup group:
                            Group = group;
                            break;
                        case RectangleMask frame:
                            Frame = frame;
                            break;
                        case ShapeMask mask:
                            Mask = mask;
                            break;
                        case ParticleEffect effect:
                            Effect = effect;
                            break;
                        case Flattened flattened when RasterCache.IsWorthwhile:
                            Flattened = flattened;
                            break;
                        case ScreenCover:
                            IsCover = true;
                            break;
                        case ZoomHint:
                            IsZooming = true;
                            break;
                        case Canvas canvas:
                            Canvas = canvas;
                            break;
                    }
        }
    }

    /// <param name="Limit">The pixels outside which the group's content is clipped.</param>
    record struct Group(int Step, SKRect Limit, SKRect Content);

    static readonly SKPaint masking = new() { BlendMode = SKBlendMode.DstIn };
    static readonly SKSamplingOptions between = new(SKFilterMode.Linear);
    static readonly SKRect everywhere = new(-1e9f, -1e9f, 1e9f, 1e9f);

    readonly List<Group> open = [];
    readonly Dictionary<(Kind, Component), int> formerIndices = [];
    readonly SKPaint fading = new();
    List<Step> steps = [];
    List<Step> former = [];
    Matrix4x4 toPixels;
    Look? surface;
    bool isZooming;

    public int Count => steps.Count;

    /// <summary>
    /// The number of steps, counted from the first, that were the same before the last <see cref="FindChanges"/>. No
    /// group begins among them and ends behind.
    /// </summary>
    public int Unchanged { get; private set; }

    /// <summary>Empties the list. The steps so far are kept for <see cref="FindChanges"/>.</summary>
    public void Clear()
    {
        (steps, former) = (former, steps);
        steps.Clear();
    }

    /// <summary>Adds everything that a canvas shows.</summary>
    public void Add(Canvas canvas, in Matrix4x4 worldToPixels)
    {
        toPixels = worldToPixels;
        surface = null;
        // A sheet within another one keeps the fades and cuts of what it lies in.
        if (AddAncestors(canvas.Node.Parent))
            AddNode(canvas.Node, isSheet: true);
        CloseTo(0);
    }

    /// <summary>Adds everything that an element shows, but without its own fade.</summary>
    /// <param name="on">The panel or control on which it stands.</param>
    public void AddContent(Scenode node, in Matrix4x4 worldToPixels, Look? on)
    {
        toPixels = worldToPixels;
        surface = on;
        AddNode(node, isContent: true);
        CloseTo(0);
    }

    /// <summary>Paints the steps that touch a part of the picture.</summary>
    public void Draw(SKCanvas canvas, SKRect within) => Draw(canvas, within, 0, steps.Count);

    /// <summary>Paints the steps from first up to, not including, end.</summary>
    public void Draw(SKCanvas canvas, SKRect within, int first, int end) =>
        Draw(canvas, within, first, end, shift: default, keepsMasks: RasterCache.IsWorthwhile);

    void Draw(SKCanvas canvas, SKRect within, int first, int end, SKPoint shift, bool keepsMasks)
    {
        var all = CollectionsMarshal.AsSpan(steps);
        var moved = SKMatrix.CreateTranslation(shift.X, shift.Y);
        for (var i = first; i < end; i++)
        {
            ref var step = ref all[i];
            if (step.Kind != Kind.End && !step.Bounds.IntersectsWith(within)
                || step.Kind == Kind.Mask && keepsMasks && DrawKept(canvas, i))
            {
                if (step.Kind is not (Kind.Draw or Kind.Effect or Kind.Flat))
                    i = step.End;
                continue;
            }
            var matrix = shift.IsEmpty ? step.Matrix : step.Matrix.PostConcat(moved);
            switch (step.Kind)
            {
                case Kind.Draw:
                    ((Graphic)step.Owner).Paint(canvas, step.Picture!, matrix, step.Alpha < 1 ? Fading(step.Alpha) : null,
                        step.IsZooming);
                    break;
                case Kind.Effect:
                    canvas.SetMatrix(matrix);
                    var effect = (ParticleEffect)step.Owner;
                    effect.Pictures?.Brush.Draw(canvas, effect);
                    break;
                case Kind.Flat:
                    canvas.SetMatrix(matrix);
                    var flat = ((Flattened)step.Owner).Picture;
                    using (var picture = flat.Finish())
                        canvas.DrawImage(picture, flat.Area.Left, flat.Area.Top, between,
                            step.Alpha < 1 ? Fading(step.Alpha) : null);
                    break;
                case Kind.Clip:
                    canvas.Save();
                    canvas.SetMatrix(matrix);
                    canvas.ClipRect(step.Area, antialias: true);
                    break;
                case Kind.Fade:
                    canvas.SetMatrix(moved);
                    canvas.SaveLayer(step.Bounds, Fading(step.Alpha));
                    break;
                case Kind.Mask:
                    canvas.Save();
                    canvas.SetMatrix(moved);
                    canvas.ClipRect(step.Bounds);
                    canvas.SaveLayer();
                    break;
                default:
                    if (step.Picture is { } mask)
                    {
                        // Only a layer also cuts in those parts of the picture that the mask itself does not reach.
                        canvas.SaveLayer(masking);
                        canvas.SetMatrix(matrix);
                        canvas.DrawPicture(mask);
                        canvas.Restore();
                        canvas.Restore();
                    }
                    canvas.Restore();
                    break;
            }
        }
    }

    /// <summary>
    /// Draws a mask from kept pixels if its content has not changed: painted anew, a mask takes two layers each time.
    /// It may move as a whole.
    /// </summary>
    bool DrawKept(SKCanvas canvas, int mask)
    {
        var first = steps[mask];
        var origin = first.IsWhole ? new SKPoint(first.Matrix.TransX, first.Matrix.TransY) : default;
        var look = new HashCode();
        foreach (ref var step in CollectionsMarshal.AsSpan(steps)[mask..first.End])
        {
            var matrix = step.Matrix;
            // Each position is rounded by itself, so that elements tremble a little against each other while they move.
            matrix.TransX = MathF.Round((matrix.TransX - origin.X) * 4);
            matrix.TransY = MathF.Round((matrix.TransY - origin.Y) * 4);
            look.Add((step.Picture?.UniqueId, matrix, step.Area, step.Alpha, first.IsWhole ? default : step.Bounds,
                step.Version));
        }
        var cache = ((ShapeMask)first.Owner).Cache;
        if (cache.IsDue(look.ToHashCode()))
            Keep(cache, mask, origin);
        return cache.TryDraw(canvas, origin);
    }

    void Keep(RasterCache cache, int mask, SKPoint origin) => cache.Keep(steps[mask].Bounds, origin,
        (canvas, shift) => Draw(canvas, everywhere, mask, steps[mask].End + 1, shift, keepsMasks: false));

    /// <summary>Adds the places where anything is drawn.</summary>
    public void FindCovered(Damage covered)
    {
        foreach (ref var step in CollectionsMarshal.AsSpan(steps))
            if (step.Kind is Kind.Draw or Kind.Effect or Kind.Flat)
                covered.Add(step.Bounds);
    }

    /// <summary>Adds the places where the picture differs from the one before the last <see cref="Clear"/>.</summary>
    public void FindChanges(Damage damage)
    {
        // Mostly the two lists hold the same steps, or differ in one stretch.
        int start = 0, shorter = Math.Min(steps.Count, former.Count), unchanged = 0;
        for (; start < shorter && IsSameThing(steps[start], former[start]); start++)
            if (!Compare(steps[start], former[start], damage) && unchanged == start)
                unchanged++;
        Unchanged = CloseGroups(unchanged);
        int end = steps.Count, formerEnd = former.Count;
        for (; end > start && formerEnd > start && IsSameThing(steps[end - 1], former[formerEnd - 1]); end--, formerEnd--)
            Compare(steps[end - 1], former[formerEnd - 1], damage);

        // Within that stretch, steps that keep their order are compared too. So a number that appears at one end of the
        // picture and a mark that goes at the other leave everything between them alone. All other steps have come,
        // gone or changed places.
        for (var i = start; i < formerEnd; i++)
            formerIndices[(former[i].Kind, former[i].Owner)] = i;
        var next = start;
        for (var i = start; i < end; i++)
        {
            if (!formerIndices.TryGetValue((steps[i].Kind, steps[i].Owner), out var index) || index < next)
            {
                damage.Add(steps[i].Bounds);
                continue;
            }
            for (; next < index; next++)
                damage.Add(former[next].Bounds);
            Compare(steps[i], former[next++], damage);
        }
        for (; next < formerEnd; next++)
            damage.Add(former[next].Bounds);
        // Kept any longer, the old steps would hold the former scene in memory while the picture stands still.
        former.Clear();
        formerIndices.Clear();
    }

    static bool IsSameThing(in Step a, in Step b) => a.Kind == b.Kind && a.Owner == b.Owner;

    /// <summary>The largest number of steps, but at most so many, that leaves no group open.</summary>
    int CloseGroups(int most)
    {
        var count = 0;
        while (count < most)
        {
            var end = steps[count].Kind is Kind.Clip or Kind.Fade or Kind.Mask ? steps[count].End : count;
            if (end >= most)
                break;
            count = end + 1;
        }
        return count;
    }

    /// <returns>Whether the step has changed.</returns>
    static bool Compare(in Step step, in Step old, Damage damage)
    {
        if (step.Picture == old.Picture && step.Alpha == old.Alpha && step.Matrix == old.Matrix && step.Area == old.Area
            && step.Version == old.Version && step.Depth == old.Depth && step.IsZooming == old.IsZooming)
            return false;
        damage.Add(step.Bounds);
        damage.Add(old.Bounds);
        return true;
    }

    SKPaint Fading(float alpha)
    {
        fading.ColorF = new SKColorF(0, 0, 0, alpha);
        return fading;
    }

    bool AddAncestors(Scenode? node)
    {
        if (node is null)
            return true;
        if (!AddAncestors(node.Parent))
            return false;
        var parts = new Parts(node);
        if (parts.Group is { } group)
        {
            if (group.IgnoresParents)
                LeaveFades();
            if (!OpenFade(group))
                return false;
        }
        surface = parts.Shape?.Now ?? surface;
        OpenCuts(node, parts);
        return true;
    }

    /// <param name="isSheet">Whether the node begins a canvas of its own level.</param>
    /// <param name="isContent">Whether the caller adds the node's own fade.</param>
    void AddNode(Scenode node, bool isSheet = false, bool isContent = false)
    {
        if (!node.ActiveInHierarchy)
            return;
        var parts = new Parts(node);
        if (!isSheet && parts.Canvas is { IsSheet: true })
            return;
        if (parts.Flattened is { } flattened && !isContent)
        {
            AddFlat(node, flattened.Picture, flattened);
            return;
        }
        var outside = open.Count;
        Step[]? left = null;
        if (parts.Group is { } group && !isContent)
        {
            if (group.IgnoresParents && open.Count > 0)
            {
                left = LeaveFades();
                outside = open.Count;
            }
            if (!OpenFade(group))
                return;
        }
        if (parts.IsCover && open.Count == 0)
            steps.Clear();
        var around = toPixels;
        var below = surface;
        var wasZooming = isZooming;
        isZooming |= parts.IsZooming;
        if (parts.Shape is { } shape)
        {
            surface = shape.Now;
            if (surface.Scale != 1 || surface.Shift != default)
                toPixels = Move(node, surface) * toPixels;
        }
        if (parts.Graphic is not null && parts.Mask is not { IsShown: false })
            AddGraphics(node);
        if (parts.Effect is { IsSeen: true } effect)
            AddEffect(effect);
        OpenCuts(node, parts);
        if (parts.Shape is not null && surface!.Content < 1)
            Open(new Step(Kind.Fade, parts.Shape, default, null, default, surface.Content, everywhere, 0));
        var children = node.ChildSpan;
        for (var i = 0; i < children.Length; i++)
            AddNode(children[i]);
        toPixels = around;
        surface = below;
        isZooming = wasZooming;
        CloseTo(outside);
        if (left is null)
            return;
        CloseTo(0);
        foreach (var step in left)
            Open(step);
    }

    /// <summary>Adds the kept picture of an element that moves as a whole, as it stood some frames ago.</summary>
    void AddFlat(Scenode node, FlatPicture picture, Flattened owner)
    {
        var (world, alpha) = picture.Refresh(node, surface);
        if (alpha <= 0)
            return;
        var around = toPixels;
        // Undoes how the element has moved since then.
        if (FlatPicture.Invert(node.Transform.World) is { } toNode)
            toPixels = toNode * world * toPixels;
        if (picture.IsAhead)
        {
            var outside = open.Count;
            if (alpha < 1)
                Open(new Step(Kind.Fade, owner, default, null, default, alpha, everywhere, 0));
            AddNode(node, isContent: true);
            CloseTo(outside);
        }
        else if (!picture.Area.IsEmpty)
        {
            var matrix = MatrixOf(node).PreConcat(SKMatrix.CreateScale(1 / Canvas.PixelsPerUnit, 1 / Canvas.PixelsPerUnit));
            Add(new Step(Kind.Flat, owner, matrix, null, default, alpha, Pixels(matrix, picture.Area), 0, picture.Version));
        }
        toPixels = around;
    }

    void AddGraphics(Scenode node)
    {
        var matrix = MatrixOf(node);
        foreach (var component in node.ComponentSpan)
            if (component is Graphic { IsActive: true, Alpha: > 0 } graphic)
                Add(new Step(Kind.Draw, graphic, matrix, graphic.Record(surface), default,
                    graphic.Alpha, Pixels(matrix, graphic.DrawnArea), 0));
    }

    void AddEffect(ParticleEffect effect)
    {
        var matrix = MatrixOf(effect.Node);
        Add(new Step(Kind.Effect, effect, matrix, null, default, 1, Pixels(matrix, EffectBrush.AreaOf(effect)), 0,
            effect.Version));
    }

    /// <summary>Opens the group's fade, if it has one. False when nothing below it can be seen.</summary>
    bool OpenFade(CanvasGroup group)
    {
        if (group.Alpha is > 0 and < 1)
            Open(new Step(Kind.Fade, group, default, null, default, group.Alpha, everywhere, 0));
        return group.Alpha > 0;
    }

    void OpenCuts(Scenode node, in Parts parts)
    {
        if (parts.Frame is { } frame)
        {
            var area = ((Quadnode)node.Transform).Rect.ToSkia();
            var matrix = MatrixOf(node);
            Open(new Step(Kind.Clip, frame, matrix, null, area, 1, Pixels(matrix, area), 0));
        }
        if (parts is { Mask: { } mask, Graphic: { } shape })
        {
            var whole = shape.Record(surface);
            var matrix = MatrixOf(node);
            Open(new Step(Kind.Mask, mask, matrix, shape.RecordCut() ?? whole, default, 1,
                Pixels(matrix, shape.DrawnArea), 0));
        }
    }

    /// <summary>Ends the open fades, but not the clips and masks. Returns the groups that were open before.</summary>
    Step[] LeaveFades()
    {
        var left = open.Select(group => steps[group.Step] with { Bounds = group.Limit }).ToArray();
        CloseTo(0);
        foreach (var step in left)
            if (step.Kind != Kind.Fade)
                Open(step);
        return left;
    }

    void Open(Step step)
    {
        var whole = step.Bounds;
        if (open.Count > 0)
            step.Bounds = SKRect.Intersect(step.Bounds, open[^1].Limit);
        step = step with { IsWhole = step.Bounds == whole };
        open.Add(new Group(steps.Count, step.Bounds, SKRect.Empty));
        steps.Add(step);
    }

    void CloseTo(int count)
    {
        while (open.Count > count)
        {
            var group = open[^1];
            open.RemoveAt(open.Count - 1);
            ref var step = ref CollectionsMarshal.AsSpan(steps)[group.Step];
            step.Bounds = group.Content;
            step.End = steps.Count;
            Add(step with { Kind = Kind.End });
        }
    }

    void Add(Step step)
    {
        if (open.Count > 0)
        {
            ref var group = ref CollectionsMarshal.AsSpan(open)[^1];
            step.Bounds = SKRect.Intersect(step.Bounds, group.Limit);
            if (!step.Bounds.IsEmpty)
                group.Content = group.Content.IsEmpty ? step.Bounds : SKRect.Union(group.Content, step.Bounds);
        }
        steps.Add(step with { Depth = open.Count, IsZooming = isZooming });
    }

    /// <summary>How a look moves an element with its content: scaled around its centre and shifted.</summary>
    static Matrix4x4 Move(Scenode node, Look look)
    {
        var quad = (Quadnode)node.Transform;
        var center = new Vector3(quad.Rect.Center, 0);
        var shift = quad.ToWorld(center + new Vector3(look.Shift.X, -look.Shift.Y, 0)) - quad.ToWorld(center);
        return Matrix4x4.CreateScale(look.Scale, quad.ToWorld(center)) * Matrix4x4.CreateTranslation(shift);
    }

    SKMatrix MatrixOf(Scenode node)
    {
        var matrix = node.Transform.World * toPixels;
        // The drawing's y points down, the element's up.
        return new SKMatrix(
            Steady(matrix.M11, 16), -Steady(matrix.M21, 16), Steady(matrix.M41, 5),
            Steady(matrix.M12, 16), -Steady(matrix.M22, 16), Steady(matrix.M42, 5),
            matrix.M14, -matrix.M24, matrix.M44);
    }

    /// <summary>
    /// Rounds to so many binary places. An element in front of a moving camera would tremble otherwise, and be painted
    /// again in every frame.
    /// </summary>
    static float Steady(float value, int bits) => MathF.Round(value * (1 << bits)) / (1 << bits);

    static SKRect Pixels(in SKMatrix matrix, SKRect area)
    {
        SKRect bounds;
        if (matrix is { SkewX: 0, SkewY: 0, ScaleX: > 0, ScaleY: > 0, Persp0: 0, Persp1: 0, Persp2: 1 })
            bounds = new SKRect(
                area.Left * matrix.ScaleX + matrix.TransX, area.Top * matrix.ScaleY + matrix.TransY,
                area.Right * matrix.ScaleX + matrix.TransX, area.Bottom * matrix.ScaleY + matrix.TransY);
        else
            bounds = matrix.MapRect(area);
        // One pixel more than needed, because soft edges colour a little of the next one.
        return new SKRect(MathF.Floor(bounds.Left) - 1, MathF.Floor(bounds.Top) - 1,
            MathF.Ceiling(bounds.Right) + 1, MathF.Ceiling(bounds.Bottom) + 1);
    }
}
