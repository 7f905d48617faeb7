using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// Hair that is combed back from the whole hairline to the crown. Its strands lie side by side and rise out of the skin, where
/// those of a <see cref="Lock"/> hang over it; so it needs no smooth ground below.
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
                Uv = HairPaint.Uv(from * 3, 1.7f * vertex.Uv.X - 0.85f, HairPaint.Along(0.08f + 0.95f * vertex.Uv.Y)),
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
        return skull.At(float.DegreesToRadians(degrees + Sway * back * (1 - back)), float.Lerp(root, 0.01f, back), lift);
    }
}
