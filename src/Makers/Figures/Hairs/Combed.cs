using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// Hair that is combed back from the whole hairline to the crown, or to where it is tied. Its strands lie side by side and rise out
/// of the skin, where those of a <see cref="Lock"/> hang over it; so it needs no smooth ground below.
/// </summary>
/// <param name="Hairline">The fall at which it begins, at each angle in degrees.</param>
/// <param name="Strands">How many there are around the head.</param>
sealed record Combed(Curve Hairline, int Strands) : IHairLine
{
    const int Columns = 4, Rows = 8;

    /// <summary>How deep in the skin it begins. Below the widest line of the head the skull draws back.</summary>
    static readonly Curve Sunk = new(
        (0.46f, 0.104f), (0.6f, 0.080f), (0.72f, 0.066f), (1, 0.062f), (1.3f, 0.085f), (1.6f, 0.19f));

    /// <summary>The middle of the skull. Light falls on the hair as on a ball around it.</summary>
    static readonly Vector3 Middle = new(0, 0.55f, -0.03f);

    static readonly Curtain skull = new("") { Spread = new((1, 1), (1.25f, 0.92f), (1.56f, 0.62f)), Temples = 0 };

    /// <summary>How high it stands above the head between hairline and crown.</summary>
    public float Volume { get; init; } = 0.010f;

    /// <summary>By how many degrees the strands bend to the figure's left on their way back.</summary>
    public float Sway { get; init; }

    /// <summary>If it is tied: how far below the crown, at the back, the strands meet.</summary>
    public float Tie { get; init; }

    /// <summary>How far below itself it throws its shadow on the forehead: further if other strands hang before it.</summary>
    public float Shadow { get; init; } = 0.020f;

    public Mesh Build()
    {
        var mesh = new Mesh();
        for (var strand = 0; strand < Strands; strand++)
        {
            var from = strand;
            // Rows are closest where the strands come out of the skin.
            var sheet = Mesh.Sheet(Columns, Rows, (u, v) => At(Edge(from + u), u, MathF.Pow(1 - v, 1.5f)));
            mesh.Append(sheet.Change(vertex => vertex with
            {
                // Where it rises out of the skin it would lie in its own shade.
                Normal = Vector3.Normalize(Vector3.Lerp(Vector3.Normalize(vertex.Position - Middle), vertex.Normal, 0.35f)),
                Uv = Tie > 0 ? TiedUv(from, vertex.Uv)
                    : HairPaint.Uv(from * 3, 1.7f * vertex.Uv.X - 0.85f, HairPaint.Along(0.08f + 0.95f * vertex.Uv.Y)),
                Shade = 1 - 0.35f * MathF.Pow(MathF.Abs(2 * vertex.Uv.X - 1), 3),
            }));
        }
        return mesh;
    }

    /// <summary>Where a strand's edge lies on the way around the head: no two are equally broad.</summary>
    float Edge(float strand) =>
        (strand + 0.28f * MathF.Sin(strand * 2.4f) * MathF.Sin(MathF.PI * strand / Strands)) / Strands;

    /// <param name="around">The share of the way around the head, from the back over its left.</param>
    /// <param name="across">From one edge of its strand, 0, to the other.</param>
    /// <param name="back">From the hairline, 0, to the crown.</param>
    Vector3 At(float around, float across, float back)
    {
        var degrees = 360 * around - 180;
        var root = Hairline[MathF.Abs(degrees)];
        var ridge = MathF.Sin(MathF.PI * across) * 0.014f * Easing.Step(0.05f, 0.3f, back);
        var lift = float.Lerp(-Sunk[root], Volume, Easing.Step(-0.02f, 0.18f, root * back)) + ridge;
        var (angle, fall) = Tie > 0 ? TowardsTie(degrees, root, back) : (degrees, float.Lerp(root, 0.01f, back));
        return skull.At(float.DegreesToRadians(angle + Sway * back * (1 - back)), fall, lift);
    }

    /// <summary>Drawn tight, hair looks finer: each strand shows two painted ones.</summary>
    static Vector2 TiedUv(int strand, Vector2 place) =>
        HairPaint.Uv(strand % 4, 3.83f * place.X - 0.85f, HairPaint.Along(0.08f + 1.3f * place.Y));

    /// <summary>A place on the shortest way from the hairline to the tie, over a ball whose widest line has a fall of 1.</summary>
    (float Angle, float Fall) TowardsTie(float degrees, float root, float share)
    {
        var place = Vector3.Normalize(Vector3.Lerp(OnBall(degrees, root), OnBall(180, Tie), share));
        return (float.RadiansToDegrees(MathF.Atan2(place.X, place.Z)), MathF.Acos(place.Y) * 2 / MathF.PI);

        static Vector3 OnBall(float degrees, float fall)
        {
            var (aside, ahead) = MathF.SinCos(float.DegreesToRadians(degrees));
            var (outwards, up) = MathF.SinCos(fall * MathF.PI / 2);
            return new(aside * outwards, up, ahead * outwards);
        }
    }
}
