namespace Nerith.Battle;

/// <summary>
/// Finds a position for each pop-up: at its unit, clear of the HUD, and never over another pop-up. Later ones stand above
/// earlier ones, or beside them where there is no room above.
/// </summary>
public sealed class PopUpLayer : Component, IAfterCameras
{
    /// <summary>The part of the picture in which the middles of pop-ups may stand.</summary>
    static readonly Rect free = new(0.14f, 0.27f, 0.72f, 0.45f);

    /// <summary>
    /// The height up to which they may stand over a unit that is taller than that part, so as not to cover its face.
    /// </summary>
    const float Highest = 0.85f;

    /// <summary>The distance between two positions that are tried, in units of the interface.</summary>
    const float Step = 12;

    /// <summary>A camera that moves by more metres than this in one frame, or turns further, has cut to another shot.</summary>
    const float Cut = 0.8f, CutTurn = 0.98f;

    readonly List<PopUp> shown = [];
    IVFXContext? context;
    Vector3 seenFrom, seenAlong;

    /// <summary>The rectangles of all visible pop-ups, in the layer's units.</summary>
    public List<Rect> Rooms => shown.FindAll(static popUp => popUp.IsAlive)
        .ConvertAll(static popUp => Around(popUp.Transform.LocalPosition.AsVector2(), popUp.Size));

    public void Add(PopUp popUp, IVFXContext context)
    {
        this.context = context;
        shown.RemoveAll(static one => !one.IsAlive);
        var area = ((Quadnode)Transform).Rect;
        var seen = context.Camera.WorldToViewport(popUp.Anchor);
        var middle = FindRoom(area, area.At(ShareOf(seen)), popUp.Size);
        var share = (middle - area.At(Vector2.Zero)) / area.Size;
        // As far away as its unit, so that it stays with that while the camera drifts.
        popUp.StandAt(context.Camera.ViewportToWorld(new(share, MathF.Max(MathF.Abs(seen.Z), 1))), context);
        shown.Add(popUp);
    }

    /// <summary>Places all pop-ups anew after a cut, and removes those whose unit is no longer in the picture.</summary>
    public void AfterCameras()
    {
        if (context is null)
            return;
        var eye = context.Camera.Transform;
        var hasCut = Vector3.Distance(seenFrom, eye.Position) > Cut || Vector3.Dot(seenAlong, eye.Forward) < CutTurn;
        (seenFrom, seenAlong) = (eye.Position, eye.Forward);
        if (!hasCut)
            return;
        var living = shown.FindAll(static popUp => popUp.IsAlive);
        shown.Clear();
        foreach (var popUp in living)
            if (context.Camera.WorldToViewport(popUp.Anchor) is { X: > 0 and < 1, Y: > 0 and < 1.2f, Z: > 0 })
                Add(popUp, context);
            else
                popUp.Node.DestroyNow();
    }

    static Vector2 ShareOf(Vector3 seen)
    {
        var share = seen.Z < 0 ? new Vector2(1 - seen.X, 1 - seen.Y) : new Vector2(seen.X, seen.Y);
        return Vector2.Clamp(share, free.At(Vector2.Zero), new(free.Right, Highest));
    }

    /// <summary>The free position with the least distance from the wanted one. Moving upwards costs least.</summary>
    Vector2 FindRoom(Rect area, Vector2 wanted, Vector2 size)
    {
        // What the header says must stay readable, even if a tall foe's face is covered for it.
        var highest = area.Top - context!.HeaderHeight - size.Y / 2;
        wanted.Y = MathF.Min(wanted.Y, highest);
        var (least, most) = (area.At(free.At(Vector2.Zero)), Vector2.Max(area.At(free.At(Vector2.One)), wanted));
        most.Y = MathF.Min(most.Y, highest);
        var taken = Rooms;
        var best = wanted;
        var bestCost = float.MaxValue;
        for (var x = wanted.X - MathF.Floor((wanted.X - least.X) / Step) * Step; x <= most.X + 1; x += Step)
            for (var y = wanted.Y - MathF.Floor((wanted.Y - least.Y) / Step) * Step; y <= most.Y + 1; y += Step)
            {
                var cost = MathF.Abs(x - wanted.X) * 1.6f + (y >= wanted.Y ? y - wanted.Y : (wanted.Y - y) * 1.8f);
                if (cost < bestCost && IsFree(Around(new(x, y), size), taken))
                {
                    best = new(x, y);
                    bestCost = cost;
                }
            }
        return best;
    }

    static bool IsFree(Rect room, List<Rect> taken)
    {
        foreach (var other in taken)
            if (room.X < other.Right && other.X < room.Right && room.Y < other.Top && other.Y < room.Top)
                return false;
        return true;
    }

    static Rect Around(Vector2 middle, Vector2 size) => new(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
}
