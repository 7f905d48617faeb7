/*
 * Turns a character's description into one rigged model. Build drives it: the constructor makes
 * face and rig, then hair, skin, clothes, gem and weapon follow, sharing that rig and one texture
 * atlas. Only after them is the atlas snapshot taken, the face given its morphs and the motions
 * baked. Positions stay in shares of the figure's height until Scale, the last step, multiplies
 * them.
 */
using System.Numerics;
using Nerith.World.Figures.Motions;
using Nerith.World.Figures.Outfits;
using Nerith.World.Figures.Weapons;
using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures;

/// <summary>Builds a heroine from her description.</summary>
sealed class Figure
{
    readonly Character character;
    readonly Heroine heroine;
    readonly Atlas atlas = new(2048, 1024);
    readonly Face face;
    readonly Mesh skin = new();
    readonly Mesh hair = new();

    public Body Body { get; } = new();
    public FigureRig Rig { get; }

    Figure(Character character)
    {
        (this.character, heroine) = (character, character.Heroine);
        // The first hair colour goes to the face as well; AddHair also reads a second one, so
        // HairColours needs at least two entries.
        face = new(heroine.Face, new(atlas, SKColor.Parse(heroine.Skin), SKColor.Parse(heroine.Eyes), SKColor.Parse(heroine.HairColours[0])));
        Rig = new(Body, face);
    }

    public static Model Build(Character character, Library motions)
    {
        var (figure, heroine) = (new Figure(character), character.Heroine);
        figure.AddHair();
        figure.AddSkin();
        var tailor = figure.Dress();
        figure.AddClip(tailor);
        var weapon = Armoury.Equip(heroine.Weapon, figure.Rig, tailor);
        var model = new Model { Name = $"PC_{character.Id}", Rig = figure.Rig.Rig, Texture = figure.atlas.Snapshot() };
        var head = figure.Head(Expression.Calm);
        model.Shapes.Add(new("face", new Surface("face", head)) { Morphs = figure.Morphs(head) });
        model.Shapes.Add(new("body", new Surface("skin", figure.skin), new Surface("hair", figure.hair) { Values = new Dictionary<string, string> { ["shine"] = "0" } }, new Surface("cloth", tailor.Cloth), new Surface("metal", tailor.Metal)));
        model.Shapes.Add(new("weapon", new Surface("metal", weapon)));
        // Baked after hair and skirt have added their chains to the rig, and before Scale, which
        // still has to multiply the clips' moves.
        model.Clips.AddRange(Baker.Bake(figure.Rig, motions.For(heroine.Weapon, heroine.Bearing)));
        Scale(model, heroine.Height);
        return model;
    }

    Mesh Head(Expression expression)
    {
        var head = Influences.Of(Rig.Rig["head"]);
        var mesh = ToFigure(face.Build(expression)).Bind(_ => head);
        foreach (var (side, name) in FigureRig.Sides)
        {
            var eye = Influences.Of(Rig.Rig["eye" + name]);
            mesh.Append(ToFigure(face.Iris(side, expression)).Bind(_ => eye));
        }
        return mesh;
    }

    /// <summary>
    /// Offsets pair vertices by index, so each expression must yield the same vertices in the same
    /// order as the calm head; Zip would silently drop a surplus. A vertex at y 0.90 when calm and
    /// 0.91 when moved gives 0.01.
    /// </summary>
    List<Morph> Morphs(Mesh calm) => [.. Expression.All.Select(named =>
        new Morph(named.Name, [.. Head(named.Face).Vertices.Zip(calm.Vertices, (moved, rest) => moved.Position - rest.Position)]))];

    void AddHair()
    {
        var style = HairStyles.All[heroine.Hair];
        var region = HairPaint.Paint(atlas, SKColor.Parse(heroine.HairColours[0]), SKColor.Parse(heroine.HairColours[1]));
        var head = Influences.Of(Rig.Rig["head"]);
        hair.Append(ToFigure(Hair.Cap(style.Parts[0].Surface, style.Cap)).Bind(_ => head), region);
        // Counts on across all parts, so that successive strands take lanes 0, 1, 2, 3 and then 0
        // again.
        var variant = 0;
        foreach (var part in style.Parts)
        {
            // A part without chains follows the head bone alone. For the others AddChains looks up
            // places by angle in degrees and fall; a tail answers with the core of its path,
            // whatever the angle.
            var hold = part.Chains.Length == 0 ? (_, _) => head
                : Rig.AddChains(part.Name, "head", part.Chains, part.Joints, (angle, fall) => FigureRig.HeadPlace(part.Surface is HairTail tail ? tail.Path[fall] : part.Surface.At(angle * MathF.PI / 180, fall)));
            foreach (var strand in part.Locks)
                hair.Append(ToFigure(Hair.Build(strand, part.Surface, variant++, hold)), region);
            if (part.Surface is HairTail { Turns: > 0 } plait)
                hair.Append(ToFigure(Hair.Plait(plait, hold)), region);
        }
    }

    /// <summary>The gem that every heroine wears in her hair.</summary>
    void AddClip(Tailor tailor)
    {
        var style = HairStyles.All[heroine.Hair];
        var (angle, fall) = (style.Clip.Angle * MathF.PI / 180, style.Clip.Fall);
        var shape = style.Parts[0].Surface;
        var place = FigureRig.HeadPlace(shape.At(angle, fall, 0.062f));
        var stone = Facet.Facing(place, shape.NormalAt(angle, fall));
        var head = Influences.Of(Rig.Rig["head"]);
        tailor.Rivet(Facet.Stone(0.0115f, 0.4f).Transform(stone), tailor.Polish(Dye.Trim), _ => head);
        tailor.Rivet(Facet.Stone(0.0082f, 0.9f).Transform(stone), tailor.Polish(Dye.Accent), _ => head);
    }

    /// <summary>What clothes leave bare: neck and hands.</summary>
    void AddSkin()
    {
        var colour = SKColor.Parse(heroine.Skin);
        var tone = atlas.Paint(16, 64, canvas => canvas.Gradient(16, 64, colour.Towards(new(0xE8, 0x8C, 0x7C), 0.26f), colour, colour));
        // The neck runs from 0.872 down to 0.76 of her height, sunk 0.001 into the trunk's surface
        // so that cloth cut at that surface lies over it.
        skin.Append(Mesh.Sheet(14, 6, (u, v) => Body.Torso(u * MathF.Tau, float.Lerp(0.872f, 0.76f, v), -0.001f)).Bind(vertex => Rig.Trunk(vertex.Position)), tone);
        var (hand, owners) = Hand.Build();
        foreach (var (side, _) in FigureRig.Sides)
        {
            // Owners run parallel to the hand's vertices, so Bind must visit these in order, and
            // the count starts afresh for each side. The hand is copied because both sides start
            // from the same mesh.
            var index = 0;
            skin.Append(Tailor.Mirror(hand.Copy().Transform(Rig.HandMatrix), side)
                .Change(vertex => vertex with { Uv = new(0.5f, 0.9f) })
                .Bind(_ => owners[index++] is var (finger, along) ? Rig.Finger(finger, along, side) : default), tone);
        }
    }

    Tailor Dress()
    {
        var pieces = character.Costume.Wears.Split(' ').SelectMany(name => Wardrobe.All[name]).ToList();
        // The skirt that reaches lowest behind carries the chains: of back hems at 0.40 and 0.25,
        // the second wins. Without a skirt MinBy gives null and no chains are added.
        var outer = pieces.OfType<Skirt>().MinBy(skirt => skirt.BackBottom);
        if (outer is not null)
            Rig.AddSkirt((angle, y) => outer.Hang(Body, angle, y), outer.Top, outer.Bottom);
        var tailor = new Tailor(Body, Rig, atlas, character.ColourOf) { Outer = outer };
        foreach (var piece in pieces)
            piece.Wear(tailor);
        return tailor;
    }

    // Everything is made in shares of her height.
    static void Scale(Model model, float height)
    {
        // Change works on the mesh in place, so a mesh listed under two surfaces would be scaled
        // twice. Morph offsets need the same factor: 0.01 at height 1.6 becomes 0.016.
        foreach (var surface in model.Shapes.SelectMany(shape => shape.Surfaces))
            surface.Mesh.Change(vertex => vertex with { Position = vertex.Position * height });
        foreach (var morph in model.Shapes.SelectMany(shape => shape.Morphs))
            for (var index = 0; index < morph.Offsets.Length; index++)
                morph.Offsets[index] *= height;
        foreach (var clip in model.Clips)
            for (var index = 0; index < clip.Moves.Length; index++)
                clip.Moves[index] *= height;
        model.Rig!.Scale(height);
    }

    static Mesh ToFigure(Mesh mesh) => mesh.Change(vertex => vertex with { Position = FigureRig.HeadPlace(vertex.Position) });
}
