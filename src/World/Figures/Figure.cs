using System.Numerics;
using Nerith.World.Figures.Outfits;
using Nerith.World.Models;
using SkiaSharp;

namespace Nerith.World.Figures;

/// <summary>Builds a heroine from her description.</summary>
sealed class Figure
{
    readonly Atlas atlas = new(2048);
    readonly Body body = new();
    readonly Face face;
    readonly FacePaint paint;
    readonly FigureRig rig;
    readonly Mesh skin = new();
    readonly Mesh hair = new();
    readonly Mesh cloth = new();
    readonly Mesh metal = new();

    public Rig Rig => rig.Rig;
    public FigureRig Bones => rig;
    public Body Body => body;

    public Figure()
    {
        paint = new(atlas, SKColor.Parse("#FFEBDD"), SKColor.Parse("#C8643C"), SKColor.Parse("#D88E7C"));
        face = new(new(), paint);
        rig = new(body, face);
    }

    public Model Build()
    {
        AddHead();
        AddHair(HairStyles.Long, HairPaint.Paint(atlas, SKColor.Parse("#F6CFB8"), SKColor.Parse("#B8685E")));
        AddBody();
        AddClothes();
        var texture = atlas.Snapshot();
        var model = new Model { Name = "riese", Rig = Rig };
        model.Parts.Add(new("skin", skin, texture));
        model.Parts.Add(new("hair", hair, texture));
        model.Parts.Add(new("cloth", cloth, texture));
        model.Parts.Add(new("metal", metal, texture));
        return model;
    }

    void AddHead()
    {
        var head = Influences.Of(Rig["head"]);
        skin.Append(ToFigure(face.Build(Expression.Calm)).Bind(_ => head));
        foreach (var (side, name) in FigureRig.Sides)
        {
            var eye = Influences.Of(Rig["eye" + name]);
            skin.Append(ToFigure(face.Iris(side, Expression.Calm)).Bind(_ => eye));
        }
    }

    void AddHair(HairStyle style, Region region)
    {
        var head = Influences.Of(Rig["head"]);
        hair.Append(ToFigure(Hair.Cap(style.Parts[0].Shape, style.Cap)).Bind(_ => head), region);
        var variant = 0;
        foreach (var (shape, locks) in style.Parts)
            foreach (var strand in locks)
                hair.Append(ToFigure(Hair.Build(strand, shape, variant++)).Bind(_ => head), region);
    }

    void AddBody()
    {
        var tone = atlas.Paint(16, 64, canvas => canvas.Gradient(16, 64, new(0xF6, 0xCD, 0xBB), new(0xFF, 0xE6, 0xD8), new(0xFF, 0xEB, 0xDD)));
        skin.Append(Mesh.Sheet(14, 6, (u, v) => body.Torso(u * MathF.Tau, float.Lerp(0.872f, 0.76f, v), -0.001f)).Bind(vertex => rig.Trunk(vertex.Position)), tone);
        var (hand, owners) = Hand.Build();
        foreach (var (side, _) in FigureRig.Sides)
        {
            var index = 0;
            skin.Append(Tailor.Mirror(hand.Copy().Transform(rig.HandMatrix), side).Bind(_ => { var (finger, along) = owners[index++]; return rig.Finger(finger, along, side); })
                .Change(vertex => vertex with { Uv = new(0.5f, 0.9f) }), tone);
        }
    }

    void AddClothes()
    {
        var pieces = Wardrobe.All["coat"];
        var outer = pieces.OfType<Skirt>().MinBy(skirt => skirt.BackBottom);
        if (outer is not null)
            rig.AddSkirt((angle, y) => outer.Hang(body, angle, y), outer.Top, outer.Bottom);
        var tailor = new Tailor(body, rig, atlas, dye => SKColor.Parse(dye switch
        {
            Dye.Main => "#5B73A0", Dye.Deep => "#2C3C62", Dye.Light => "#8CA2C8", Dye.White => "#F7F5F2", Dye.Accent => "#D0605A", Dye.Trim => "#F0D49A", _ => "#4A3844",
        })) { Outer = outer };
        foreach (var piece in pieces)
            piece.Wear(tailor);
        cloth.Append(tailor.Cloth);
        metal.Append(tailor.Metal);
    }

    static Mesh ToFigure(Mesh mesh) => mesh.Change(vertex => vertex with { Position = FigureRig.HeadPlace(vertex.Position) });
}
