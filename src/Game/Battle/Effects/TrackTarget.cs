namespace Nerith.Battle;

/// <summary>Moves an effect with its target.</summary>
[AuthoredRecord]
public sealed class TrackTarget : IVFXFunctionOnTick
{
    Transform? self, target;
    bool isFirst;

    [Authored] public bool Position { get; set; } = true;

    /// <summary>Whether the effect also turns with the target. It stays upright.</summary>
    [Authored] public bool Rotation { get; set; }

    /// <summary>Whether the effect stays at the target's first position.</summary>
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

/// <summary>Moves an element of the interface so that it stays over a point of the stage.</summary>
[AuthoredRecord]
public sealed class TrackTargetCanvas : IVFXFunctionOnTick
{
    Quadnode? self;
    Vector3 targetpos;
    bool isFirst;

    /// <summary>Whether the element keeps its first position on the screen when the camera moves.</summary>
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
