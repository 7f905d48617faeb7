using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>Hangs from the waist: a skirt, or with a gap in front the tails of a coat.</summary>
sealed record Skirt(float Top, float Bottom) : Piece
{
    const float Hips = 0.525f;

    public float BackBottom { get; init; } = Bottom;
    public float Flare { get; init; } = 2;
    public float Gap { get; init; }

    /// <summary>The share of its length that is hidden by another skirt and left out, as of a petticoat.</summary>
    public float From { get; init; }

    public int Folds { get; init; } = 10;
    public float FoldDepth { get; init; } = 0.07f;

    /// <summary>
    /// Slants the hem: 0.1 raises it on the figure's left, and lowers it on the right, by a tenth of the body height.
    /// </summary>
    public float Slant { get; init; }

    /// <summary>Gives the hem this many points, each so long.</summary>
    public (int Count, float Length) Points { get; init; }

    public int Rows { get; init; } = 7;

    /// <summary>
    /// Closes it from below: legs come out of a lining that spans between them and the cloth, so that nobody looks up it,
    /// whatever the pose and wherever the camera.
    /// </summary>
    public bool Closed { get; init; }

    public override void Wear(Tailor tailor)
    {
        var outer = tailor.Outer!;
        var rows = PlaceRows(tailor.Body, outer);
        var mesh = Mesh.Sheet(Folds * 4, rows.Length - 1, (u, v) =>
        {
            var (angle, hem, down) = Place(u, v);
            var fold = (0.5f + 0.5f * MathF.Cos(u * Folds * MathF.Tau)) * (1 + 0.35f * MathF.Sin(u * 4 * MathF.Tau));
            // The part below another skirt begins without folds, so that it does not come through.
            return Hang(tailor.Body, angle, float.Lerp(Top, hem, down), fold * FoldDepth * (down - From) / (1 - From));
        }).Change(vertex => vertex with
        {
            Shade = Folded(vertex.Uv, Folds),
            Uv = vertex.Uv with { Y = (Place(vertex.Uv.X, vertex.Uv.Y).Down - From) / (1 - From) },
        });
        tailor.SewOpen(mesh, this, position => tailor.Rig.Skirt(position, outer.Top, outer.Bottom));
        if (Closed)
            Close(tailor, outer);

        (float Angle, float Hem, float Down) Place(float u, float v)
        {
            var down = float.Lerp(From, 1, rows[(int)MathF.Round(v * (rows.Length - 1))]);
            var gap = Gap * MathF.PI / 360 * (0.2f + 0.8f * MathF.Sqrt(down));
            var angle = gap + u * (MathF.Tau - 2 * gap);
            var hem = Hem(angle) + Points.Length * (1 - MathF.Abs(MathF.Sin(u * Points.Count * MathF.PI)));
            // Each row is at one height all around, as far as the edge allows.
            var level = down * (Top - Lowest) / (Top - hem);
            return (angle, hem, down < 1 ? MathF.Min(level, 1 - (1 - down) * 0.3f) : 1);
        }
    }

    /// <summary>The height of the lowest part of its edge.</summary>
    float Lowest => MathF.Min(Bottom, BackBottom);

    /// <summary>The height of its edge at an angle in radians, without points.</summary>
    float Hem(float angle) =>
        float.Lerp(Bottom, BackBottom, 0.5f - 0.5f * MathF.Cos(angle)) + Slant * MathF.Sin(angle);

    /// <summary>Where its edge hangs at an angle in radians.</summary>
    public Vector3 Edge(Body body, float angle) => Hang(body, angle, Hem(angle));

    void Close(Tailor tailor, Skirt outer)
    {
        const int Columns = 24, Rings = 5;
        // Where the lining meets the cloth, as a share of the skirt's length; in a long one, higher.
        const float Seam = 0.88f, AboveKnees = 0.34f;
        const float Shade = 0.7f;
        var lining = Mesh.Sheet(Columns, Rings, (u, v) =>
        {
            var angle = u * MathF.Tau;
            var rim = Hang(tailor.Body, angle, Height(Hem(angle) + Points.Length));
            return Vector3.Lerp(rim, new(0, Height(Bottom), 0), v);
        }).Change(vertex => vertex with { Shade = Shade, Outline = 0 });
        tailor.Line(lining, Cloth.Lining ?? Cloth.Bottom ?? Cloth.Top, vertex => Influences.Blend(
            tailor.Rig.Skirt(vertex.Position, outer.Top, outer.Bottom), tailor.Rig.BetweenLegs(vertex.Position), vertex.Uv.Y));

        float Height(float hem) => MathF.Max(AboveKnees, float.Lerp(Top, hem, Seam));
    }

    /// <summary>
    /// The share of its length at which each row lies. Rows are closer where its outline bends, so that it reads as a
    /// curve. Skirts one over the other have rows where their bones begin and end to bend them, and so stay one over the other.
    /// </summary>
    float[] PlaceRows(Body body, Skirt outer)
    {
        const int Samples = 48;
        const float TurnThatCountsAsTheWholeLength = 0.5f;
        // As many lie at the hips, whatever else needs rows.
        const int FewestForHips = 4;
        Vector3 At(float share) => Hang(body, MathF.PI / 2, float.Lerp(Top, Bottom, float.Lerp(From, 1, share)));
        Vector3 DirectionAt(float share) => Vector3.Normalize(At(share + 0.5f / Samples) - At(share - 0.5f / Samples));
        var passed = new float[Samples + 1];
        for (var sample = 1; sample <= Samples; sample++)
        {
            var turn = Vector3.Distance(DirectionAt((float)sample / Samples), DirectionAt((sample - 1f) / Samples));
            passed[sample] = passed[sample - 1] + 1f / Samples + turn / TurnThatCountsAsTheWholeLength;
        }
        var shares = new Curve([.. passed.Select((distance, sample) => (distance / passed[^1], (float)sample / Samples))]);
        float[] bends = [.. FigureRig.SkirtBends(outer.Top, outer.Bottom)
            .Select(bend => ((Top - bend) / (Top - Lowest) - From) / (1 - From)).Where(static share => share is > 0 and < 1).Order()];
        var others = Math.Max(Rows - bends.Length, Math.Min(Rows, FewestForHips));
        return [.. Enumerable.Range(0, others).Select(row => shares[(float)row / others])
            .Where(share => share < bends.FirstOrDefault(1)), .. bends, 1];
    }

    /// <summary>The surface that it hangs on, at an angle in radians and a height.</summary>
    public Vector3 Hang(Body body, float angle, float y, float fold = 0)
    {
        var foot = body.Torso(angle, MathF.Max(y, Hips), Lift);
        // It lies on the hips before it swings out.
        var fall = MathF.Max(0, Top - y);
        var swing = Flare * 1.25f * fall * fall / (fall + 0.14f) + fold;
        // Hips are wider than deep; a hem is nearly round.
        return new(foot.X * (1 + swing), y, foot.Z * (1 + swing * 1.55f));
    }
}
