namespace Nerith.Battle;

/// <summary>Keeps an effect where its target is.</summary>
[AuthoredRecord]
public sealed class TrackTarget : IVFXFunctionOnTick
{
    Transform? self, target;
    bool isFirst;

    [Authored] public bool Position { get; set; } = true;

    /// <summary>Whether it also faces as the target does; it stays upright.</summary>
    [Authored] public bool Rotation { get; set; }

    /// <summary>Whether it stays where the target was at first.</summary>
    [Authored] public bool Once { get; set; }

    public void Init(Transform self, Transform? target)
    {
        this.self = self;
        this.target = target;
        isFirst = true;
    }

    public bool OnTick(IVFXContext context)
    {
        if (Once && !isFirst)
            return true;
        isFirst = false;
        if (self is not { IsAlive: true } || target is not { IsAlive: true })
            return true;
        if (Position)
            self.Position = target.Position;
        if (Rotation)
            self.Rotation = Angles.Look(target.Forward, Vector3.UnitY);
        return true;
    }
}

/// <summary>Keeps an element of the interface over a point of the stage.</summary>
[AuthoredRecord]
public sealed class TrackTargetCanvas : IVFXFunctionOnTick
{
    Quadnode? self;
    Vector3 targetpos;
    bool isFirst;

    /// <summary>Whether it stays on the screen where the point was at first, wherever the camera goes.</summary>
    [Authored] public bool Once { get; set; }

    public void Init(Quadnode self, Vector3 target)
    {
        this.self = self;
        targetpos = target;
        isFirst = true;
    }

    public bool OnTick(IVFXContext context)
    {
        if (Once && !isFirst)
            return true;
        isFirst = false;
        if (self is not { IsAlive: true, Parent: Quadnode area })
            return true;
        // Shares of the picture, since the stage may be drawn with fewer pixels than the interface.
        var seen = context.Camera.WorldToViewport(targetpos);
        self.LocalPosition = new(area.Rect.At(new(seen.X, seen.Y)), 0);
        return true;
    }
}
