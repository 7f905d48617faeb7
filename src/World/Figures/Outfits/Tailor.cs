using System.Numerics;
using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures.Outfits;

/// <summary>Puts clothes on one body: pieces cut their meshes here and say which bones carry them.</summary>
sealed class Tailor(Body body, FigureRig rig, Atlas atlas, Func<Dye, SKColor> dyes)
{
    readonly Dictionary<Cloth, Region> bolts = [];

    public Body Body => body;
    public FigureRig Rig => rig;
    public Mesh Cloth { get; } = new();
    public Mesh Metal { get; } = new();

    /// <summary>The skirt or coat that hangs lowest: what hangs inside it swings with it.</summary>
    public Skirt? Outer { get; init; }

    public void Sew(Mesh mesh, Cloth cloth, Func<Vector3, Influences> bones) => (cloth.IsMetal ? Metal : Cloth).Append(mesh.Bind(vertex => bones(vertex.Position)), Bolt(cloth));

    /// <summary>Sews what was cut for her left side onto both.</summary>
    public void SewPair(Mesh mesh, Cloth cloth, Func<Vector3, int, Influences> bones)
    {
        foreach (var (side, _) in FigureRig.Sides)
            Sew(Mirror(mesh, side), cloth, place => bones(place, side));
    }

    public void Rivet(Mesh mesh, Region region, Func<Vector3, Influences> bones) => Metal.Append(mesh.Bind(vertex => bones(vertex.Position)), region);

    /// <summary>A small picture of polished metal or gem: lighter above, deeper below.</summary>
    public Region Polish(Dye dye)
    {
        var colour = dyes(dye);
        return atlas.Paint(16, 32, canvas => canvas.Gradient(16, 32, colour.Lighter(0.4f), colour, colour.Darker(0.72f)));
    }

    public static Mesh Mirror(Mesh mesh, int side) => side > 0 ? mesh.Copy() : mesh.Copy().Transform(Matrix4x4.CreateScale(-1, 1, 1));

    Region Bolt(Cloth cloth)
    {
        if (!bolts.TryGetValue(cloth, out var region))
            bolts[cloth] = region = atlas.Paint(cloth.Width, cloth.Height, canvas => cloth.Paint(canvas, dyes));
        return region;
    }
}

/// <summary>Something that is worn. Heights are shares of the figure's height, angles degrees from the front.</summary>
abstract record Piece
{
    public Cloth Cloth { get; init; } = new(Dye.Main);

    /// <summary>Distance from the skin.</summary>
    public float Lift { get; init; } = 0.004f;

    public float Thickness { get; init; } = 0.002f;

    public abstract void Wear(Tailor tailor);

    protected static float Side(Curve curve, float angle) => curve[MathF.Abs(angle) * 180 / MathF.PI];
}
