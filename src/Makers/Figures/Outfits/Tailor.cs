using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>Collects the meshes of a figure's clothes, with their textures and bone weights.</summary>
sealed class Tailor(Body body, FigureRig rig, Atlas atlas, Func<Dye, SKColor> dyes)
{
    readonly Dictionary<Cloth, Region> bolts = [];
    readonly Dictionary<Dye, Region> polishes = [];

    public Body Body => body;
    public FigureRig Rig => rig;
    public Mesh Cloth { get; } = new();
    public Mesh Metal { get; } = new();

    /// <summary>The skirt or coat that hangs lowest: what hangs inside it swings with it.</summary>
    public Skirt? Outer { get; init; }

    public void Sew(Mesh mesh, Cloth cloth, Func<Vector3, Influences> bones) =>
        (cloth.Metal ? Metal : Cloth).Append(mesh.Bind(vertex => bones(vertex.Position)), Bolt(cloth));

    /// <summary>Sews a sheet whose inner side shows: it gets its thickness, and its lining.</summary>
    public void SewOpen(Mesh sheet, Piece piece, Func<Vector3, Influences> bones)
    {
        var outside = sheet.Vertices.Count;
        Sew(sheet.Thicken(piece.Thickness), piece.Cloth, bones);
        if (piece.Cloth.Lining is not { } lining)
            return;
        var position = Polish(lining).At(new(0.5f));
        foreach (ref var vertex in (piece.Cloth.Metal ? Metal : Cloth).Span[^outside..])
            vertex.Uv = position;
    }

    /// <summary>Sews in plain cloth of one colour.</summary>
    public void Line(Mesh mesh, Dye dye, Func<Vertex, Influences> bones)
    {
        var position = Polish(dye).At(new(0.5f));
        Cloth.Append(mesh.Bind(bones).Change(vertex => vertex with { Uv = position }));
    }

    /// <summary>Adds a mesh of the left side to both sides.</summary>
    public void SewPair(Mesh mesh, Cloth cloth, Func<Vector3, int, Influences> bones)
    {
        foreach (var (side, _) in FigureRig.Sides)
            Sew(Mirror(mesh, side), cloth, position => bones(position, side));
    }

    public void Rivet(Mesh mesh, Dye dye, Influences bones) => Metal.Append(mesh.Bind(_ => bones), Polish(dye));

    /// <summary>A cut stone in a frame, looking along the z axis of a place.</summary>
    public void Set(Dye gem, float size, Matrix4x4 matrix, Influences bones)
    {
        if (gem != Dye.Trim)
            Rivet(Facet.Stone(size, 0.35f).Transform(matrix), Dye.Trim, bones);
        Rivet(Facet.Stone(size * 0.72f, 0.85f).Transform(matrix), gem, bones);
    }

    /// <summary>A small picture of polished metal or gem: lighter above, deeper below.</summary>
    public Region Polish(Dye dye)
    {
        var colour = dyes(dye);
        if (!polishes.TryGetValue(dye, out var region))
        {
            region = atlas.Paint(16, 32, canvas => canvas.Gradient(16, 32, colour.Lighter(0.4f), colour, colour.Darker(0.78f)));
            polishes.Add(dye, region);
        }
        return region;
    }

    public static Mesh Mirror(Mesh mesh, int side) =>
        side > 0 ? mesh.Copy() : mesh.Copy().Transform(Matrix4x4.CreateScale(-1, 1, 1));

    Region Bolt(Cloth cloth)
    {
        if (!bolts.TryGetValue(cloth, out var region))
        {
            region = atlas.Paint(cloth.Size.Width, cloth.Size.Height, canvas => cloth.Paint(canvas, dyes));
            bolts.Add(cloth, region);
        }
        return region;
    }
}
