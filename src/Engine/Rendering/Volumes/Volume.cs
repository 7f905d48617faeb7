using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>The image effects of a volume, at most one of each type.</summary>
[AuthoredRecord]
public sealed class VolumeProfile
{
    [Authored] public List<VolumeEffect> Effects { get; set; } = [];

    public T? Get<T>() where T : VolumeEffect
    {
        foreach (var effect in Effects)
            if (effect is T found)
                return found;
        return null;
    }
}

/// <summary>
/// Applies image effects to every camera that has effects and sees the volume's layer. If several volumes set a value,
/// those of higher priority are blended over the others by their weight.
/// </summary>
public sealed class Volume : Component
{
    static readonly List<Volume> active = [];
    static readonly List<Volume> seen = [];

    /// <summary>The effects. Copies of the volume have copies of them.</summary>
    [Authored] public VolumeProfile? Profile { get; set; }

    [Authored, DefaultValue(0f)] public float Priority { get; set; }

    [Authored, DefaultValue(1f)] public float Weight { get; set; } = 1;

    /// <summary>Combines the volumes that a camera sees. Effects that none of them has are off.</summary>
    internal static void Blend(Camera camera, ImageSettings result)
    {
        seen.Clear();
        foreach (var volume in active)
            if (volume is { Weight: > 0, Profile: not null } && (camera.VolumeMask & Layers.Mask(volume.Node.Layer)) != 0)
                seen.Add(volume);
        // Among volumes of equal priority, the later one comes last.
        for (var i = 1; i < seen.Count; i++)
            for (var k = i; k > 0 && seen[k - 1].Priority > seen[k].Priority; k--)
                (seen[k - 1], seen[k]) = (seen[k], seen[k - 1]);
        result.Reset();
        foreach (var volume in seen)
            foreach (var effect in volume.Profile!.Effects)
                if (effect.IsOn)
                    result.Blend(effect, Math.Min(volume.Weight, 1));
    }

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
