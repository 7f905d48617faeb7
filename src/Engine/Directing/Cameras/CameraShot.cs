/*
 * Blends two camera views by a share from 0, the first, to 1, the second; the shot's blend hands
 * its share on to the lens's.
 */
namespace Nerith.Engine;

/// <summary>The position, rotation and lens of a camera at one moment.</summary>
readonly record struct CameraShot(Vector3 Position, Quaternion Rotation, Lens Lens)
{
    public static CameraShot Mix(CameraShot a, CameraShot b, float share)
    {
        // A share outside 0 to 1 returns one input unchanged, so a curve that overshoots does not
        // carry the view past its target.
        if (share <= 0)
            return a;
        if (share >= 1)
            return b;
        return new CameraShot(
            Vector3.Lerp(a.Position, b.Position, share),
            Quaternion.Slerp(a.Rotation, b.Rotation, share),
            Lens.Mix(a.Lens, b.Lens, share));
    }
}

/// <summary>The optical settings of a camera.</summary>
public readonly record struct Lens(float FieldOfView, float Near, float Far, float Size, float Roll)
{
    /// <summary>
    /// Does not clamp the share. Roll is mixed as a plain number: halfway from 170 to -170 is 0,
    /// not 180.
    /// </summary>
    public static Lens Mix(Lens a, Lens b, float share) => new(
        float.Lerp(a.FieldOfView, b.FieldOfView, share), float.Lerp(a.Near, b.Near, share), float.Lerp(a.Far, b.Far, share),
        float.Lerp(a.Size, b.Size, share), float.Lerp(a.Roll, b.Roll, share));
}
