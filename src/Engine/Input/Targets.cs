namespace Nerith.Engine;

/// <summary>
/// Finds what lies under a point of the picture: the topmost interface element that takes touches, else an object of
/// the 3D world.
/// </summary>
public static class Targets
{
    static readonly List<(int Rank, int Index, Canvas Canvas)> sheets = [];

    public static IRayTargets? World { get; set; }

    public static Scenode? At(Vector2 screen) => InInterface(screen) ?? World?.At(screen);

    public static Scenode? InInterface(Vector2 screen)
    {
        for (var i = 0; i < Canvas.Active.Count; i++)
            if (Canvas.Active[i] is { IsSheet: true } canvas && RankOf(canvas) is { } rank)
                sheets.Add((rank, i, canvas));
        sheets.Sort(static (a, b) => (b.Rank, b.Index).CompareTo((a.Rank, a.Index)));
        Scenode? found = null;
        foreach (var (_, _, canvas) in sheets)
            found ??= Find(canvas.Node, canvas.Quad.RayAt(screen), IsOpen(canvas.Node.Parent), isSheet: true);
        sheets.Clear();
        return found;
    }

    /// <summary>
    /// The order in which canvases are searched: first those over everything, then those of cameras in the reverse
    /// order of drawing. Null for a canvas that is not shown on the screen.
    /// </summary>
    static int? RankOf(Canvas canvas)
    {
        if (canvas.DrawnBy is not { } camera)
            return int.MaxValue;
        if (camera.Base.Target is not null)
            return null;
        return camera.Base.Order * 100 + (camera.IsOverlay ? camera.Base.Stack.IndexOf(camera) + 1 : 0);
    }

    /// <summary>Whether the groups from a node upwards let touches reach what lies below it.</summary>
    static bool IsOpen(Scenode? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.Get<CanvasGroup>() is { IsActive: true } group && (!group.BlocksTouches || group.IgnoresParents))
                return group.BlocksTouches;
        return true;
    }

    /// <summary>Searches a node and everything below it, from the last drawn to the first.</summary>
    static Scenode? Find(Scenode node, LocalRay ray, bool isOpen, bool isSheet = false)
    {
        if (ray.Point is not { } point)
            return null;
        var isInside = ((Quadnode)node.Transform).Rect.Contains(point);
        bool isTarget = false, isTouchable = false, isRefused = false;
        var components = node.Components;
        for (var i = 0; i < components.Count; i++)
            switch (components[i])
            {
                case Canvas { IsActive: true, IsSheet: true } when !isSheet:
                    return null;
                case CanvasGroup { IsActive: true } group:
                    isOpen = group.BlocksTouches && (isOpen || group.IgnoresParents);
                    break;
                case RectangleMask { IsActive: true } or ShapeMask { IsActive: true } when !isInside:
                    return null;
                case Graphic { IsActive: true } graphic:
                    isTarget |= graphic.OwnChoice == true;
                    isRefused |= graphic.OwnChoice == false;
                    break;
                case ITouchable touchable when components[i].IsActive:
                    isTouchable |= touchable.IsTouchable;
                    break;
            }
        for (var i = node.Children.Count - 1; i >= 0; i--)
            if (node.Children[i] is { ActiveSelf: true, Transform: Quadnode } child
                && Find(child, ray.Into(child.Transform), isOpen) is { } found)
                return found;
        return isInside && isOpen && (isTarget || isTouchable && !isRefused) ? node : null;
    }
}

/// <summary>Finds the object of the 3D world at a point of the picture that no interface element covers.</summary>
public interface IRayTargets
{
    /// <param name="screen">Pixels from the lower left corner.</param>
    Scenode? At(Vector2 screen);
}
