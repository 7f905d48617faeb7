namespace Nerith.Engine;

/// <summary>The orientation of a particle: the directions of its right side, of its top, and out of its face.</summary>
readonly record struct Basis(Vector3 Right, Vector3 Up, Vector3 Out)
{
    public Basis Rolled(float degrees)
    {
        var (sin, cos) = float.SinCosPi(degrees / 180);
        return new(Right * cos + Up * sin, Up * cos - Right * sin, Out);
    }

    public Basis Tilted(float degrees)
    {
        var (sin, cos) = float.SinCosPi(degrees / 180);
        return new(Right, Up * cos + Out * sin, Out * cos - Up * sin);
    }

    public Basis Turned(Quaternion by) =>
        new(Vector3.Transform(Right, by), Vector3.Transform(Up, by), Vector3.Transform(Out, by));
}
