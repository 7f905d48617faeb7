using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Stages;

/// <summary>The ground out to the horizon: level in the middle, rolling further out, with hills and hollows.</summary>
sealed class Land(Line line)
{
    const int Sectors = 72;

    static readonly NoiseField noise = new(seed: 1013904223);
    static readonly Vector3 TroddenRadii = new(9, 1, 5.5f);

    readonly float level = line.Number("level"), flat = line.Number("flat", 11), reach = line.Number("reach", 400);
    readonly float hills = line.Number("hills"), span = line.Number("span", 30), first = line.Number("from", 7);
    readonly List<(Vector3 At,
        Vector3 Size)> mounds = [.. line.Body.Select(mound => (Placing.PositionIn(mound, "at"), mound.Extent("size")))];

    /// <summary>The height of the lake, below which there is no land.</summary>
    public float? Water { get; } = line.Numbers("water")?[0];

    public float HeightAt(Vector3 position)
    {
        var rolling = noise.At(position.X / span, position.Z / span) + 0.35f * noise.At(position.X / span * 2.7f, position.Z / span * 2.7f);
        var raised = mounds.Sum(mound => mound.Size.Y
            * Easing.Step(1, 0.3f, (((position - mound.At) with { Y = 0 }) / mound.Size).Length()));
        var distance = (position with { Y = 0 }).Length();
        return level + raised * Easing.Step(flat, flat * 1.3f, distance) + hills * rolling
            * Easing.Step(flat, flat + span, distance);
    }

    /// <summary>Rings that widen outwards, so that all facets look about the same size from the middle.</summary>
    /// <param name="worn">What shows in the middle, where many feet have been.</param>
    public Mesh Shape(Paint paint, Paint worn)
    {
        var rings = (int)(MathF.Log(reach / first) * Sectors / MathF.Tau * 0.8f);
        var mesh = Mesh.Sheet(Sectors, rings + 1, (u, v) =>
        {
            var sector = (int)MathF.Round(u * Sectors) % Sectors;
            var ring = (int)MathF.Round(v * (rings + 1)) - 1;
            var radius = ring < 0 ? 0 : first * MathF.Pow(reach / first, (ring + noise.Cell(sector, ring) * 0.5f) / rings);
            var position = Scatter.Compass((sector + noise.Cell(ring, sector) * 0.5f) * 360 / Sectors) * radius;
            return position with { Y = HeightAt(position) };
        });
        return mesh.Facet().Refined(position => MathF.Max(1, position.LengthSquared() / 50)).Change(vertex =>
        {
            var position = vertex.Position;
            var patch = Patches(vertex.Position);
            var wear = worn == paint ? 0 : Wear(position);
            // Around the worn place grass has its middle tone, on which the look draws the edge.
            var grown = paint.At(float.Lerp(patch, 0.5f, Easing.Step(0, 0.4f, wear)));
            var tint = Vector3.Lerp(grown, worn.At(patch), Easing.Step(0.25f, 0.75f, wear));
            return vertex with { Tint = tint, Uv = paint.Light, Outline = paint.Look == "turf" ? wear : 0 };
        });
    }

    static float Patches(Vector3 position)
    {
        // Broad ones on the hills, and those of some metres around the middle.
        var near = 0.65f * noise.At(position.X / 4, position.Z / 3) + 0.35f * noise.At(position.X / 1.3f, position.Z / 1.1f);
        var far = 0.65f * noise.At(position.X / 45, position.Z / 45) + 0.35f * noise.At(position.X / 17, position.Z / 17);
        return Easing.Step(0.2f, 0.8f, float.Lerp(near, far, Easing.Step(15, 60, position.Length())));
    }

    static float Wear(Vector3 position)
    {
        var ragged = 0.5f * noise.At(position.X / 1.7f, position.Z / 1.7f) + 0.5f * noise.At(position.X / 4.3f, position.Z / 3.7f);
        return Easing.Step(1.5f, 0.9f, (position / TroddenRadii).Length() + ragged);
    }
}
