using System.Numerics;
using Nerith.Makers.Figures;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Figures.Outfits;
using Nerith.Makers.Models;

namespace Nerith.Makers.Monsters;

/// <summary>Builds a monster from its description, as one surface.</summary>
static class Monster
{
    const int FramesPerSecond = 30;

    public static Model Build(string name, List<IMonsterLine> lines)
    {
        var rig = new Rig { Roots = Rig.OfFigures };
        foreach (var joint in lines.OfType<Joint>())
            foreach (var (side, letter) in joint.Place.X == 0 ? [(1, "")] : FigureRig.Sides)
                rig.Add(BoneOf(joint.Name, letter),
                    rig.Bones.Count == 0 ? null : OfSide(rig, joint.Parent, letter), joint.Place with { X = joint.Place.X * side });
        var mesh = new Mesh();
        foreach (var part in lines.OfType<BodyPart>())
        {
            // What is left without any light is what shines by itself.
            var form = part.Form.Change(vertex => part.Stuff == Stuff.Glow ? vertex with { Shade = 0, Outline = 0 } : vertex);
            var isInMiddle =
                MathF.Abs(form.Vertices.Min(vertex => vertex.Position.X) + form.Vertices.Max(vertex => vertex.Position.X)) < 0.04f;
            foreach (var (side, letter) in FigureRig.Sides.Take(isInMiddle ? 1 : 2))
            {
                int[] bones = [.. part.Joints.Select(joint => rig[OfSide(rig, joint, letter)])];
                mesh.Append(Tailor.Mirror(form, side).Bind(vertex => Carry(rig, bones, vertex.Position)), Hide.PlaceOf(part.Stuff));
            }
        }
        var model = new Model { Name = name, Rig = rig, Texture = Hide.All[0].Paint() };
        model.Shapes.Add(new("M_Body", new Surface("monster", mesh)));
        model.AddBattleLocators(top: mesh.Vertices.Max(vertex => vertex.Position.Y), middle: rig.Bones[rig["SK_Chest"]].Place.Y);
        foreach (var (index, line) in lines.Index())
            if (line is Act act)
                model.Clips.Add(Bake(rig, act, [.. lines.Skip(index + 1).TakeWhile(next => next is not Act)]));
        return model;
    }

    /// <summary>The joint "head" is the bone SK_Head, the left "arm" SK_L_Arm. A name with a capital stands as it is.</summary>
    static string BoneOf(string joint, string side = "") => char.IsUpper(joint[0]) ? joint
        : $"SK_{(side == "" ? "" : side + "_")}{char.ToUpperInvariant(joint[0])}{joint[1..]}";

    static string OfSide(Rig rig, string joint, string side) => rig.Has(BoneOf(joint, side)) ? BoneOf(joint, side) : BoneOf(joint);

    /// <summary>Each joint of a row takes over from the one before it where a place has passed it.</summary>
    static Influences Carry(Rig rig, int[] bones, Vector3 place)
    {
        var result = Influences.Of(bones[0]);
        for (var index = 1; index < bones.Length; index++)
        {
            var (from, to) = (rig.Bones[bones[index - 1]].Place, rig.Bones[bones[index]].Place);
            var along = Vector3.Dot(place - from, to - from) / Vector3.DistanceSquared(from, to);
            result = Influences.Blend(result, Influences.Of(bones[index]), Easing.Step(0.65f, 1.25f, along));
        }
        return result;
    }

    static Clip Bake(Rig rig, Act act, List<IMonsterLine> lines)
    {
        var frames = (int)MathF.Round(act.Seconds * FramesPerSecond);
        float[] times = [.. Enumerable.Range(0, frames + 1).Select(frame => frame * act.Seconds / frames)];
        var turns = new Quaternion[]?[rig.Bones.Count];
        foreach (var turn in lines.OfType<Turn>())
            foreach (var (side, letter) in rig.Has(BoneOf(turn.Joint)) ? [(1, "")] : FigureRig.Sides)
                turns[rig[BoneOf(turn.Joint, letter)]] =
                    [.. times.Select(time => Poser.Turn(turn.Pitch[time], (turn.Yaw?[time] ?? 0) * side, (turn.Roll?[time] ?? 0) * side))];
        var shift = lines.OfType<Shift>().FirstOrDefault();
        return new(act.Name, act.Loops, times, turns,
            [.. times.Select(time => new Vector3(0, shift?.Up[time] ?? 0, shift?.Forwards[time] ?? 0))]);
    }
}
