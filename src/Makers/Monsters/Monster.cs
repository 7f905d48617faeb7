using System.Numerics;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>Builds a monster from its description, as one surface.</summary>
static class Monster
{
    public static Model Build(string path)
    {
        var anatomy = new Anatomy(path);
        var rig = anatomy.Rig;
        var mesh = new Mesh();
        foreach (var part in anatomy.Lines.OfType<BodyPart>())
        {
            // A shade of 0 marks a vertex that glows by itself.
            var form = part.Form.Change(vertex => part.Material == Material.Glow
                ? vertex with { Shade = 0, Outline = 0 } : vertex);
            if (MonsterColors.IsClouded(part.Material))
                form.Cut(part.Material);
            var aside = form.Vertices.Min(vertex => vertex.Position.X) + form.Vertices.Max(vertex => vertex.Position.X);
            List<(Mesh Form, string Side)> copies =
                part.Single || MathF.Abs(aside) < 0.04f ? [(form, aside < 0 ? "R" : "L")] : [.. OnBothSides(form)];
            foreach (var copy in copies)
            {
                foreach (var echo in anatomy.Lines.OfType<Echo>().Where(echo => part.Joints.All(echo.Of.Contains)))
                    foreach (var repeated in OnBothSides(Repeat(copy.Form, echo)))
                        Add(repeated, part, part.Joints.Select(joint => echo.On[Array.IndexOf(echo.Of, joint)]));
                Add(copy, part, part.Joints);
            }
        }
        var model = new Model
        {
            Name = Path.GetFileNameWithoutExtension(path),
            Rig = rig,
            Texture = MonsterColors.All[0].Paint()
        };
        model.Shapes.Add(new("M_Body", new Surface("monster", mesh)));
        model.AddBattleLocators(top: mesh.Vertices.Max(vertex => vertex.Position.Y), middle: rig.Bones[rig["SK_Chest"]].Position.Y);
        var poser = new MonsterPoser(anatomy, mesh);
        model.Clips.AddRange(anatomy.ReadMotions().Select(motion => Baker.Bake(motion, poser.Solve)));
        return model;

        void Add((Mesh Form, string Side) copy, BodyPart part, IEnumerable<string> joints)
        {
            int[] bones = [.. joints.Select(joint => anatomy.BoneOf(joint, copy.Side))];
            mesh.Append(copy.Form.Bind(vertex => Carry(rig, bones, vertex.Position)),
                part.HasColors ? null : MonsterColors.RegionOf(part.Material));
        }

        Mesh Repeat(Mesh form, Echo echo) => form.Copy().Transform(Matrix4x4.CreateTranslation(-PositionOf(echo.Of[0]))
            * Matrix4x4.CreateScale(echo.Scale) * Matrix4x4.CreateTranslation(PositionOf(echo.On[0])));

        Vector3 PositionOf(string joint) => rig.Bones[anatomy.BoneOf(joint, "L")].Position;
    }

    static IEnumerable<(Mesh Form, string Side)> OnBothSides(Mesh form)
    {
        foreach (var (side, letter) in FigureRig.Sides)
            yield return (Tailor.Mirror(form.Copy(), side), letter);
    }

    /// <summary>Each joint of a row takes over from the one before it where a place has passed it.</summary>
    static Influences Carry(Rig rig, int[] bones, Vector3 position)
    {
        var result = Influences.Of(bones[0]);
        for (var index = 1; index < bones.Length; index++)
        {
            var from = rig.Bones[bones[index - 1]].Position;
            var to = rig.Bones[bones[index]].Position;
            var along = Vector3.Dot(position - from, to - from) / Vector3.DistanceSquared(from, to);
            result = Influences.Blend(result, Influences.Of(bones[index]), Easing.Step(0.65f, 1.25f, along));
        }
        return result;
    }
}
