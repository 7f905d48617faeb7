using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Weapons;

/// <summary>A line of a weapon's description.</summary>
interface IWeaponLine;

/// <summary>A role that a material has in a weapon. Each weapon assigns materials to the roles.</summary>
enum Role { Steel, Trim, Accent, Leather, White }

/// <summary>Materials of content/ItemIcons/materials.txt, which its icon is painted with too.</summary>
sealed record Made(string Steel, string Trim, string Accent, string Leather) : IWeaponLine
{
    public string this[Role role] => role switch
    {
        Role.Steel => Steel,
        Role.Trim => Trim,
        Role.Accent => Accent,
        Role.Leather => Leather,
        _ => "linen",
    };
}

enum Hands { Right, Left, Both }

/// <summary>
/// A line that begins the weapon's shape for one fighting style. The lines that follow describe its parts.
/// </summary>
sealed record Form(string Style, Hands Hands) : IWeaponLine;

/// <summary>Places the parts that follow, until the next such line or form.</summary>
sealed record At(Vector3 Position) : IWeaponLine
{
    public Vector3 Scale { get; init; } = Vector3.One;

    /// <summary>Degrees by which the z axis turns towards the fingers.</summary>
    public float Turn { get; init; }

    public Matrix4x4 Matrix =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateRotationX(float.DegreesToRadians(Turn))
            * Matrix4x4.CreateTranslation(Position);
}

/// <summary>A piece of a weapon; <see cref="WeaponShapes"/> has the forms.</summary>
abstract record WeaponPart(Role Role) : IWeaponLine
{
    /// <summary>Whether it is there once more, mirrored across the weapon's length.</summary>
    public bool Twice { get; init; }

    public Mesh Mesh => Twice ? Piece.Append(Piece.Transform(Matrix4x4.CreateScale(1, -1, 1))) : Piece;

    protected abstract Mesh Piece { get; }
}

sealed record Blade(Role Role, float From, float To, Curve Width, float Thickness) : WeaponPart(Role)
{
    public float Bend { get; init; }
    public int Steps { get; init; } = 10;

    protected override Mesh Piece => WeaponShapes.Blade(From, To, Width, Thickness, Bend, Steps);
}

sealed record Plate(Role Role, float Thickness, (float Z, float Y)[] Outline) : WeaponPart(Role)
{
    protected override Mesh Piece => WeaponShapes.Plate(Thickness, [.. Outline.Select(point => new Vector2(point.Z, point.Y))]);
}

sealed record Gem(Role Role, Vector3 Position, float Width, float Length) : WeaponPart(Role)
{
    protected override Mesh Piece => WeaponShapes.Crystal(Position, Width, Length);
}

sealed record Spike(Role Role, Vector3 Foot, Vector3 Tip, float Width) : WeaponPart(Role)
{
    protected override Mesh Piece => WeaponShapes.Shard(Foot, Tip, Width, sides: 6);
}

sealed record Tube(Role Role, Path3 Path, Curve Radius) : WeaponPart(Role)
{
    public int Steps { get; init; } = 8;

    protected override Mesh Piece => Mesh.Tube(Path, Radius, sides: 8, Steps);
}

/// <summary>A ring in the plane of the blade.</summary>
sealed record Ring(Role Role, Vector3 Position, float Radius, float Thickness) : WeaponPart(Role)
{
    /// <summary>Degrees out of that plane; at 90 it lies around the weapon's length.</summary>
    public float Tilt { get; init; }

    protected override Mesh Piece => WeaponShapes.Ring(Radius, Thickness)
        .Transform(Matrix4x4.CreateRotationY(float.DegreesToRadians(Tilt)) * Matrix4x4.CreateTranslation(Position));
}

sealed record Orb(Role Role, Vector3 Position, float Radius) : WeaponPart(Role)
{
    protected override Mesh Piece => WeaponShapes.Ball(Radius).Transform(Matrix4x4.CreateTranslation(Position));
}

/// <summary>A bow's string with its reach to both sides. Its middle follows the bone that clips pull.</summary>
sealed record Bowstring(Role Role, float Reach) : WeaponPart(Role)
{
    const float Radius = 0.0008f;

    /// <summary>A full outline would make a rope of it.</summary>
    const float Outline = 0.15f;

    static readonly Vector3 nock = Vector3.UnitY * FigureRig.BraceHeight;

    public float DrawnAt(Vector3 position) => Math.Clamp(1 - MathF.Abs(position.Z) / Reach, 0, 1);

    protected override Mesh Piece =>
        Mesh.Tube(new(nock with { Z = -Reach }, nock with { Z = Reach }), new Curve((0, Radius)), sides: 4, steps: 2)
            .Change(vertex => vertex with { Outline = Outline });
}
