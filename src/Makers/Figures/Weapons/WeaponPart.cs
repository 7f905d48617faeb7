using System.Numerics;
using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Weapons;

/// <summary>A part of a weapon in one of the costume's colours; <see cref="Forge"/> makes the forms.</summary>
abstract record WeaponPart(Dye Dye) : IWeaponLine
{
    protected abstract Mesh Form { get; }

    /// <summary>Puts a weapon into a heroine's hands.</summary>
    public static Mesh Equip(List<IWeaponLine> weapon, Tailor tailor)
    {
        var (rig, hands) = (tailor.Rig, weapon.OfType<Held>().FirstOrDefault()?.In ?? Hands.Right);
        var place = rig.HandMatrix with { Translation = rig.HandPlace(FigureRig.GripPlace) };
        var mesh = new Mesh();
        foreach (var (side, hand) in FigureRig.Sides.Where(pair => hands != (pair.Side > 0 ? Hands.Right : Hands.Left)))
            foreach (var part in weapon.OfType<WeaponPart>())
                mesh.Append(Tailor.Mirror(part.Form.Transform(place), side).Bind(_ => Influences.Of(rig.Rig[$"SK_{hand}_Weapon"])),
                    tailor.Polish(part.Dye));
        return mesh;
    }
}

/// <summary>A line of a weapon's description.</summary>
interface IWeaponLine;

enum Hands { Right, Left, Both }

sealed record Held(Hands In) : IWeaponLine;

sealed record Blade(Dye Dye, float From, float To, Curve Width, float Thickness) : WeaponPart(Dye)
{
    public float Bend { get; init; }

    protected override Mesh Form => Forge.Blade(From, To, Width, Thickness, Bend, steps: 10);
}

sealed record Plate(Dye Dye, float Thickness, (float Z, float Y)[] Outline) : WeaponPart(Dye)
{
    protected override Mesh Form => Forge.Plate(Thickness, [.. Outline.Select(point => new Vector2(point.Z, point.Y))]);
}

sealed record Gem(Dye Dye, Vector3 Place, float Width, float Length) : WeaponPart(Dye)
{
    protected override Mesh Form => Forge.Crystal(Place, Width, Length);
}

sealed record Tube(Dye Dye, Path3 Path, Curve Radius) : WeaponPart(Dye)
{
    public int Steps { get; init; } = 8;

    protected override Mesh Form => Mesh.Tube(Path, Radius, sides: 8, Steps);
}
