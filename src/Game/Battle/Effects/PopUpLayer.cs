namespace Nerith.Battle;

/// <summary>
/// Finds room for what pops up: at its unit, clear of the HUD's edges, and never on another. What comes later stands above
/// what is there, and beside it when the top is reached.
/// </summary>
public sealed class PopUpLayer : Component, ILateUpdate
{
    /// <summary>The share of the picture in which their middles may stand.</summary>
    static readonly Rect free = new(0.14f, 0.27f, 0.72f, 0.45f);

    /// <summary>Units of the interface from one place that is tried to the next.</summary>
    const float Step = 12;

    /// <summary>Metres by which a camera must leap in one frame to have cut.</summary>
    const float Cut = 0.8f;

    readonly List<(PopUp PopUp, Rect Room)> shown = [];
    IVFXContext? context;
    Vector3 seenFrom;

    /// <summary>The rooms that are taken, in the layer's own units.</summary>
    public IEnumerable<Rect> Rooms => shown.Select(static one => one.Room);

    public void Add(PopUp popUp, IVFXContext context)
    {
        this.context = context;
        shown.RemoveAll(static one => !one.PopUp.IsAlive);
        var area = ((Quadnode)Transform).Rect;
        var room = FindRoom(area, area.At(ShareOf(popUp.Anchor, context.Camera)), popUp.Size);
        shown.Add((popUp, room));
        var share = (room.Center - area.At(Vector2.Zero)) / area.Size;
        popUp.StandAt(context.Camera.ViewportToWorld(new(share, 10)), context);
    }

    /// <summary>After a cut the units are elsewhere in the picture, and their numbers go with them, or leave it too.</summary>
    public void LateUpdate()
    {
        if (context is null)
            return;
        var hasCut = Vector3.Distance(seenFrom, context.Camera.Transform.Position) > Cut;
        seenFrom = context.Camera.Transform.Position;
        if (!hasCut)
            return;
        var living = shown.Select(static one => one.PopUp).Where(static popUp => popUp.IsAlive).ToList();
        shown.Clear();
        foreach (var popUp in living)
            if (context.Camera.WorldToViewport(popUp.Anchor) is { X: > 0 and < 1, Y: > 0 and < 1.2f, Z: > 0 })
                Add(popUp, context);
            else
                popUp.Node.DestroyNow();
    }

    static Vector2 ShareOf(Vector3 point, Camera camera)
    {
        var seen = camera.WorldToViewport(point);
        var share = seen.Z < 0 ? new Vector2(1 - seen.X, 1 - seen.Y) : new Vector2(seen.X, seen.Y);
        return Vector2.Clamp(share, free.At(Vector2.Zero), free.At(Vector2.One));
    }

    /// <summary>The free place that is nearest to the wanted one, where upwards is the shortest way.</summary>
    Rect FindRoom(Rect area, Vector2 wanted, Vector2 size)
    {
        var (least, most) = (area.At(free.At(Vector2.Zero)), area.At(free.At(Vector2.One)));
        var (best, bestCost) = (wanted, float.MaxValue);
        for (var x = wanted.X - MathF.Floor((wanted.X - least.X) / Step) * Step; x <= most.X + 1; x += Step)
            for (var y = wanted.Y - MathF.Floor((wanted.Y - least.Y) / Step) * Step; y <= most.Y + 1; y += Step)
            {
                var cost = MathF.Abs(x - wanted.X) * 1.6f + (y >= wanted.Y ? y - wanted.Y : (wanted.Y - y) * 1.8f);
                if (cost < bestCost && IsFree(Around(new(x, y), size)))
                    (best, bestCost) = (new(x, y), cost);
            }
        return Around(best, size);
    }

    bool IsFree(Rect room)
    {
        foreach (var (_, taken) in shown)
            if (room.X < taken.Right && taken.X < room.Right && room.Y < taken.Top && taken.Y < room.Top)
                return false;
        return true;
    }

    static Rect Around(Vector2 middle, Vector2 size) => new(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
}
