using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>
/// A living eye on the side of a head: lid, ball, iris, pupil and two glints, each a little before the one below. Only the lid takes
/// light from outside.
/// </summary>
/// <param name="Look">The direction in which it looks.</param>
/// <param name="Wide">Half its width.</param>
/// <param name="High">Half its height.</param>
sealed record Eye(string[] Joints, Vector3 Position, Vector3 Look, float Wide, float High) : BodyPart(Material.Pale, Joints)
{
    /// <summary>The corners of each outline: the nearer pictures come to it, the more it needs.</summary>
    public int Sides { get; init; } = 12;

    /// <summary>Degrees by which the outer corner is lifted.</summary>
    public float Slant { get; init; }

    /// <summary>The radius of the iris as a share of <see cref="High"/>.</summary>
    public float Iris { get; init; } = 1.05f;

    /// <summary>The width of the pupil as a share of its height.</summary>
    public float Pupil { get; init; } = 0.4f;

    /// <summary>How far the upper lid has come down: 0 is wide open, 1 shut.</summary>
    public float Lid { get; init; } = 0.15f;

    /// <summary>By how much the middle stands out before the corners.</summary>
    public float Bulge { get; init; } = 0.2f;

    /// <summary>The number of bright rays around the pupil: what fills the picture needs them.</summary>
    public int Rays { get; init; }

    /// <summary>What the lids are made of.</summary>
    public Material Skin { get; init; } = Material.Dark;

    public override bool HasColors => true;

    public override Mesh Form
    {
        get
        {
            var round = Iris * High;
            var pupil = new Vector2(round * 0.62f * Pupil, round * 0.62f);
            var glint = new Vector2(0.3f, 0.36f) * round;
            // The long rays would show through a pupil that lies right on them.
            var above = Rays > 0 ? 2 : 0;
            return new Mesh()
                .Append(LidFold())
                .Append(Layer(1, new(Wide, High), default, Material.Pale, top: 0.95f, bottom: 0.25f))
                .Append(Layer(2, new(round), default, Material.Crystal, top: 1, bottom: 0.9f))
                .Append(Layer(3, new(round * 0.86f), default, Material.Crystal, top: 0.95f, bottom: 0.1f))
                .Append(Star(3.5f, round * 0.86f))
                .Append(Layer(4 + above, pupil, default, Material.Dark, top: 0.15f, bottom: 0.15f))
                .Append(Layer(5 + above, glint, new(-0.4f * round, 0.36f * round), Material.Glow, top: 0, bottom: 0))
                .Append(Layer(5 + above, glint * 0.45f, new(0.4f * round, -0.42f * round), Material.Glow, top: 0, bottom: 0));
        }
    }

    /// <summary>The height of the opening's edge above or below the line between its corners.</summary>
    float Edge(float x, bool above)
    {
        var share = Math.Clamp(MathF.Abs(x) / Wide, 0, 1);
        return High * (1 - share * share) * (above ? 1 - 2 * Lid : -0.85f);
    }

    /// <summary>An ellipse on the arch of the eye, as far as the lids leave it free.</summary>
    /// <param name="top">The place in the material's gradient, as <paramref name="bottom"/>.</param>
    Mesh Layer(int number, Vector2 radius, Vector2 middle, Material material, float top, float bottom)
    {
        var region = MonsterColors.RegionOf(material, MonsterColors.CellsOf(material) - 1);
        var mesh = Mesh.Sheet(Sides, 1, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(-u * MathF.Tau);
            var edge = middle + new Vector2(cos, sin) * radius;
            edge.X = Math.Clamp(edge.X, -Wide, Wide);
            edge.Y = Math.Clamp(edge.Y, Edge(edge.X, above: false), Edge(edge.X, above: true));
            return On(Vector2.Lerp(edge, middle, v), number * 0.012f * High);
        });
        return mesh.Change(vertex =>
        {
            var height = Vector3.Dot(vertex.Position - Position, Up) - middle.Y;
            var down = Math.Clamp(0.5f - 0.5f * height / radius.Y, 0, 1);
            return vertex with { Uv = region.At(new(0.3f, float.Lerp(top, bottom, down))), Shade = 0, Outline = 0 };
        });
    }

    /// <summary>A wreath of rays in the iris, as far as the lids leave it free.</summary>
    Mesh Star(float number, float radius)
    {
        var region = MonsterColors.RegionOf(Material.Crystal);
        return Rays == 0 ? new() : Mesh.Sheet(2 * Rays, 1, (u, v) =>
        {
            var isTip = (int)MathF.Round(u * 2 * Rays) % 2 == 0;
            var (sin, cos) = MathF.SinCos(-u * MathF.Tau);
            var place = new Vector2(cos, sin) * radius * (v > 0 ? 0.4f : isTip ? 0.86f : 0.52f);
            place.Y = Math.Clamp(place.Y, Edge(place.X, above: false), Edge(place.X, above: true));
            return On(place, number * 0.012f * High);
        }).Change(vertex => vertex with { Uv = region.At(new(0.3f, 0.3f * vertex.Uv.Y)), Shade = 0, Outline = 0 });
    }

    /// <summary>A fold round the opening, heavy above and thin below.</summary>
    Mesh LidFold()
    {
        var region = MonsterColors.RegionOf(Skin, cell: 2);
        return Mesh.Sheet(3, Sides, (u, v) =>
        {
            var (sin, cos) = MathF.SinCos(v * MathF.Tau);
            var (outwards, across) = MathF.SinCos(u * MathF.Tau);
            var thick = High * (sin > 0 ? 0.1f + 0.16f * sin : 0.1f);
            var edge = new Vector2(cos * Wide, Edge(cos * Wide, above: sin > 0));
            return On(edge + new Vector2(cos, sin) * thick * across, thick * (0.5f + outwards));
        }).Change(vertex => vertex with { Uv = region.At(new(0.6f, 0.4f)) });
    }

    Vector3 Out => Vector3.Normalize(Look);

    Vector3 Along => Vector3.Transform(Vector3.Normalize(Vector3.Cross(Vector3.UnitY, Out)),
        Quaternion.CreateFromAxisAngle(Out, Slant * MathF.PI / 180));

    Vector3 Up => Vector3.Cross(Out, Along);

    /// <summary>A place on the arch, lifted off it.</summary>
    Vector3 On(Vector2 place, float lifted)
    {
        var arch = 1 - (place / new Vector2(Wide, High)).LengthSquared() / 2;
        return Position + Along * place.X + Up * place.Y + Out * (arch * Bulge * Wide + lifted);
    }
}
