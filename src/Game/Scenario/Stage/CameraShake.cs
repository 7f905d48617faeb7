namespace Nerith.ADV;

/// <summary>Makes a camera waver as if held by hand, and returns it to rest when switched off.</summary>
public sealed class CameraShake : Component, IUpdate
{
    const float FollowRate = 4;

    Vector3 startEulerAngles;

    public bool NoiseEffect { get; set; }

    /// <summary>Width of the swings in degrees.</summary>
    public float Width { get; set; } = 10;

    /// <summary>Approximate number of swings per second.</summary>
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

    /// <summary>Gradient noise between -0.5 and 0.5. Each row gives an independent curve.</summary>
    static float Noise(float x, int row)
    {
        var cell = MathF.Floor(x);
        var t = x - cell;
        return float.Lerp(Slope(cell) * t, Slope(cell + 1) * (t - 1), t * t * (3 - 2 * t));

        float Slope(float at) => MathF.Sin(at * 12.9898f + row * 78.233f) * 437.585f % 1;
    }
}
