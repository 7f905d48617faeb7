namespace Nerith.Developer;

/// <summary>
/// Lies behind the panels of a test scene: a drag leads its camera around what stands there, the wheel brings it
/// nearer.
/// </summary>
[OnQuad]
public sealed class Orbit : Component, IUpdate, IDrag
{
    const float DegreesAcross = 270, MostPitch = 80, ZoomShare = 0.5f, Nearest = 0.6f, Furthest = 40;

    [Authored] readonly Camera eye = null!;
    [Authored] readonly Pinch pinch = null!;

    /// <summary>The height of what is looked at, over the scene's origin.</summary>
    [Authored] public float Height { get; set; } = 0.9f;

    public void OnDrag(Pointer pointer)
    {
        var turn = pointer.Delta / Canvas.PixelsPerUnit / ((Quadnode)Transform).Rect.Size * DegreesAcross;
        var (distance, yaw, pitch) = Place();
        Move(distance, yaw + turn.X, Math.Clamp(pitch - turn.Y, -MostPitch, MostPitch));
    }

    public void Update()
    {
        if (pinch.Delta == 0 || Targets.InInterface(Input.Primary.Position) != Node)
            return;
        var (distance, yaw, pitch) = Place();
        Move(Math.Clamp(distance * MathF.Exp(-pinch.Delta * ZoomShare), Nearest, Furthest), yaw, pitch);
    }

    /// <summary>The camera's place: metres from what is looked at, and degrees around and above it.</summary>
    (float Distance, float Yaw, float Pitch) Place()
    {
        var arm = eye.Transform.Position - new Vector3(0, Height, 0);
        return (arm.Length(), float.RadiansToDegrees(MathF.Atan2(arm.X, arm.Z)),
            float.RadiansToDegrees(MathF.Asin(arm.Y / arm.Length())));
    }

    void Move(float distance, float yaw, float pitch)
    {
        var (sinYaw, cosYaw) = MathF.SinCos(float.DegreesToRadians(yaw));
        var (sinPitch, cosPitch) = MathF.SinCos(float.DegreesToRadians(pitch));
        var middle = new Vector3(0, Height, 0);
        eye.Transform.Position = middle + new Vector3(sinYaw * cosPitch, sinPitch, cosYaw * cosPitch) * distance;
        eye.Transform.LookAt(middle);
    }
}
