using System.Numerics;
using Nerith.World.Figures.Outfits;
using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures;

/// <summary>Builds a heroine from her description.</summary>
sealed class Figure
{
    readonly Heroine heroine;
    readonly Atlas atlas = new(2048, 1024);
    readonly Face face;
    readonly Mesh skin = new();
    readonly Mesh hair = new();

    public Body Body { get; } = new();
    public FigureRig Rig { get; }

    Figure(Heroine heroine)
    {
        this.heroine = heroine;
        face = new(heroine.Face, new(atlas, SKColor.Parse(heroine.Skin), SKColor.Parse(heroine.Eyes), SKColor.Parse(heroine.HairColours[0])));
        Rig = new(Body, face);
    }

    public static Model Build(string name, Heroine heroine)
    {
        var figure = new Figure(heroine);
        // The face comes first, so that its morphs count from vertex 0.
        figure.skin.Append(figure.Head(Expression.Calm));
        figure.AddHair();
        figure.AddSkin();
        var tailor = figure.Dress();
        var model = new Model { Name = name, Rig = figure.Rig.Rig, Texture = figure.atlas.Snapshot() };
        model.Shapes.Add(new("face", new Surface("skin", figure.skin)) { Morphs = figure.Morphs() });
        model.Shapes.Add(new("body", new Surface("hair", figure.hair), new Surface("cloth", tailor.Cloth), new Surface("metal", tailor.Metal)));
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

    List<Morph> Morphs()
    {
        var calm = Head(Expression.Calm).Vertices;
        return [.. Expression.All.Select(named =>
        {
            var offsets = new Vector3[skin.Vertices.Count];
            var moved = Head(named.Face).Vertices;
            for (var index = 0; index < moved.Count; index++)
                offsets[index] = moved[index].Position - calm[index].Position;
            return new Morph(named.Name, offsets);
        })];
    }

    void AddHair()
    {
        var style = HairStyles.All[heroine.Hair];
        var region = HairPaint.Paint(atlas, SKColor.Parse(heroine.HairColours[0]), SKColor.Parse(heroine.HairColours[1]));
        var head = Influences.Of(Rig.Rig["head"]);
        hair.Append(ToFigure(Hair.Cap(style.Parts[0].Shape, style.Cap)).Bind(_ => head), region);
        var variant = 0;
        foreach (var (shape, locks) in style.Parts)
            foreach (var strand in locks)
                hair.Append(ToFigure(Hair.Build(strand, shape, variant++)).Bind(_ => head), region);
    }

    /// <summary>What clothes leave bare: neck and hands.</summary>
    void AddSkin()
    {
        var colour = SKColor.Parse(heroine.Skin);
        var tone = atlas.Paint(16, 64, canvas => canvas.Gradient(16, 64, colour.Towards(new(0xE8, 0x8C, 0x7C), 0.26f), colour, colour));
        skin.Append(Mesh.Sheet(14, 6, (u, v) => Body.Torso(u * MathF.Tau, float.Lerp(0.872f, 0.76f, v), -0.001f)).Bind(vertex => Rig.Trunk(vertex.Position)), tone);
        var (hand, owners) = Hand.Build();
        foreach (var (side, _) in FigureRig.Sides)
        {
            var index = 0;
            skin.Append(Tailor.Mirror(hand.Copy().Transform(Rig.HandMatrix), side)
                .Change(vertex => vertex with { Uv = new(0.5f, 0.9f) })
                .Bind(_ => owners[index++] is var (finger, along) ? Rig.Finger(finger, along, side) : default), tone);
        }
    }

    Tailor Dress()
    {
        var pieces = Wardrobe.All[heroine.Outfit];
        var outer = pieces.OfType<Skirt>().MinBy(skirt => skirt.BackBottom);
        if (outer is not null)
            Rig.AddSkirt((angle, y) => outer.Hang(Body, angle, y), outer.Top, outer.Bottom);
        var tailor = new Tailor(Body, Rig, atlas, heroine.ColourOf) { Outer = outer };
        foreach (var piece in pieces)
            piece.Wear(tailor);
        return tailor;
    }

    // Everything is made in shares of her height.
    static void Scale(Model model, float height)
    {
        foreach (var surface in model.Shapes.SelectMany(shape => shape.Surfaces))
            surface.Mesh.Change(vertex => vertex with { Position = vertex.Position * height });
        foreach (var morph in model.Shapes.SelectMany(shape => shape.Morphs))
            for (var index = 0; index < morph.Offsets.Length; index++)
                morph.Offsets[index] *= height;
        model.Rig!.Scale(height);
    }

    static Mesh ToFigure(Mesh mesh) => mesh.Change(vertex => vertex with { Position = FigureRig.HeadPlace(vertex.Position) });
}
