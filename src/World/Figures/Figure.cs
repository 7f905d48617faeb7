using System.Numerics;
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
    readonly Garments cut;
    readonly Mesh skin = new();
    readonly Mesh hair = new();
    readonly Mesh cloth = new();
    readonly Mesh metal = new();

    public Rig Rig => rig.Rig;

    public Figure()
    {
        paint = new(atlas, SKColor.Parse("#FFEBDD"), SKColor.Parse("#C8643C"), SKColor.Parse("#D88E7C"));
        face = new(new(), paint);
        rig = new(body, face);
        cut = new(body);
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
        hair.Append(ToFigure(Hair.Cap(style.Shape, style.Cap)).Bind(_ => head), region);
        for (var index = 0; index < style.Locks.Length; index++)
            hair.Append(ToFigure(Hair.Build(style.Locks[index], style.Shape, index)).Bind(_ => head), region);
    }

    void AddBody()
    {
        var tone = atlas.Paint(16, 64, canvas => canvas.Gradient(16, 64, new(0xF6, 0xCD, 0xBB), new(0xFF, 0xE6, 0xD8), new(0xFF, 0xEB, 0xDD)));
        skin.Append(Mesh.Sheet(14, 6, (u, v) => body.Torso(u * MathF.Tau, float.Lerp(0.872f, 0.76f, v), -0.001f)).Bind(vertex => rig.Trunk(vertex.Position)), tone);
        var (hand, owners) = Hand.Build();
        foreach (var (side, _) in FigureRig.Sides)
        {
            var index = 0;
            skin.Append(Mirror(hand.Copy().Transform(rig.HandMatrix), side).Bind(_ => { var (finger, along) = owners[index++]; return rig.Finger(finger, along, side); })
                .Change(vertex => vertex with { Uv = new(0.5f, 0.9f) }), tone);
        }
    }

    void AddClothes()
    {
        var slate = SKColor.Parse("#5B73A0");
        var night = SKColor.Parse("#2C3C62");
        var gold = SKColor.Parse("#F0D49A");
        var white = SKColor.Parse("#F7F5F2");
        var coat = new ClothPaint(slate, night.Towards(slate, 0.35f)) { Trim = gold }.Paint(atlas);
        var tails = new ClothPaint(slate, night) { Trim = gold, Folds = 12, Hem = [(0.035f, 0.012f), (0.06f, 0.03f)], Sides = [(0.012f, 0.008f)] }.Paint(atlas, 512, 256);
        var blouse = new ClothPaint(white, new(0xD9, 0xDC, 0xEA)).Paint(atlas, 64, 64);
        var under = new ClothPaint(white, new(0xC6, 0xCF, 0xE6)) { Trim = SKColor.Parse("#C8605C"), Folds = 18, Hem = [(0.05f, 0.03f)] }.Paint(atlas, 512, 128);
        var lapel = new ClothPaint(new(0x8C, 0xA2, 0xC8), new(0x7A, 0x90, 0xBC)) { Trim = gold, Hem = [(0.06f, 0.14f)] }.Paint(atlas, 256, 32);
        var dark = new ClothPaint(new(0x3A, 0x40, 0x5C), new(0x24, 0x28, 0x40)).Paint(atlas, 32, 64);
        var leather = new ClothPaint(new(0x4A, 0x38, 0x44), new(0x2E, 0x24, 0x34)) { Trim = gold, Head = [(0.02f, 0.03f)] }.Paint(atlas, 64, 128);
        var goldFill = atlas.Paint(16, 16, canvas => canvas.Gradient(16, 16, gold.Lighter(0.3f), gold, SKColor.Parse("#C89A54")));

        void Wear(Mesh mesh, Region region, Func<Vector3, Influences> bones) => cloth.Append(mesh.Bind(vertex => bones(vertex.Position)), region);

        var neckline = new Curve((0, 0.735f), (22, 0.770f), (50, 0.800f), (90, 0.808f), (180, 0.812f));
        Wear(cut.Bodice(new Curve((0, 0.815f)), new Curve((0, 0.70f)), 0.0022f, 6), blouse, rig.Trunk);
        Wear(cut.StandingCollar(0.812f, 0.022f, 0.0035f, 0.003f, 20).Thicken(0.002f), blouse, rig.Trunk);
        Wear(cut.Bodice(neckline, new Curve((0, 0.60f)), 0.0042f, 10).Thicken(0.002f), coat, rig.Trunk);
        Wear(cut.Band(neckline, new Curve((0, 0.030f), (40, 0.028f), (180, 0.022f)), 0.0068f, 0.001f).Thicken(0.002f), lapel, rig.Trunk);
        var inner = new Drape(0.605f, 0.33f) { Lift = 0.003f, Flare = 2.0f, Folds = 18, FoldDepth = 0.030f, Columns = 54, Rows = 5 };
        var outer = new Drape(0.612f, 0.23f) { BackBottom = 0.15f, Lift = 0.0065f, Flare = 2.5f, Gap = 92, Folds = 7, FoldDepth = 0.05f };
        rig.AddSkirt((angle, y) => cut.Hang(outer, angle, y), 0.60f, 0.16f);
        Wear(cut.Skirt(inner).Thicken(0.002f), under, place => rig.Skirt(place, 0.60f, 0.16f));
        Wear(cut.Skirt(outer).Thicken(0.003f), tails, place => rig.Skirt(place, 0.60f, 0.16f));
        Wear(cut.Bodice(new Curve((0, 0.630f)), new Curve((0, 0.607f)), 0.0088f, 1).Thicken(0.003f), leather, rig.Trunk);

        var sleeve = cut.Sleeve(-0.085f, 0.80f, new Curve((-0.085f, -0.0235f), (-0.07f, -0.010f), (-0.04f, 0.000f), (0.02f, 0.0045f), (0.5f, 0.0045f), (0.8f, 0.005f)), 12);
        var cuff = cut.Sleeve(0.72f, 0.95f, new Curve((0.72f, 0.0065f), (0.95f, 0.013f)), 3).Thicken(0.002f);
        var wrist = cut.Sleeve(0.80f, 1.0f, new Curve((0.8f, 0.004f), (1, 0.003f)), 3);
        var stocking = cut.Stocking(0, 1, new Curve((0, 0.001f)));
        var boot = cut.Stocking(0.56f, 1.02f, new Curve((0.56f, 0.0045f), (0.7f, 0.003f), (1, 0.003f)), 8).Thicken(0.002f);
        var shoe = cut.Shoe();
        foreach (var (side, _) in FigureRig.Sides)
        {
            void Pair(Mesh mesh, Region region, Func<Vector3, int, Influences> bones) => Wear(Mirror(mesh, side), region, place => bones(place, side));
            Pair(sleeve, coat, rig.Arm);
            Pair(cuff, lapel, rig.Arm);
            Pair(wrist, blouse, rig.Arm);
            Pair(stocking, dark, rig.Leg);
            Pair(boot, leather, rig.Leg);
            Pair(shoe, leather, rig.Shoe);
        }
    }

    static Mesh ToFigure(Mesh mesh) => mesh.Change(vertex => vertex with { Position = FigureRig.HeadPlace(vertex.Position) });

    static Mesh Mirror(Mesh mesh, int side) => side > 0 ? mesh.Copy() : mesh.Copy().Transform(Matrix4x4.CreateScale(-1, 1, 1));
}
