using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Hands;

/// <summary>Cloth around the forearm of a <see cref="NearHand"/>, in its centimetres.</summary>
/// <param name="From">How far from the wrist it begins.</param>
/// <param name="Narrow">Its radius there, and at its other end <paramref name="Wide"/>.</param>
/// <param name="Gathered">By how much it is pushed together above the cuff, as a share of its radius.</param>
sealed record Sleeve(float From, float To, float Narrow, float Wide, float Gathered = 0)
{
    /// <summary>How flat a forearm is, as a share of its width.</summary>
    public const float Flat = 0.8f;

    /// <summary>How far the drawn folds lie above the cloth, whose triangles are simplified.</summary>
    const float Raised = 0.05f;

    /// <summary>
    /// The folds that one draws in a sleeve: where each begins and ends, as a share of the way around the arm and in centimetres from the
    /// sleeve's edge, and how wide it is.
    /// </summary>
    static readonly (Vector2 Start, Vector2 End, float Width)[] folds =
    [
        // From the edge upwards.
        (new(0.03f, 0.2f), new(0.07f, 4.4f), 0.18f),
        (new(0.17f, 0.2f), new(0.21f, 5.2f), 0.2f),
        (new(0.33f, 0.2f), new(0.30f, 3.6f), 0.16f),
        (new(0.55f, 0.2f), new(0.52f, 4.2f), 0.18f),
        (new(0.68f, 0.2f), new(0.71f, 5.6f), 0.2f),
        (new(0.85f, 0.2f), new(0.81f, 3.8f), 0.16f),
        // Across the arm.
        (new(0.42f, 7.5f), new(0.27f, 10.5f), 0.24f),
        (new(0.93f, 8), new(0.78f, 11.5f), 0.24f),
        (new(0.08f, 11), new(0.22f, 15), 0.24f),
        (new(0.57f, 12), new(0.72f, 16), 0.24f),
        (new(0.43f, 15), new(0.29f, 20), 0.28f),
        (new(0.95f, 17), new(0.80f, 21), 0.28f),
    ];

    public Mesh Cloth() => Mesh.Sheet(40, Math.Clamp((int)(To - From), 4, 60), (u, v) => At(u, (1 - v) * (To - From))).Thicken(0.16f);

    /// <summary>The drawn folds, which are wide where they begin and end in a point.</summary>
    public Mesh Folds()
    {
        var mesh = new Mesh();
        foreach (var (start, end, width) in folds)
            mesh.Append(Mesh.Sheet(2, 10, (u, v) =>
            {
                const float Bow = 0.02f;
                var half = width / 2 * MathF.Sin(MathF.PI * MathF.Pow(Math.Clamp(v, 0.01f, 0.99f), 0.7f));
                var place = Vector2.Lerp(start, end, v);
                var around = place.X + Bow * MathF.Sin(MathF.PI * v) + (1 - u * 2) * half / (MathF.Tau * Narrow);
                var onCloth = At(around, place.Y);
                return onCloth + Vector3.Normalize(onCloth with { Z = 0 }) * Raised;
            }).Change(static vertex => vertex with { Outline = 0 }));
        return mesh;
    }

    /// <param name="around">As a share of the way around the arm.</param>
    /// <param name="away">Centimetres from the edge.</param>
    Vector3 At(float around, float away)
    {
        var (sin, cos) = MathF.SinCos(around * MathF.Tau);
        var wave = MathF.Sin(away * 0.62f + 1.3f * MathF.Sin(around * MathF.Tau + 0.8f));
        // The edge itself lies smoothly on the cuff.
        var gathered = Gathered * wave * MathF.Min(away * away / 9, 1) / (1 + away * 0.05f);
        var radius = float.Lerp(Narrow, Wide, away / (To - From)) * (1 + gathered);
        return new(cos * radius, sin * radius * Flat, From + away);
    }
}
