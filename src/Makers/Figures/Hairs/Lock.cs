using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// One strand with a body: it lies on the hair's surface, swells in the middle and ends in a clean tip. Angles are
/// degrees.
/// </summary>
/// <param name="Angle">Where it lies at its root.</param>
/// <param name="Width">From edge to edge at the widest place.</param>
/// <param name="To">The fall at its tip.</param>
/// <param name="Sway">How far the tip swings to the left.</param>
/// <param name="Lift">How high it lies above the surface; the lowest strands lie in the shade of the others.</param>
record Lock(float Angle, float Width, float To, float Sway = 0, float Lift = 0.02f) : IHairLine
{
    const int Columns = 4;

    /// <summary>How far the light follows the form of the single strand (1) instead of that of the hair as a whole (0).</summary>
    const float Relief = 0.2f;

    /// <summary>How far above its tip a second point parts from a lock, as a share of the lock's length.</summary>
    const float Depth = 0.15f;

    /// <summary>Up to this angle it belongs to the fringe, where only locks narrower than the second number lie on others.</summary>
    const float Fringe = 55, Narrow = 12;

    /// <summary>Between these lifts, a lock on the head lies on others and throws its shadow on them. Higher ones stand off.</summary>
    const float Overlaps = 0.042f, StandsOff = 0.068f;

    /// <summary>The share of its length over which it narrows.</summary>
    public float Point { get; init; } = 0.42f;

    /// <summary>The share over which it widens, where its root shows.</summary>
    public float Root { get; init; }

    /// <summary>How far the tip turns away from the head, or towards it.</summary>
    public float Flick { get; init; }

    /// <summary>How far the very tip hooks to the left.</summary>
    public float Hook { get; init; }

    /// <summary>Swings to both sides, and in and out, on the way down.</summary>
    public float Wave { get; init; }

    /// <summary>How far it bends to the left in its upper half and to the right in its lower one.</summary>
    public float Bend { get; init; }

    /// <summary>The fall at which it begins.</summary>
    public float From { get; init; } = 0.01f;

    /// <summary>The share over which it widens from a point, if it lies on other strands.</summary>
    public float Widen { get; init; }

    /// <summary>If above 0, a second point parts from it on its left and ends that share of its length above the tip.</summary>
    public float Left { get; init; }

    /// <summary>The same on its right.</summary>
    public float Right { get; init; }

    public int Steps { get; init; } = 12;

    public virtual IEnumerable<Lock> Strands => [this];

    /// <param name="lane">Which of the painted strands it shows.</param>
    /// <param name="hold">The bones at an angle (in degrees) and a fall.</param>
    public Mesh Build(HairSurface surface, int lane, Func<float, float, Influences> hold)
    {
        var mesh = new Mesh();
        var whole = new List<Vector3>();
        // The band of light lies a little higher on one lock than on the next.
        var stretch = 1 + 0.08f * MathF.Sin(lane * 2.4f);
        var shares = Enumerable.Range(0, Steps + 1).Select(step => ShareAt((float)step / Steps, surface)).ToArray();
        foreach (var t in shares)
            for (var column = 0; column < Columns; column++)
            {
                // Edge, ridge, edge; the last column closes the underside.
                var side = column == 3 ? 0 : column - 1;
                Add(t, side, side * (1 - Parted(t, side)), Breadth(t), isUnder: column == 3);
            }
        // Seen from before, only little of the inmost strands shows between face and shoulders: their underside is flat.
        var columns = Lift <= 0 && surface is Curtain ? 3 : Columns;
        for (var step = 0; step < Steps; step++)
            for (var column = 0; column < columns; column++)
            {
                var here = step * Columns + column;
                // What lies on the skull has no outline yet, and nobody sees its underside.
                if (column >= 2 && surface is Curtain && mesh.Vertices[here + Columns].Outline == 0)
                    continue;
                var next = step * Columns + (column + 1) % columns;
                mesh.Quad(here, here + Columns, next + Columns, next);
            }
        mesh.Smooth();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            if (PointAt(side) is > 0 and var end)
                AddPoint(end, side);
        if (Lift is >= Overlaps and < StandsOff && surface is Curtain && (Width < Narrow || MathF.Abs(Angle) > Fringe))
            AddShadow();
        var index = 0;
        return mesh
            .Change(vertex => vertex with { Normal = Vector3.Normalize(Vector3.Lerp(whole[index++], vertex.Normal, Relief)) })
            .DropUnused();

        void Add(float t, int side, float across, float breadth, bool isUnder)
        {
            var fall = float.Lerp(From, To, t);
            var (angle, rise) = Course(t, fall);
            var body = MathF.Min(0.036f, Width * 0.0012f) * breadth * Easing.Step(-0.2f, 0.4f, fall);
            var at = angle + across * Width / 2 * breadth;
            var ridge = isUnder ? -0.3f * body : body;
            var position = surface.At(float.DegreesToRadians(at), fall, rise + (side == 0 ? ridge : 0));
            var uv = HairPaint.Uv(lane, across, float.Lerp(surface.Along(fall * stretch), HairPaint.Tip, Easing.Step(0.72f, 1.05f, t)));
            mesh.Add(position, uv, Easing.Step(0.45f, 0.85f, fall / MathF.Min(To, 1.2f)) * MathF.Min(1, Width / 14));
            ref var vertex = ref mesh.Span[^1];
            vertex.Influences = hold(at, fall);
            // The edge towards the face lies under the next strand.
            var shadow = (side > 0) == (Angle > 0) ? 0.06f : 0.28f;
            var edge = side == 0 ? 0 : shadow;
            var hidden = Lift <= 0 ? 0.7f * Easing.Step(0.2f, 0.6f, t) : edge * MathF.Min(1, fall * fall);
            vertex.Shade = isUnder ? 0.1f : 1 - hidden;
            whole.Add(surface.NormalAt(float.DegreesToRadians(at), fall) * (isUnder ? -1 : 1));
        }

        // A triangle, seen from both sides, between the last row that is whole and the first that is parted.
        void AddPoint(float end, int side)
        {
            var first = Array.FindIndex(shares, t => Parted(t, side) > 0);
            if (first < 1)
                throw new InvalidDataException($"The lock at {Angle} is too short for a point that ends at {end} of its length.");
            var edge = (first - 1) * Columns + side + 1;
            Add(end, side, side * 0.9f, Breadth(shares[first - 1]), isUnder: false);
            var tip = mesh.Vertices.Count - 1;
            mesh.Span[tip].Normal = whole[tip];
            mesh.Triangle(edge, edge + Columns, tip);
            mesh.Triangle(edge, tip, edge + Columns);
        }

        // A strip below it, in the dark colour that parts strands: real shade would take the sky's hue, and be a slit in warm light.
        // It shows on the side away from the face, and below the tip of an upper layer.
        void AddShadow()
        {
            const float Rim = 2.4f, Inside = 3, Longest = 2.4f;
            var drop = Widen > 0 ? 0.05f : 0;
            var side = Angle < 0 ? -1 : 1;
            var first = mesh.Vertices.Count;
            foreach (var t in shares)
            {
                var fall = float.Lerp(From, To, t);
                // Near the crown strands lie too close together for it, and long ones hang free of each other.
                var grown = Easing.Step(0.4f, 1, fall);
                if (grown == 0 || fall > Longest)
                    continue;
                var (angle, rise) = Course(t, fall);
                // It lies on the locks below, even where the tip turns away from them.
                var height = rise - Flick * MathF.Pow(t, 5) - 0.002f - 0.016f * Easing.Step(0.5f, 1, t);
                var half = Width / 2 * Breadth(t);
                var below = fall + drop * t;
                var rim = t < 1 ? Rim * grown : 0;
                foreach (var aside in (ReadOnlySpan<float>)[MathF.Max(-half, half - Inside), half + rim])
                {
                    var at = angle + side * aside;
                    mesh.Add(surface.At(float.DegreesToRadians(at), below, height),
                        HairPaint.Uv(lane, side, surface.Along(below)), outline: 0);
                    ref var vertex = ref mesh.Span[^1];
                    vertex.Influences = hold(at, below);
                    vertex.Shade = 0.8f;
                    vertex.Normal = surface.NormalAt(float.DegreesToRadians(at), below);
                    whole.Add(vertex.Normal);
                }
            }
            for (var row = first; row < mesh.Vertices.Count - 2; row += 2)
                if (side > 0)
                    mesh.Quad(row, row + 2, row + 3, row + 1);
                else
                    mesh.Quad(row, row + 1, row + 3, row + 2);
        }
    }

    /// <summary>Where its middle lies at a share of its length, in degrees, and how high above the surface.</summary>
    (float Angle, float Rise) Course(float t, float fall)
    {
        var (swing, bob) = MathF.SinCos(t * 13 + Angle * 0.02f);
        var waves = Wave * Easing.Step(0.2f, 0.55f, t);
        var angle = Angle + Sway * t * t + Hook * MathF.Pow(t, 8) + waves * swing + Bend * MathF.Sin(MathF.Tau * t);
        // Where it is still thin it lies higher, or it would come out of the strands below with a blunt edge.
        var lift = (Lift * Grown(t) + 0.034f * (1 - Widened(t))) * Easing.Step(-0.3f, 0.35f, fall);
        return (angle, lift + Flick * MathF.Pow(t, 5) + MathF.Abs(waves) * 0.005f * bob);
    }

    /// <summary>How broad it is at a share of its length, compared with its widest place.</summary>
    float Breadth(float t) => (1 - MathF.Pow(MathF.Max(0, 1 - (1 - t) / Point), 2.1f)) * Grown(t) * Widened(t);

    float Grown(float t) => t < Root ? MathF.Sqrt(t / Root) : 1;

    float Widened(float t) => t < Widen ? t / Widen : 1;

    /// <summary>The share of its length at which the point on a side ends, or 0 if there is none.</summary>
    float PointAt(int side) => (side > 0 ? Left : Right) is > 0 and var distance ? 1 - distance : 0;

    /// <summary>How much of the breadth on a side has gone into the point there.</summary>
    float Parted(float t, int side) => side != 0 && PointAt(side) is > 0 and var end && t > end - Depth ? 0.5f : 0;

    // Long hair and upper layers need their steps where they bend around the skull, short hair towards its tip.
    float ShareAt(float step, HairSurface surface) =>
        surface is Curtain && To > 2.2f ? step * (0.44f + 0.56f * step * step)
        : Widen > 0 ? step * (0.9f + 0.1f * step)
        : step * (1.25f - 0.25f * step);
}

/// <summary>A strand and its like on the other side, which is never quite as long.</summary>
sealed record Pair(float Angle, float Width, float To, float Sway = 0, float Lift = 0.02f) : Lock(Angle, Width, To, Sway, Lift)
{
    public override IEnumerable<Lock> Strands =>
    [
        this,
        this with
        {
            Angle = -Angle,
            Sway = -Sway,
            Hook = -Hook,
            Wave = -Wave,
            Bend = -Bend,
            Left = Right,
            Right = Left,
            To = To * (1 + 0.025f * MathF.Sin(Angle)),
        },
    ];
}

/// <summary>A strand that stands free of the head, along a path of its own.</summary>
sealed record Wisp(Path3 Path, float Width) : IHairLine;

/// <summary>Short hair that is painted on both sides of the face along a path, so that a beard grows out of the skin.</summary>
sealed record Stubble(Path3 Path, float Width) : IHairLine;
