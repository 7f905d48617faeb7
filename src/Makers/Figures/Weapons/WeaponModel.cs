using System.Numerics;
using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.ItemIcons;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures.Weapons;

/// <summary>
/// Builds a weapon: one shape for each style of fighting, named after it. Its bones are named as those of a heroine
/// that carry it, so that hers can take their place.
/// </summary>
sealed class WeaponModel
{
    /// <summary>The height in metres of an average heroine. Weapons are described in shares of it.</summary>
    const float Height = 1.62f;

    const int Swatch = 32;

    readonly Matrix4x4 inHand = new FigureRig(new Body(), new Face(new())).HandMatrix with { Translation = default };
    readonly Rig rig = new();
    readonly Dictionary<Role, Region> swatches;

    WeaponModel(Dictionary<Role, Region> swatches)
    {
        this.swatches = swatches;
        rig.Add("SK_R_Weapon", null, default);
        rig.Add("SK_L_Weapon", "SK_R_Weapon", default);
        rig.Add(FigureRig.BowString, "SK_L_Weapon", Vector3.Transform(Vector3.UnitY * FigureRig.BraceHeight, inHand));
        rig.Add(FigureRig.ArrowNock, "SK_L_Weapon", default);
        rig.Add(FigureRig.ArrowHead, "SK_L_Weapon", default);
    }

    public static Model Build(string name, List<IWeaponLine> lines, Dictionary<string, Material> materials)
    {
        var made = lines.OfType<Made>().FirstOrDefault() ?? throw new InvalidDataException($"{name} needs a line \"Made\".");
        using var atlas = new Atlas(256, 64);
        var weapon = new WeaponModel(
            Enum.GetValues<Role>().ToDictionary(role => role, role => Paint(atlas, materials.Named(made[role], "material"))));
        var model = new Model { Name = name, Rig = weapon.rig, Texture = atlas.Snapshot() };
        foreach (var (index, line) in lines.Index())
            if (line is Form form)
            {
                var parts = lines.Skip(index + 1).TakeWhile(next => next is not Form).ToList();
                var arrows = parts.OfType<Bowstring>().Select(cord =>
                    new Surface("cloth", new Mesh().Append(weapon.Arrow().Transform(weapon.inHand), weapon.swatches[cord.Role])));
                // Weapons get no lighter meshes. In those, the two faces of a blade, which meet at its edge, would be lit as one, for
                // the sake of a hundred triangles.
                var body = new Surface("metal", weapon.Assemble(form.Hands, parts));
                model.Shapes.Add(new(form.Style, [body, .. arrows]));
            }
        model.Scale(Height / (1 + Body.LongerLegs));
        return model;
    }

    /// <summary>A material's colours run across its swatch, which is lighter above and deeper below.</summary>
    static Region Paint(Atlas atlas, Material material) => atlas.Paint(Swatch, Swatch, canvas =>
    {
        canvas.GradientAcross(Swatch, Swatch, [material.Colours[0], .. material.Colours]);
        canvas.Gradient(Swatch, Swatch, SKColors.White.WithAlpha(90), SKColors.Gray.WithAlpha(0), SKColors.Black.WithAlpha(50));
    });

    Mesh Assemble(Hands hands, IEnumerable<IWeaponLine> lines)
    {
        var mesh = new Mesh();
        var matrix = Matrix4x4.Identity;
        foreach (var line in lines)
            if (line is At at)
                matrix = at.Matrix;
            else if (line is WeaponPart part)
                foreach (var (side, _) in FigureRig.Sides.Where(hand => hands != (hand.Side > 0 ? Hands.Right : Hands.Left)))
                    mesh.Append(Tailor.Mirror(Hold(part, side).Transform(matrix * inHand), side), swatches[part.Role]);
        return mesh;
    }

    /// <summary>The arrow. It is flattened inside the grip until a clip moves its two bones apart.</summary>
    Mesh Arrow()
    {
        (float Along, float Radius)[] rings =
            [(0, 0.002f), (0.02f, 0.008f), (0.14f, 0.004f), (0.88f, 0.004f), (0.89f, 0.008f), (1, 0)];
        var nock = Influences.Of(rig[FigureRig.ArrowNock]);
        var head = Influences.Of(rig[FigureRig.ArrowHead]);
        return Mesh.Sheet(4, rings.Length - 1, (u, v) =>
        {
            var (along, radius) = rings[(int)MathF.Round(v * (rings.Length - 1))];
            return new(MathF.Cos(u * MathF.Tau) * radius, -along, MathF.Sin(u * MathF.Tau) * radius);
        }).Change(vertex => vertex with
        {
            Position = vertex.Position with { Y = vertex.Position.Y / 1000 },
            Influences = Influences.Blend(nock, head, -vertex.Position.Y),
        });
    }

    Mesh Hold(WeaponPart part, int side)
    {
        var mesh = part.Mesh;
        var near = mesh.Vertices.Min(vertex => vertex.Position.Z);
        var far = mesh.Vertices.Max(vertex => vertex.Position.Z);
        var grip = Influences.Of(rig[$"SK_{FigureRig.NameOf(side)}_Weapon"]);
        return mesh.Change(vertex => vertex with
        {
            Uv = vertex.Uv with { X = (vertex.Position.Z - near) / (far - near) },
            Influences = part is Bowstring cord
                ? Influences.Blend(grip, Influences.Of(rig[FigureRig.BowString]), cord.DrawnAt(vertex.Position))
                : grip,
        });
    }
}
