using System.Numerics;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>A line of a monster's description. Lengths are metres; what does not lie in its middle is there on both sides.</summary>
interface IMonsterLine;

/// <summary>
/// A bone; one that lies aside is there twice. Every monster needs a chest, a head with its Face, and a hand with its weapon.
/// </summary>
sealed record Joint(string Name, string Parent, Vector3 Place) : IMonsterLine;

/// <summary>A part of the body, carried by the nearest of some joints that follow each other.</summary>
abstract record BodyPart(Stuff Stuff, string[] Joints) : IMonsterLine
{
    public abstract Mesh Form { get; }
}

/// <summary>A trunk, a leg, a horn: round sections along a path. It is lighter on top.</summary>
sealed record Flesh(Stuff Stuff, string[] Joints, Path3 Path, Curve Radius) : BodyPart(Stuff, Joints)
{
    /// <summary>Its width against its depth.</summary>
    public float Wide { get; init; } = 1;

    public int Sides { get; init; } = 8;
    public int Steps { get; init; } = 9;

    /// <summary>Whether it is cut into planes.</summary>
    public bool Hewn { get; init; }

    public override Mesh Form
    {
        get
        {
            var mesh = Mesh.Tube(Path, Radius, Sides, Steps).Change(vertex => vertex with
            {
                Position = vertex.Position with { X = float.Lerp(Path[vertex.Uv.Y].X, vertex.Position.X, Wide) },
                Uv = new(0.5f, 0.5f - 0.45f * vertex.Normal.Y),
            });
            return Hewn ? mesh.Facet() : mesh.Smooth();
        }
    }
}

sealed record Spike(Stuff Stuff, string[] Joints, Vector3 Foot, Vector3 Tip, float Width) : BodyPart(Stuff, Joints)
{
    public override Mesh Form => Forge.Shard(Foot, Tip, Width, sides: 5);
}

/// <summary>A row of spikes along a path: a crest, a mane, teeth, claws.</summary>
/// <param name="Way">From the foot of a spike to its tip; it is scaled by the size along the row.</param>
sealed record Row(Stuff Stuff, string[] Joints, int Count, Path3 Path, Vector3 Way, float Width, Curve Size) : BodyPart(Stuff, Joints)
{
    /// <summary>Added to the way of the last spike, and taken from that of the first.</summary>
    public Vector3 Fan { get; init; }

    public override Mesh Form => Enumerable.Range(0, Count).Select(spike => spike / (Count - 1f)).Aggregate(new Mesh(), (row, share) =>
        row.Append(Forge.Shard(Path[share], Path[share] + (Way + Fan * (2 * share - 1)) * Size[share], Width * Size[share], sides: 4)));
}

/// <summary>A hewn block with six sides, drawn in towards its ends.</summary>
/// <param name="Size">Half its width, height and depth.</param>
sealed record Block(Stuff Stuff, string[] Joints, Vector3 Place, Vector3 Size) : BodyPart(Stuff, Joints)
{
    static readonly (float Y, float Radius)[] rings = [(1, 0), (1, 0.62f), (0.55f, 1), (-0.55f, 1), (-1, 0.62f), (-1, 0)];

    /// <summary>Degrees: pitch, yaw, roll.</summary>
    public Vector3 Turn { get; init; }

    /// <summary>How much narrower it is below than above.</summary>
    public float Taper { get; init; }

    public override Mesh Form => Mesh.Sheet(6, rings.Length - 1, (u, v) =>
    {
        var (y, radius) = rings[(int)MathF.Round(v * (rings.Length - 1))];
        var (sin, cos) = MathF.SinCos((u + 1 / 12f) * MathF.Tau);
        radius *= 1 - Taper * (1 - y) / 2;
        return new Vector3(sin * radius, y, cos * radius * 1.15f) * Size;
    }).Transform(Matrix4x4.CreateFromQuaternion(Figures.Motions.Poser.Turn(Turn.X, Turn.Y, Turn.Z)) * Matrix4x4.CreateTranslation(Place))
        .Facet();
}

/// <summary>The skin of a wing, stretched from a knuckle to the tips of its fingers and hollow between them.</summary>
sealed record Web(Stuff Stuff, string[] Joints, Vector3 Knuckle, Vector3[] Tips) : BodyPart(Stuff, Joints)
{
    public override Mesh Form => Mesh.Sheet(4 * (Tips.Length - 1), 4, (u, v) =>
    {
        var finger = Math.Min((int)(u * (Tips.Length - 1)), Tips.Length - 2);
        var between = u * (Tips.Length - 1) - finger;
        var hollow = MathF.Sin(between * MathF.PI);
        return Vector3.Lerp(Knuckle, Vector3.Lerp(Tips[finger], Tips[finger + 1], between), v * (1 - 0.22f * hollow))
            - Vector3.UnitZ * 0.1f * hollow * v;
    }).Change(vertex => vertex with { Uv = new(0.5f, 1 - vertex.Uv.Y) }).Thicken(0.02f);
}

/// <summary>Begins a movement; the lines below it belong to it.</summary>
sealed record Act(string Name, float Seconds, bool Loops = false) : IMonsterLine;

/// <summary>The second at which a blow of the movement lands.</summary>
sealed record Impact(float Time) : IMonsterLine;

/// <summary>Degrees over seconds: nose down, to its left, and rolling. The joints of both sides move as mirror images.</summary>
sealed record Turn(string Joint, Curve Pitch, Curve? Yaw = null, Curve? Roll = null) : IMonsterLine;

/// <summary>Metres over seconds that the whole body moves.</summary>
sealed record Shift(Curve Up, Curve Forwards) : IMonsterLine;
