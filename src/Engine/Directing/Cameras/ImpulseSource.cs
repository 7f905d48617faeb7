using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Shakes every camera that has a <see cref="CameraBrain"/>, as for a blow or a falling rock. Triggering it again
/// renews the strength, so that the shake goes on.
/// </summary>
public sealed class ImpulseSource : Component
{
    static readonly List<ImpulseSource> active = [];
    float strength, clock;
    Vector3 push;

    /// <summary>The strength of the shake; 1 is a strong blow.</summary>
    [Authored, DefaultValue(1f)] public float Amplitude { get; set; } = 1;

    /// <summary>The speed of the shake.</summary>
    [Authored, DefaultValue(1f)] public float Frequency { get; set; } = 1;

    /// <summary>Seconds until the shake has faded.</summary>
    [Authored, DefaultValue(0.6f)] public float Decay { get; set; } = 0.6f;

    /// <param name="direction">
    /// Metres in the world by which the camera is pushed at full strength, before it comes back.
    /// </param>
    public void Generate(Vector3 direction = default)
    {
        strength = MathF.Max(strength, Amplitude);
        push = direction;
    }

    /// <summary>Applies all active shakes to a shot.</summary>
    internal static CameraShot Shake(CameraShot shot)
    {
        foreach (var source in active)
            if (source.strength > 0)
                shot = source.Apply(shot);
        return shot;
    }

    internal static void StepAll()
    {
        foreach (var source in active)
        {
            source.clock += Time.Delta * source.Frequency;
            source.strength = MathF.Max(0,
                source.strength - Time.Delta / source.Decay * MathF.Max(source.Amplitude, 0.01f));
        }
    }

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable()
    {
        active.Remove(this);
        strength = 0;
    }

    CameraShot Apply(CameraShot shot)
    {
        // Sine waves whose frequencies share no period look like chance.
        var shift = new Vector3(Noise(31, 47), Noise(37, 59), 0) * (0.06f * strength);
        return shot with
        {
            Position = shot.Position + Vector3.Transform(shift, shot.Rotation) + push * strength,
            Rotation = shot.Rotation
                * Angles.ToRotation(new Vector3(Noise(43, 29), Noise(53, 41), Noise(23, 61)) * (0.7f * strength))
        };
    }

    float Noise(float a, float b) => (MathF.Sin(clock * a) + MathF.Sin(clock * b + 1)) / 2;
}
