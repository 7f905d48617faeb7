using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>The triangles of one effect in one frame, from back to front. One mesh serves all effects in turn.</summary>
sealed class EffectMesh
{
    readonly List<EffectCorner> corners = [];
    readonly List<ushort> indices = [];
    EffectInk ink;
    int stripStart;

    public static EffectMesh Shared { get; } = new();

    /// <summary>The orientation of the camera in the effect's space; "out" points towards it.</summary>
    public Basis Eye { get; private set; }

    /// <summary>What the camera has to see past the effect; null in the interface.</summary>
    public EffectSight? Sight { get; private set; }

    /// <inheritdoc cref="ParticleEffect.Sweep"/>
    public IReadOnlyList<SweepEdge> Sweep { get; set; } = [];

    public ReadOnlySpan<EffectCorner> Corners => CollectionsMarshal.AsSpan(corners);

    public ReadOnlySpan<ushort> Indices => CollectionsMarshal.AsSpan(indices);

    /// <summary>The corners of a piece as offsets from the first corner of its second rung.</summary>
    static ReadOnlySpan<sbyte> TwoTriangles => [-2, -1, 0, 0, -1, 1];

    public void Clear(in Basis eye, in EffectSight? sight)
    {
        Eye = eye;
        Sight = sight;
        corners.Clear();
        indices.Clear();
    }

    /// <summary>
    /// Begins a strip with a number of corners. False when it would be invisible, or when there is no room for it.
    /// </summary>
    public bool Begin(in EffectInk ink, int corners)
    {
        this.ink = ink;
        stripStart = this.corners.Count;
        return ink is { Color.W: > 0.003f, Burn: < 1 } && stripStart + corners <= ushort.MaxValue;
    }

    /// <summary>Adds a rung to the strip, and the piece between it and the rung before.</summary>
    public void Add(Vector3 a, Vector2 pixelA, Vector3 b, Vector2 pixelB)
    {
        var at = corners.Count;
        corners.Add(new(a, pixelA, ink));
        corners.Add(new(b, pixelB, ink));
        if (at > stripStart)
            foreach (var corner in TwoTriangles)
                indices.Add((ushort)(at + corner));
    }
}

/// <summary>The present colours of a particle; see the fields of the same names in <see cref="Emitter"/>.</summary>
[StructLayout(LayoutKind.Sequential)]
readonly record struct EffectInk(Vector4 Color, Vector4 Core, float Light, float Burn, float Front, float Soft)
{
    public EffectInk Shaded(float by) => this with { Color = Color * new Vector4(by, by, by, 1) };

    public EffectInk Heated(float share) => this with { Color = Vector4.Lerp(Color, Core with { W = Color.W }, share) };
}

/// <param name="Pixel">Its place in the effect's texture.</param>
[StructLayout(LayoutKind.Sequential)]
readonly record struct EffectCorner(Vector3 Position, Vector2 Pixel, EffectInk Ink);
