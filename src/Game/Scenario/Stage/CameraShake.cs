namespace Nerith.ADV;

/// <summary>Lets a camera waver as one held by hand does, and brings it back to rest when switched off.</summary>
public sealed class CameraShake : Component, IUpdate
{
    const float FollowRate = 4;

    Vector3 startEulerAngles;

    public bool NoiseEffect { get; set; }

    /// <summary>Degrees from one extreme to the other.</summary>
    public float Width { get; set; } = 10;

    /// <summary>Swings a second, roughly.</summary>
    public float Speed { get; set; } = 0.33f;

    public void Update()
    {
        var target = startEulerAngles;
        if (NoiseEffect)
        {
            var time = (float)(Speed * Time.Now);
            target = new(target.X + Width * Noise(time, 10), target.Y + Width * Noise(time, 20), Transform.LocalAngles.Z);
        }
        Transform.LocalRotation =
            Quaternion.Slerp(Transform.LocalRotation, Angles.ToRotation(target), MathF.Min(Time.Delta * FollowRate, 1));
    }

    protected override void OnStart() => startEulerAngles = Transform.LocalAngles;

    /// <summary>Gradient noise between -0.5 and 0.5; each row is a curve of its own.</summary>
    static float Noise(float x, int row)
    {
        var cell = MathF.Floor(x);
        var t = x - cell;
        return float.Lerp(Slope(cell) * t, Slope(cell + 1) * (t - 1), t * t * (3 - 2 * t));

        float Slope(float at) => MathF.Sin(at * 12.9898f + row * 78.233f) * 437.585f % 1;
    }
}
