using System.Numerics;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>
/// A line of a monster's description. Lengths are metres; parts beside the middle are mirrored to the other side.
/// </summary>
interface IMonsterLine;

/// <summary>
/// A bone, mirrored if it lies beside the middle. Every monster needs a chest, a head with its Face, and a hand with
/// its weapon.
/// </summary>
sealed record Joint(string Name, string Parent, Vector3 Position) : IMonsterLine
{
    /// <summary>Seconds by which it trails behind its parent: tails, wing tips, cloth.</summary>
    public float Lag { get; init; } = 0.008f;

    /// <summary>Whether it stands on the floor. The two joints above it then bend to keep it there.</summary>
    public bool IsFoot { get; init; }
}

/// <summary>The scale of a leader against the others of its kind.</summary>
sealed record Stature(float Size) : IMonsterLine;

/// <summary>The element whose colours a monster wears where nobody names one, as in stories. Without this line it is earth.</summary>
sealed record Native(string Element) : IMonsterLine;

/// <summary>A part of the body, carried by the nearest of some joints that follow each other.</summary>
abstract record BodyPart(Material Material, string[] Joints) : IMonsterLine
{
    public abstract Mesh Form { get; }

    /// <summary>Whether the part is not mirrored to the other side.</summary>
    public bool Single { get; init; }

    /// <summary>Whether the form already has its places in the picture of all materials.</summary>
    public virtual bool HasColors => MonsterColors.IsClouded(Material);

    /// <summary>The direction in which its spikes are pressed flat, into feathers, blades or rags.</summary>
    public Vector3 Flat { get; init; }

    protected static Matrix4x4 Placing(Vector3 position, Vector3 degrees) =>
        Matrix4x4.CreateFromQuaternion(Poser.Turn(degrees.X, degrees.Y, degrees.Z)) * Matrix4x4.CreateTranslation(position);

    protected Mesh Shard(Vector3 foot, Vector3 axis, float width, int sides)
    {
        const float Pressed = 0.72f;
        var shard = WithSides(WeaponShapes.Shard(foot, foot + axis, width, sides));
        if (Flat == default)
            return shard;
        var across = Vector3.Normalize(Flat - axis * Vector3.Dot(Flat, axis) / axis.LengthSquared());
        return shard.Move(position => position - across * Vector3.Dot(position - foot, across) * Pressed).Facet();
    }

    /// <summary>Lays each side of a spike across the whole width of its material's picture: by that, the look finds the edges.</summary>
    static Mesh WithSides(Mesh spike)
    {
        for (var first = 0; first < spike.Vertices.Count; first += 3)
        {
            var side = spike.Span.Slice(first, 3);
            var left = MathF.Min(side[0].Uv.X, MathF.Min(side[1].Uv.X, side[2].Uv.X));
            foreach (ref var corner in side)
                corner.Uv.X = corner.Uv.X > left ? 1 : 0;
        }
        return spike;
    }
}

/// <summary>A trunk, a leg, a horn: round sections along a path. It is lighter on top.</summary>
sealed record Flesh(Material Material, string[] Joints, Path3 Path, Curve Radius) : BodyPart(Material, Joints)
{
    /// <summary>The width as a multiple of the depth.</summary>
    public float Wide { get; init; } = 1;

    public int Sides { get; init; } = 8;
    public int Steps { get; init; } = 9;

    /// <summary>Whether it is cut into planes.</summary>
    public bool Hewn { get; init; }

    public override Mesh Form
    {
        get
        {
            var tube = Mesh.Tube(Path, Radius, Sides, Steps);
            if (MonsterColors.IsClouded(Material))
                tube.Change(vertex => CrystalCut.Chip(vertex, Radius, Sides, Steps));
            var mesh = tube.Change(vertex => vertex with
            {
                Position = vertex.Position with { X = float.Lerp(Path[vertex.Uv.Y].X, vertex.Position.X, Wide) },
                Uv = new(0.5f, 0.5f - 0.45f * vertex.Normal.Y),
            });
            return Hewn ? mesh.Facet() : mesh.Smooth();
        }
    }
}

sealed record Spike(Material Material, string[] Joints, Vector3 Foot, Vector3 Tip, float Width) : BodyPart(Material, Joints)
{
    public override Mesh Form => Shard(Foot, Tip - Foot, Width, sides: 5);
}

/// <summary>A row of spikes along a path: a crest, a mane, teeth, claws.</summary>
/// <param name="Direction">From the foot of a spike to its tip; it is scaled by the size along the row.</param>
sealed record Row(Material Material, string[] Joints, int Count, Path3 Path, Vector3 Direction, float Width,
    Curve Size) : BodyPart(Material, Joints)
{
    /// <summary>Added to the way of the last spike, and taken from that of the first.</summary>
    public Vector3 Fan { get; init; }

    public override Mesh Form =>
        Enumerable.Range(0, Count).Select(spike => spike / (Count - 1f)).Aggregate(new Mesh(), (row, share) =>
        row.Append(Shard(Path[share], (Direction + Fan * (2 * share - 1)) * Size[share], Width * Size[share], sides: 4)));
}

/// <summary>A hewn block with six sides, drawn in towards its ends.</summary>
/// <param name="Size">Half its width, height and depth.</param>
sealed record Block(Material Material, string[] Joints, Vector3 Position, Vector3 Size) : BodyPart(Material, Joints)
{
    static readonly (float Y, float Radius)[] rings = [(1, 0), (1, 0.62f), (0.55f, 1), (-0.55f, 1), (-1, 0.62f), (-1, 0)];

    /// <summary>Rotation in degrees: pitch, yaw, roll.</summary>
    public Vector3 Turn { get; init; }

    /// <summary>How much narrower it is below than above.</summary>
    public float Taper { get; init; }

    public override Mesh Form => Mesh.Sheet(6, rings.Length - 1, (u, v) =>
    {
        var (y, radius) = rings[(int)MathF.Round(v * (rings.Length - 1))];
        var (sin, cos) = MathF.SinCos((u + 1 / 12f) * MathF.Tau);
        radius *= 1 - Taper * (1 - y) / 2;
        return new Vector3(sin * radius, y, cos * radius * 1.15f) * Size;
    }).Transform(Placing(Position, Turn)).Facet();
}

/// <summary>The skin of a wing, stretched from a knuckle to the tips of its fingers and hollow between them.</summary>
sealed record Web(Material Material, string[] Joints, Vector3 Knuckle, Vector3[] Tips) : BodyPart(Material, Joints)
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

/// <summary>A ring that lies flat around a place until it is turned.</summary>
sealed record Hoop(Material Material, string[] Joints, Vector3 Position, float Radius, float Thickness) : BodyPart(Material, Joints)
{
    /// <summary>Degrees that its front is tipped down.</summary>
    public float Pitch { get; init; }

    public override Mesh Form => Mesh.Sheet(4, 8, (u, v) =>
    {
        var (up, outwards) = MathF.SinCos(u * MathF.Tau);
        var (sin, cos) = MathF.SinCos(v * MathF.Tau);
        return new Vector3(sin, 0, cos) * (Radius + outwards * Thickness) + Vector3.UnitY * up * Thickness;
    }).Change(vertex => vertex with { Uv = new(0.5f, 0.3f) }).Transform(Placing(Position, new(Pitch, 0, 0))).Facet();
}

/// <summary>Spikes all around a place: a crown, a halo, a ring of teeth, a torn hem.</summary>
/// <param name="Out">With <paramref name="Up"/>, the way from the foot of a spike to its tip.</param>
sealed record Wreath(Material Material, string[] Joints, int Count, Vector3 Position, float Radius, float Out, float Up, float Width)
    : BodyPart(Material, Joints)
{
    /// <summary>Degrees that its front is tipped down.</summary>
    public float Pitch { get; init; }

    /// <summary>The size of every second spike against the others.</summary>
    public float Lesser { get; init; } = 1;

    public override Mesh Form => Enumerable.Range(0, Count).Aggregate(new Mesh(), (wreath, spike) =>
    {
        var foot = Vector3.UnitZ * Radius;
        var size = spike % 2 == 0 ? 1 : Lesser;
        return wreath.Append(Shard(foot, new Vector3(0, Up, Out) * size, Width * size, sides: 4)
            .Transform(Matrix4x4.CreateRotationY(spike * MathF.Tau / Count)));
    }).Transform(Placing(Position, new(Pitch, 0, 0)));
}

/// <summary>
/// Copies the parts on the joints <c>Of</c> to the joints <c>On</c>, scaled. So a monster gets further heads.
/// </summary>
sealed record Echo(string[] Of, string[] On, float Scale) : IMonsterLine;
