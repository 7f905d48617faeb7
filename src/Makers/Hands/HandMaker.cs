using System.Numerics;
using Nerith.Makers.Content;
using Nerith.Makers.Forms;
using Nerith.Makers.Models;
using Nerith.Makers.Tools;
using SkiaSharp;

namespace Nerith.Makers.Hands;

/// <summary>
/// Makes the hands that stories show from near: one that shows its palm, one that has something in its hollow, one that bears something
/// wide, one that holds a sheet, one that shakes another, two whose thumb wipes, one that lays a finger on somebody or something, and one
/// that takes something between thumb and fingers: cloth, or a pen.
/// </summary>
public sealed class HandMaker : IContentMaker
{
    const string Folder = "AssetBundle/Graphics/Props";

    /// <summary>
    /// The hand on whose palm something small or a sheet is to be seen, at 0 in the model. Its fingers are loose, and
    /// none hides another.
    /// </summary>
    static readonly NearHand open = new([[20, 26, 15], [26, 33, 19], [30, 36, 21], [32, 36, 22]],
        [new(-2.1f, 0.5f, -1.6f), new(-4.4f, 1.1f, -4.5f), new(-5.9f, 1.7f, -6.9f), new(-6.6f, 2.2f, -9.0f)], new(-0.7f, -0.6f, 0.3f));

    /// <summary>
    /// The hand in whose hollow things lie, at 0 in the model: its fingers bend around them, and its thumb is at their
    /// side.
    /// </summary>
    static readonly NearHand cupped = new([[28, 40, 22], [30, 43, 24], [34, 46, 26], [40, 50, 28]],
        [new(-2.1f, 0.7f, -1.6f), new(-4.2f, 2.2f, -4.2f), new(-4.3f, 4.0f, -6.5f), new(-3.3f, 5.0f, -8.0f)], new(-0.8f, 0.1f, 0.4f), isCupped: true);

    /// <summary>The hand into which somebody lays hers: its fingers are below that one, and its thumb is above.</summary>
    static readonly NearHand taking = new([[14, 24, 16], [16, 26, 18], [18, 30, 20], [22, 34, 22]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.3f, 2.4f, -4.2f), new(-4.2f, 4.7f, -6.1f), new(-2.4f, 5.4f, -7.2f)], new(0.1f, 1, 0.1f), isCupped: true);

    /// <summary>The hand on which something wide rests: its fingers are beneath it, and its thumb is at the rim.</summary>
    static readonly NearHand bearing = new([[4, 10, 10], [3, 9, 9], [4, 11, 10], [8, 14, 12]],
        [new(-2.1f, 0.5f, -1.6f), new(-4.7f, 1.3f, -4.2f), new(-6.1f, 2.3f, -6.5f), new(-6.4f, 3.4f, -8.4f)], new(-0.8f, -0.5f, 0.3f), isCupped: true);

    /// <summary>
    /// The hand whose thumb strokes what lies in the other palm. It is spread from the fingers, which hang loosely beyond that palm's edge:
    /// so one sees two hands, and what is between them.
    /// </summary>
    static readonly NearHand stroking = new([[30, 40, 24], [34, 46, 26], [42, 52, 30], [50, 58, 32]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.9f, 1.9f, -3.8f), new(-7.3f, 3.7f, -5.5f), new(-8.9f, 5.4f, -6.9f)], new(-0.2f, -1, 0.3f));

    /// <summary>The fist whose thumb wipes what lies on a table.</summary>
    static readonly NearHand wiping = new([[62, 88, 46], [66, 92, 48], [70, 94, 50], [72, 94, 50]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.6f, 1.7f, -4.2f), new(-6.0f, 2.7f, -7.2f), new(-6.2f, 4.0f, -9.6f)], new(-0.5f, -1, 0));

    /// <summary>The hand that has closed around something small.</summary>
    static readonly NearHand closing = new([[52, 62, 34], [56, 66, 36], [60, 70, 38], [62, 72, 40]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.5f, 1.9f, -3.9f), new(-4.9f, 3.7f, -6.4f), new(-3.9f, 5.2f, -8.0f)], new(-0.8f, 0.3f, 0.5f));

    /// <summary>The hand that holds a sheet between its thumb and its fingers.</summary>
    static readonly NearHand holding = new([[2, 4, 3], [2, 4, 3], [3, 5, 4], [5, 7, 6]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.2f, 1.6f, -4.5f), new(-3.2f, 2.6f, -7.1f), new(-1.9f, 2.2f, -8.9f)], new(-0.3f, 1, -0.1f));

    static readonly NearHand touching = new([[10, 18, 12], [66, 90, 48], [70, 92, 50], [74, 94, 50]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.1f, 1.9f, -4.4f), new(-3.6f, 3.4f, -6.6f), new(-2.2f, 4.2f, -8.0f)], new(-0.5f, 1, -0.3f));

    static readonly NearHand pinching = new([[50, 58, 28], [58, 62, 32], [68, 76, 42], [74, 82, 46]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.6f, 2.3f, -4.0f), new(-4.7f, 4.4f, -6.6f), new(-3.0f, 6.1f, -8.0f)], new(-0.5f, -0.3f, 0.8f));

    /// <summary>
    /// The hand that writes. The pen leans on it beside the index finger's knuckle, and the thumb lies over it on the
    /// side from which one looks.
    /// </summary>
    static readonly NearHand writing = new([[50, 36, 12], [58, 52, 30], [66, 70, 42], [72, 82, 46]],
        [new(-2.1f, 0.6f, -1.6f), new(-4.8f, 2.1f, -4.2f), new(-5.4f, 4.3f, -7.0f), new(-3.7f, 6.2f, -9.8f)], new(-1, 0, 0.4f));

    /// <summary>
    /// Where a pen is between its fingers and where it rests on the hand, and how far its nib is from the former, in
    /// centimetres.
    /// </summary>
    static readonly Vector3 grip = new(-2.4f, 6.9f, -10), rest = new(-4.1f, 0.6f, -7.3f);
    const float ToNib = 5.4f;

    /// <summary>Where something is between thumb and index finger.</summary>
    static readonly Vector3 pinched = (pinching.ThumbTip + pinching.IndexTip) / 2;

    /// <summary>Where the palm holds things, in its hand's centimetres.</summary>
    static readonly Vector3 hollow = new(-0.2f, 1.1f, -5.2f);

    /// <summary>Where cuffs begin, and how often lace goes in and out.</summary>
    const float Wrist = 0.7f, Ruffles = 11;

    /// <summary>How far the rim of a wide sleeve is from the middle of the arm, in centimetres.</summary>
    const float WideOpening = 6;

    /// <summary>How high the middle of the thumb's tip is above the palm, in centimetres.</summary>
    const float AboveGrain = 2;

    /// <summary>How many metres a picture of a hand shows, and how many triangles it may have.</summary>
    const float PictureOfHand = 0.7f;
    const int MostTriangles = 20_000;

    /// <summary>
    /// Whose hands there are: the player's, also with the thumb that has wiped too much ("cold"); those of the old tuner in the tower,
    /// whose fingers are as cold as glass; the baker's, a farmer's and a weaver's; and those of the heroines. Mireille's are the
    /// healer's.
    /// </summary>
    static readonly Look[] looks =
    [
        new("player", Skin: "#FBE0CE", Rosy: "#F4AC9C", Sleeve: "#3C4A78", Cuff: "#E8D8B4", Arm: 55),
        new("cold", Skin: "#FBE0CE", Rosy: "#F4AC9C", Sleeve: "#3C4A78", Cuff: "#E8D8B4", Thumb: "#98CCE8"),
        new("old", Skin: "#F4E4DE", Rosy: "#A4CCE4", Sleeve: "#D6D2E6", Cuff: "#45426A"),
        new("baker", Skin: "#F6D8BE", Rosy: "#E89880", Sleeve: "#E6DCC8", Cuff: "#F8F2E4", Arm: 78),
        new("farmer", Skin: "#D8A888", Rosy: "#B87860", Sleeve: "#6A7648", Cuff: "#DCC898"),
        new("weaver", Skin: "#F8DCCC", Rosy: "#EC9C94", Sleeve: "#983C50", Cuff: "#F4E8D8") { Trim = "#E0B070" },
        new("coralie", Skin: "#FCE4D6", Rosy: "#F4AC9C", Sleeve: "#3A5C86", Cuff: "#F4F2EE") { Trim = "#E8C468", Lace = "#FBFAF6" },
        new("healer", Skin: "#FDE8DC", Rosy: "#F4B0A4", Sleeve: "#F0F2FA", Cuff: "#3F78B4") { Trim = "#E9D39A", Reach = 6 },
        new("karin", Skin: "#FCE4D6", Rosy: "#F4AC9C", Sleeve: "#5A4038", Cuff: "#8A5F48", Arm: 60) { Trim = "#E0B070", Reach = 9 },
        new("riese", Skin: "#FCE4D6", Rosy: "#F4AC9C", Sleeve: "#465C8C", Cuff: "#9CB0D4") { Trim = "#F0D49A", Lace = "#FAF8F4" },
        new("selene", Skin: "#FCE6D8", Rosy: "#F0B0A0", Sleeve: "#E4ECEC", Cuff: "#4E7C5C", Arm: 60) { Trim = "#E3CF92" },
        new("sylvie", Skin: "#F8E0D4", Rosy: "#EFB0A8", Sleeve: "#343A54", Cuff: "#8E9AB8", Arm: 60) { Trim = "#CFC6B4", Reach = 8 },
        new("adele", Skin: "#FCE2D2", Rosy: "#F0A898", Sleeve: "#6C2C3C", Cuff: "#B8BCCC", Arm: 60) { Trim = "#EFC878", Reach = 9 },
        new("fiona", Skin: "#FCE6DC", Rosy: "#F4AEA8", Sleeve: "#F0ECF8", Cuff: "#6A5470", Arm: 60) { Trim = "#EED9A0", Reach = 13, Hem = "#E07898" },
    ];

    public IReadOnlyList<string> Code => ["Hands", "Forms", "Models"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var mirrored = Matrix4x4.CreateScale(-1, 1, 1);
        var held = Matrix4x4.CreateTranslation(-hollow) * Matrix4x4.CreateRotationY(-0.42f);
        var taken = Matrix4x4.CreateTranslation(-pinched) * mirrored;
        var aboveGrain = Matrix4x4.CreateTranslation(0, AboveGrain, 0);
        return
        [
            Step("OpenHand", open, "player cold old baker farmer weaver coralie healer adele", held),
            Step("CuppedHand", cupped, "player cold coralie karin riese", held),
            Step("BearingHand", bearing, "player cold", held),
            Step("ClosedHand", closing, "player", held),
            Step("HoldingHand", holding, "player cold coralie riese selene", held),
            // It comes from the lower right, above the open hand, with its palm down.
            Step("StrokingHand", stroking, "player cold old baker farmer weaver coralie",
                Matrix4x4.CreateTranslation(-stroking.ThumbTip) * mirrored
                    * Matrix4x4.CreateRotationZ(2.8f) * Matrix4x4.CreateRotationY(0.3f) * Matrix4x4.CreateRotationX(0.4f)
                    * aboveGrain),
            // It comes from the right, with its palm down and its thumb lowest.
            Step("WipingHand", wiping, "player cold farmer coralie healer",
                Matrix4x4.CreateTranslation(-wiping.ThumbTip) * mirrored
                    * Matrix4x4.CreateRotationZ(MathF.PI + 0.6f) * Matrix4x4.CreateRotationY(0.86f) * aboveGrain),
            // The finger's tip is at 0, and the arm comes from above and behind it.
            Step("TouchingHand", touching, "player selene sylvie adele", Matrix4x4.CreateTranslation(-touching.IndexTip)
                * Matrix4x4.CreateRotationZ(MathF.PI) * Matrix4x4.CreateRotationX(-0.5f)),
            // It lays something into the player's hand, and comes from the right of the far side, with its palm down and the thumb
            // towards the camera.
            Step("GivingHand", pinching, "old coralie healer karin riese selene sylvie adele fiona", taken
                * Matrix4x4.CreateRotationZ(MathF.PI - 0.5f) * Matrix4x4.CreateRotationX(-0.12f) * Matrix4x4.CreateRotationY(1.66f), arm: 60),
            // It holds a knife at 0, and comes from the lower right.
            Step("RightGrip", pinching, "karin",
                taken * Matrix4x4.CreateRotationZ(MathF.PI + 0.5f) * Matrix4x4.CreateRotationY(0.86f)),
            // The right hand that shakes another one, at 0: its thumb is above, and its fingers close from the right.
            Step("ShakingHand", closing, "player", Matrix4x4.CreateTranslation(-hollow) * mirrored
                * Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateRotationY(0.42f)),
            // It comes from the lower left, and the hand that lies in it from the far side, at 0.
            Step("TakingHand", taking, "player cold", Matrix4x4.CreateTranslation(0.2f, -1, 7.5f)
                * Matrix4x4.CreateRotationY(-0.87f) * Matrix4x4.CreateRotationX(0.44f)),
            // The right hand that writes, with its palm to the left; its pen's nib is at 0. Prefabs lay other pens over this one.
            Step("WritingHand", writing, "player cold riese selene fiona coralie",
                Matrix4x4.CreateTranslation(ToNib * Vector3.Normalize(rest - grip) - grip) * mirrored
                    * Matrix4x4.CreateRotationZ(MathF.PI - 0.742f) * Matrix4x4.CreateRotationY(0.384f), hasPen: true),
        ];

        ContentStep Step(string gesture, NearHand hand, string whose, Matrix4x4 pose, float? arm = null, bool hasPen = false)
        {
            var files = whose.Words().ToDictionary(who => who, who => Path.Combine(build, Folder, who + gesture + ".glb"));
            return new([], [.. files.Values], () =>
            {
                // To find it takes longest, and all have the same.
                var bare = new BareHand(hand.Skin(), [.. hand.Nails()], [.. hand.Lines()]);
                Workers.ForEach(files, file =>
                {
                    var look = looks.Single(look => look.Name == file.Key);
                    GlbWriter.Write(Build(file.Key + gesture, bare, look with { Arm = arm ?? look.Arm }, pose, hasPen), file.Value);
                });
            });
        }
    }

    static Model Build(string name, BareHand hand, Look look, Matrix4x4 pose, bool hasPen)
    {
        using var atlas = new Atlas(256, 128);
        // Rosier from left to right, and towards the thumb's tip from top to bottom.
        var tone = atlas.Paint(64, 32, canvas =>
        {
            canvas.GradientAcross(64, 32, SKColor.Parse(look.Skin), SKColor.Parse(look.Rosy));
            if (look.Thumb is { } cold)
                canvas.Gradient(64, 32, SKColor.Parse(cold).WithAlpha(0), SKColor.Parse(cold));
        });
        var skin = new Mesh().Append(hand.Skin, tone);
        foreach (var nail in hand.Nails)
            skin.Append(nail, atlas.Fill(SKColor.Parse("#FFD4CC")));
        var crease = atlas.Fill(SKColor.Parse("#D88C7C"));
        foreach (var line in hand.Lines)
            skin.Append(line, crease);
        var cloth = Dress(look, colour => atlas.Fill(SKColor.Parse(colour)));
        if (hasPen)
        {
            var along = Vector3.Normalize(rest - grip);
            Draw(from: 1.6f - ToNib, to: 16.4f - ToNib, "#7C4A34", (0, 0.34f), (0.5f, 0.42f), (1, 0.26f));
            Draw(from: -ToNib, to: 1.7f - ToNib, "#E8C468", (0, 0.02f), (1, 0.32f));

            void Draw(float from, float to, string colour, params (float, float)[] radii) => cloth.Append(
                Mesh.Tube(new(grip + along * from, grip + along * to), new(radii), sides: 12), atlas.Fill(SKColor.Parse(colour)));
        }
        var model = new Model { Name = name, Texture = atlas.Snapshot() };
        model.Shapes.Add(new("Hand", new Surface("skin", skin), new Surface("cloth", cloth) { IsTwoSided = true }) { HasShadow = false });
        var metres = pose * Matrix4x4.CreateScale(0.01f);
        foreach (var mesh in model.Meshes)
            mesh.Transform(metres);
        Simplification.Apply(model, PictureOfHand, MostTriangles);
        return model;
    }

    /// <summary>What the forearm wears: the sleeve, the cuff that closes around the wrist, and perhaps its seams and its lace.</summary>
    static Mesh Dress(Look look, Func<string, Region> dye)
    {
        var end = Wrist + look.Reach;
        var opening = look.Hem is null ? 3.05f + 0.05f * look.Reach : WideOpening;
        var sleeve = new Sleeve(end - 0.7f, look.Arm, opening, MathF.Max(opening, 3.2f + look.Arm * 0.06f), Gathered: 0.06f);
        var cloth = new Mesh()
            .Append(sleeve.Cloth(), dye(look.Sleeve))
            .Append(sleeve.Folds(), dye(Darker(look.Sleeve)))
            .Append(new Sleeve(Wrist, end, 2.72f, 2.95f + 0.05f * look.Reach).Cloth(), dye(look.Cuff));
        if (look.Trim is { } trim)
            cloth.Append(new Sleeve(Wrist - 0.08f, Wrist + 0.3f, 2.82f, 2.84f).Cloth(), dye(trim))
                .Append(new Sleeve(end - 0.3f, end + 0.08f, 3.04f + 0.05f * look.Reach, 3.08f + 0.05f * look.Reach).Cloth(), dye(trim));
        if (look.Hem is { } hem)
        {
            // What the arm wears below a wide sleeve goes on within it.
            cloth.Append(new Sleeve(end, look.Arm, 2.95f + 0.05f * look.Reach, 4.4f).Cloth(), dye(look.Cuff))
                .Append(new Sleeve(sleeve.From - 0.2f, sleeve.From + 2, opening + 0.08f, opening + 0.16f).Cloth(), dye(hem))
                .Append(new Sleeve(sleeve.From + 2, sleeve.From + 2.4f, opening + 0.14f, opening + 0.18f).Cloth(), dye(look.Trim ?? hem));
        }
        if (look.Lace is { } lace)
            cloth.Append(Mesh.Sheet(132, 8, static (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau);
                var radius = 2.55f + 0.95f * v + 0.26f * v * MathF.Sin(Ruffles * u * MathF.Tau);
                return new(cos * radius, sin * radius * Sleeve.Flat, Wrist + 0.5f - 1.9f * v - 0.12f * v * MathF.Cos(2 * Ruffles * u * MathF.Tau));
            }).Change(static vertex => vertex with
            {
                Shade = 1 - 0.5f * vertex.Uv.Y * (0.5f - 0.5f * MathF.Sin(Ruffles * vertex.Uv.X * MathF.Tau)),
            }).Thicken(0.07f), dye(lace));
        return cloth;
    }

    static string Darker(string colour)
    {
        SKColor.Parse(colour).ToHsv(out var hue, out var saturation, out var value);
        return SKColor.FromHsv(hue, MathF.Min(saturation * 1.12f, 100), value * 0.74f).ToString();
    }

    /// <summary>A hand before it gets anybody's colours and sleeve.</summary>
    sealed record BareHand(Mesh Skin, Mesh[] Nails, Mesh[] Lines);

    /// <summary>The colours of somebody's hands and sleeves.</summary>
    /// <param name="Arm">How far the sleeve reaches, in centimetres: where many hands meet, each comes from outside the picture.</param>
    /// <param name="Thumb">What its tip turns to, if that is not the skin's own colour.</param>
    sealed record Look(string Name, string Skin, string Rosy, string Sleeve, string Cuff, float Arm = 30, string? Thumb = null)
    {
        /// <summary>How far the cuff reaches up the arm, in centimetres.</summary>
        public float Reach { get; init; } = 2.6f;

        /// <summary>The colour of the cuff's seams.</summary>
        public string? Trim { get; init; }

        /// <summary>The colour of the hem, if the sleeve is a wide one that hangs open around the cuff.</summary>
        public string? Hem { get; init; }

        /// <summary>The colour of the lace that falls from the cuff over the wrist.</summary>
        public string? Lace { get; init; }
    }
}
