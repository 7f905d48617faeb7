namespace Nerith.Engine;

/// <summary>Where a camera stands in a moment, and how it looks at the world.</summary>
readonly record struct CameraShot(Vector3 Position, Quaternion Rotation, Lens Lens)
{
    public static CameraShot Mix(CameraShot a, CameraShot b, float share) => share <= 0 ? a : share >= 1 ? b
        : new(Vector3.Lerp(a.Position, b.Position, share), Quaternion.Slerp(a.Rotation, b.Rotation, share),
            Lens.Mix(a.Lens, b.Lens, share));
}

/// <summary>What a camera sees through. Cameras lend it to each other.</summary>
public readonly record struct Lens(float FieldOfView, float Near, float Far, float Size, float Roll)
{
    public static Lens Mix(Lens a, Lens b, float share) => new(
        float.Lerp(a.FieldOfView, b.FieldOfView, share), float.Lerp(a.Near, b.Near, share), float.Lerp(a.Far, b.Far, share),
        float.Lerp(a.Size, b.Size, share), float.Lerp(a.Roll, b.Roll, share));
}
