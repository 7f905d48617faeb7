using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>Builds a cut of hair, in the head's own measure, and the bones that it swings on.</summary>
static class Hair
{
    /// <summary>The fall down to which the skull is covered, at each angle.</summary>
    static readonly Curve Hairline = new((0, 0.66f), (30, 0.78f), (54, 1.05f), (72, 1.3f), (105, 1.3f), (130, 1.5f),
        (180, 1.56f));

    static readonly Curtain Skull = new("") { Spread = new((1, 1), (1.25f, 0.92f), (1.56f, 0.62f)) };

    /// <summary>How far below itself hair that hangs before a face throws its shadow on it.</summary>
    const float Shadow = 0.058f;

    public static float ShadowOf(List<IHairLine> cut) => cut.OfType<Combed>().FirstOrDefault()?.Shadow ?? Shadow;

    public static Mesh Build(List<IHairLine> cut, FigureRig rig)
    {
        var head = Influences.Of(rig.Rig["SK_Head"]);
        var mesh = cut.Exists(static line => line is Combed) ? new() : Cap().Bind(_ => head);
        HairSurface surface = Skull;
        Func<float, float, Influences> hold = (_, _) => head;
        var lane = 0;
        foreach (var line in cut)
            switch (line)
            {
                case HairSurface next:
                    surface = next;
                    hold = next.Chains.Length == 0 ? (_, _) =>
                        head : rig.AddChains("Hair" + next.Name, "SK_Head", next.Chains, next.Joints,
                        (angle, fall) => FigureRig.HeadPosition(next.Core(float.DegreesToRadians(angle), fall)));
                    if (next is Tail { Turns: > 0 } plait)
                        mesh.Append(Plait(plait, hold));
                    break;
                case Lock locks:
                    foreach (var strand in locks.Strands)
                        mesh.Append(strand.Build(surface, lane++, hold));
                    break;
                case Combed combed:
                    mesh.Append(combed.Build().Bind(_ => head));
                    break;
                case Wisp wisp:
                    mesh.Append(Strand(wisp.Path, new((0, wisp.Width * 0.4f), (0.5f, wisp.Width), (1, 0)), 4, 10)
                        .Bind(_ => head));
                    break;
                case Parting parting:
                    mesh.Change(vertex => vertex with { Position = parting.Move(vertex.Position) });
                    break;
            }
        return mesh;
    }

    /// <summary>The smooth ground that strands spring from.</summary>
    static Mesh Cap() =>
        Mesh.Sheet(20, 8, (u, v) =>
        {
            // It begins beside the crown, so that a parting knows where to move each point.
            var fall = MathF.Max(0.005f, v * Hairline[MathF.Abs(u * 2 - 1) * 180]);
            return Skull.At((u * 2 - 1) * MathF.PI, fall, -0.008f);
        })
        .Change(vertex => vertex with
        {
            Uv = HairPaint.Uv(0, 0, 0.1f),
            Shade = 1 - 0.8f * vertex.Uv.Y,
            // Beside a parting it lies close below the strands, and its line would show along the top of the head.
            Outline = Easing.Step(0.5f, 0.8f, vertex.Uv.Y),
        });

    /// <summary>
    /// Strands that come round from the left and the right in turn. Each dives below the next one in the middle, so that they form Vs.
    /// </summary>
    static Mesh Plait(Tail tail, Func<float, float, Influences> hold)
    {
        const float Woven = 0.8f;
        var mesh = new Mesh();
        var length = Woven / tail.Turns;
        for (var turn = 0; turn < 2 * tail.Turns - 1; turn++)
        {
            var fall = turn * length / 2;
            var side = turn % 2 == 0 ? MathF.PI / 2 : -MathF.PI / 2;
            var radius = tail.Radius[fall];
            Vector3 At(float along, float aside, float ahead)
            {
                var place = MathF.Max(0, fall + along * length);
                return tail.Path[place] + (tail.NormalAt(side, place) * aside + tail.NormalAt(0, place) * ahead) * radius;
            }
            var strand = new Path3(At(-0.75f, 0.15f, -0.2f), At(-0.1f, 0.66f, 0), At(0.55f, 0.5f, 0.3f), At(1.7f, -0.5f, 0.15f));
            var thickness = new Curve((0, radius * 0.1f), (0.4f, radius * 0.52f), (0.7f, radius * 0.46f), (1, 0));
            mesh.Append(Strand(strand, thickness, sides: 5, steps: 6, lanes: 2.4f).Bind(_ => hold(0, fall)));
        }
        var tuft = new Path3(tail.Path[Woven - 0.03f], tail.Path[(1 + Woven) / 2], tail.Path[1]);
        return mesh.Append(Strand(tuft, new((0, 0.045f), (0.45f, tail.Radius[1]), (1, 0)), 6, 6).Bind(_ => hold(0, 0.9f)));
    }

    /// <param name="lanes">How many painted strands it shows.</param>
    static Mesh Strand(Path3 path, Curve radius, int sides, int steps, float lanes = 0.9f) => Mesh.Tube(path, radius, sides, steps)
        .Change(vertex => vertex with
        {
            Uv = HairPaint.Uv(2, MathF.Sin(vertex.Uv.X * MathF.Tau) * lanes, 0.46f + vertex.Uv.Y * 0.16f),
            Shade = 1 - 0.9f * Easing.Step(0.45f, 0.9f, vertex.Uv.Y),
        });
}
