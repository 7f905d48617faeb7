namespace Nerith.Engine;

/// <summary>A rectangle in units of the interface: x to the right, y up, from its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>The point at a share of the width and height.</summary>
    public Vector2 At(Vector2 share) => new(X + Width * share.X, Y + Height * share.Y);
}
