using System.Globalization;
using System.Numerics;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>Builds the model of a character from its description.</summary>
sealed class Figure
{
    /// <summary>How far the edge of a short skirt hangs below the last joint.</summary>
    const float FallFromKnees = 0.065f;

    /// <summary>The height below which a skirt ends that reaches the knees of a seated figure.</summary>
    const float LowestThigh = 0.42f;

    /// <summary>The width of the chest between the arms.</summary>
    const float ChestWidth = 0.15f;

    /// <summary>How far below a chin long hair narrows to the width of the neck.</summary>
    const float HairAroundNeck = 0.2f;

    readonly Atlas atlas = new(1536, 1024);
    readonly Body body = new();
    readonly SKColor skinColour, hairLight, hairDark;
    readonly Face face;
    readonly FigureRig rig;
    readonly Mesh hair;
    readonly FacePaint paint;

    Figure(Heroine heroine, FigureLibrary library)
    {
        skinColour = SKColor.Parse(heroine.Skin);
        hairLight = SKColor.Parse(heroine.HairColours[0]);
        hairDark = SKColor.Parse(heroine.HairColours[1]);
        var traits = heroine.FaceNow;
        face = new(traits);
        rig = new(body, face) { Stoop = 7 * heroine.Aged };
        var cut = library.Cut(heroine.Hair);
        var strands = Hair.Build(cut, rig);
        paint = new(atlas, traits, skinColour, SKColor.Parse(heroine.Eyes), hairDark, strands, Hair.ShadowOf(cut),
            cut.OfType<Stubble>(), hairLight.Towards(hairDark, 0.6f));
        var shine = cut.OfType<Shine>().LastOrDefault(new Shine());
        hair = new Mesh().Append(ToFigure(strands), HairPaint.Paint(atlas, hairLight, hairDark, shine));
    }

    public static Model Build(Character character, FigureLibrary library)
    {
        var heroine = character.Heroine;
        var figure = new Figure(heroine, library);
        using var atlas = figure.atlas;
        var skin = figure.Skin(heroine.Old);
        var tailor = figure.Dress(library.Outfit(character.Costume.Wears), character.ColourOf);
        var model = new Model { Name = character.Name, Rig = figure.rig.Rig, Texture = atlas.Tighten(out var moved) };
        var (head, small) = figure.Head(Expression.Calm);
        var physique = Physique.Of(heroine);
        model.Shapes.Add(new("M_Face", figure.FaceSurface(head, moved) with { Name = $"M_PC{heroine.Id:D2}_Face", Lighter = small })
        {
            Morphs = figure.Morphs(head, physique, heroine.Face),
            HasShadow = false,
        });
        model.Shapes.Add(new("M_Body",
            new Surface("skin", skin) { Tolerance = 0.007f },
            figure.HairSurface() with { Tolerance = 0.005f },
            new Surface("cloth", tailor.Cloth) { Tolerance = 0.004f },
            new Surface("metal", tailor.Metal) { Tolerance = 0.004f }));
        foreach (var mesh in model.Meshes)
            mesh.Change(vertex => vertex with
            {
                Position = mesh == head ? physique.FormFace(vertex.Position)
                    : mesh == figure.hair ? physique.Form(vertex.Position, HairAroundNeck)
                    : physique.Form(physique.Fill(vertex.Position)),
                Uv = moved(vertex.Uv)
            });
        model.Rig.Move(position => physique.Form(position));
        foreach (ref var end in figure.rig.SkirtEnds.AsSpan())
            end = physique.Form(end);
        figure.rig.Front = [.. tailor.Cloth.Vertices.Concat(tailor.Metal.Vertices).Select(static vertex => vertex.Position)
            .Where(figure.IsOnChest)];
        model.Clips.AddRange(Baker.Bake(figure.rig, library.Motions.For(heroine.Weapon, heroine.Bearing)));
        // All lengths so far are fractions of the body height.
        model.Scale(heroine.Height / physique.Height);
        model.AddBattleLocators(top: heroine.Height, middle: heroine.Height * 0.62f);
        return model;
    }

    bool IsOnChest(Vector3 position) => position.Z > 0 && MathF.Abs(position.X) < ChestWidth / 2
        && position.Y > rig.Rig.Bones[rig.Rig["SK_Spine01"]].Position.Y && position.Y < rig.Rig.Bones[rig.Rig["SK_Neck"]].Position.Y;

    /// <returns>The head, and the triangles over its vertices that make a face which is seen small.</returns>
    (Mesh Mesh, int[] Small) Head(Expression expression)
    {
        var head = Influences.Of(rig.Rig["SK_Head"]);
        var mesh = ToFigure(face.Build(expression, paint)).Bind(_ => head);
        var shared = mesh.Indices.Count;
        Draw(isSmall: true);
        int[] small = [.. mesh.Indices];
        mesh.Indices.RemoveRange(shared, mesh.Indices.Count - shared);
        Draw(isSmall: false);
        return (mesh, small);

        void Draw(bool isSmall)
        {
            foreach (var (side, name) in FigureRig.Sides)
            {
                var eye = Influences.Of(rig.Rig[$"F_{name}_EYE"]);
                mesh.Append(ToFigure(face.Iris(side, expression, isSmall)).Bind(_ => eye), paint.Iris);
            }
            mesh.Append(ToFigure(face.Lines(expression, paint, isSmall)).Bind(_ => head));
        }
    }

    List<Morph> Morphs(Mesh calm, Physique physique, FaceTraits traits) => [.. Expression.All.Select(named =>
        new Morph(named.Name, [.. Head(named.Face.On(traits)).Mesh.Vertices.Zip(calm.Vertices,
            (moved, rest) => physique.FormFace(moved.Position) - physique.FormFace(rest.Position))]))];

    /// <summary>The shader is told where the irises are painted, so that a story can dye them.</summary>
    Surface FaceSurface(Mesh head, Func<Vector2, Vector2> moved)
    {
        var first = moved(paint.Iris.At(Vector2.Zero));
        var last = moved(paint.Iris.At(Vector2.One));
        return new("face", head)
        {
            Values = new Dictionary<string, string>
            {
                ["irisLeft"] = Text(first.X),
                ["irisTop"] = Text(first.Y),
                ["irisRight"] = Text(last.X),
                ["irisBottom"] = Text(last.Y),
            },
        };
    }

    static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>How much white is in a colour.</summary>
    static float Palest(SKColor colour) => Math.Min(colour.Red, Math.Min(colour.Green, colour.Blue)) / 255f;

    /// <summary>
    /// The hair's surface. Its shade and outline use the hair's own dark colour, since grey would look dirty.
    /// </summary>
    Surface HairSurface()
    {
        static byte Share(byte dark, byte light) => (byte)Math.Min(255, 255 * dark / Math.Max((int)light, 1));
        var stain =
            new SKColor(Share(hairDark.Red, hairLight.Red), Share(hairDark.Green, hairLight.Green),
                Share(hairDark.Blue, hairLight.Blue));
        return new("hair", hair)
        {
            Values = new Dictionary<string, string>
            {
                ["gleam"] = Text(float.Lerp(Palest(hairLight), Palest(HairPaint.Gloss(hairLight)), 0.5f)),
                ["shade"] = stain.Towards(new(0xF0, 0xE0, 0xFF), 0.34f).Hex(),
                ["outlineColor"] = stain.Darker(0.72f).Hex(),
            },
        };
    }

    /// <summary>The visible skin: neck and hands.</summary>
    Mesh Skin(float old)
    {
        var tone = atlas.Fill(skinColour);
        // The chin throws its shade on the neck, deepest in front.
        var neck = Mesh.Sheet(14, 8, (u, v) => body.Torso(u * MathF.Tau, float.Lerp(0.872f, 0.795f, v), -0.001f));
        // Below an old chin the skin hangs down to the throat.
        neck.Change(vertex => vertex with { Position = vertex.Position + Vector3.UnitZ * old * 0.016f * Throat(vertex.Position) });
        neck.Change(vertex => vertex with
        {
            Influences = rig.Trunk(vertex.Position),
            Shade = Easing.Step(0.845f, 0.805f, vertex.Position.Y + vertex.Position.Z * 0.4f),
        });
        var skin = new Mesh().Append(neck, tone);
        var (hand, owners) = Hand.Build(old);
        foreach (var (side, _) in FigureRig.Sides)
        {
            var index = 0;
            skin.Append(Tailor.Mirror(hand.Copy().Transform(rig.HandMatrix), side)
                .Bind(_ => owners[index++] is var (finger, along) ? rig.Finger(finger, along, side) : default), tone);
        }
        return skin;
    }

    static float Throat(Vector3 position) =>
        Easing.Step(0.006f, 0.016f, position.Z) * Easing.Step(0.812f, 0.826f, position.Y) * Easing.Step(0.865f, 0.842f, position.Y);

    Tailor Dress(List<Piece> pieces, Func<Dye, SKColor> dyes)
    {
        var outer = pieces.OfType<Skirt>().MinBy(skirt => skirt.BackBottom);
        if (outer is not null)
        {
            rig.HasLap = pieces.OfType<Skirt>().Any(static skirt => skirt.Closed && skirt.Bottom < LowestThigh);
            var lapHem = pieces.OfType<Skirt>().Where(static skirt => skirt.Closed).Select(static skirt => skirt.Bottom).DefaultIfEmpty(0).Min();
            var whole = outer;
            // The last joint of a short skirt's chains is above its edge, which can then fall over the knees.
            outer = outer with { Bottom = MathF.Max(outer.Bottom, FigureRig.SkirtBottom(outer.Top, lapHem + FallFromKnees)) };
            rig.AddSkirt((angle, y) => whole.Hang(body, angle, y), outer.Top, outer.Bottom, angle => whole.Edge(body, angle));
        }
        if (pieces.OfType<Cape>().Any())
            rig.AddCape();
        var tailor = new Tailor(body, rig, atlas, dyes) { Outer = outer };
        foreach (var piece in pieces)
            piece.Wear(tailor);
        return tailor;
    }

    static Mesh ToFigure(Mesh mesh) => mesh.Change(vertex => vertex with { Position = FigureRig.HeadPosition(vertex.Position) });
}
