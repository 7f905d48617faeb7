using System.Numerics;
using Nerith.Formats;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.Models;
using Nerith.Makers.Monsters;

namespace Nerith.Makers.Tests;

public sealed class MonsterTests
{
    static readonly string folder = Path.Combine(ContentFolder.Path, "Monsters");

    public static TheoryData<string> Monsters =>
        [.. Directory.GetFiles(folder, "*.txt").Select(file => Path.GetFileName(file)).Order()];

    [Theory]
    [MemberData(nameof(Monsters))]
    public void It_has_every_clip_of_a_battle_and_its_blows_leave_time_to_go_there_and_back(string file)
    {
        var motions = new Anatomy(Path.Combine(folder, file)).ReadMotions().ToList();

        Assert.Empty("entrance idle attack1 attack2 hit break death".Split(' ').Except(motions.Select(motion => motion.Name)));
        Assert.Equal(["break", "idle"], motions.Where(motion => motion.IsLoop).Select(motion => motion.Name).Except(["walk", "run"]).Order());
        Assert.All(motions.Where(motion => motion.Name.StartsWith("attack")), attack =>
        {
            Assert.NotEmpty(attack.Impacts);
            Assert.All(attack.Impacts, impact => Assert.InRange(impact, 0.4f, attack.Length - 0.5f));
        });
    }

    [Theory]
    [MemberData(nameof(Monsters))]
    public void Nothing_of_it_sinks_into_the_floor(string file)
    {
        var model = Monster.Build(Path.Combine(folder, file));
        var skin = model.Meshes.Single().Vertices.DistinctBy(vertex => vertex.Position).ToList();
        var allowed = 0.03f + 0.015f * skin.Max(vertex => vertex.Position.Y);

        Assert.Empty(
            from clip in model.Clips
            let deepest = clip.Times.Select((time, frame) => (Y: Lowest(skin, PoseOf(model.Rig!, clip, frame)), time)).Min()
            where !(deepest.Y > -allowed)
            select $"{clip.Name} {deepest}");
    }

    [Theory]
    [MemberData(nameof(Monsters))]
    public void No_bone_jumps_in_a_loop(string file)
    {
        var model = Monster.Build(Path.Combine(folder, file));
        var least = MathF.Cos(float.DegreesToRadians(25) / 2);

        Assert.Empty(
            from clip in model.Clips.Where(clip => clip.IsLoop)
            from bone in clip.Turns.Index()
            where bone.Item is { } turns
                && turns.Zip(turns[1..].Append(turns[0]), Quaternion.Dot).Any(dot => MathF.Abs(dot) < least)
            select $"{clip.Name} {model.Rig!.Bones[bone.Index].Name}");
    }

    [Fact]
    public void Feet_stay_where_they_stand_while_the_body_sways()
    {
        var model = Monster.Build(Path.Combine(folder, "em001.txt"));
        var idle = model.Clips.Single(clip => clip.Name == "idle");

        foreach (var pose in idle.Times.Select((_, frame) => PoseOf(model.Rig!, idle, frame)))
            Assert.All(["SK_L_Hand", "SK_R_Hand", "SK_L_Foot", "SK_R_Foot"], foot =>
                Assert.InRange(Vector3.Distance(pose.PositionOf(foot), PoseOf(model.Rig!, idle, 0).PositionOf(foot)), 0, 0.005f));
    }

    static Skeleton PoseOf(Rig rig, Clip clip, int frame)
    {
        var pose = new Skeleton(rig);
        for (var bone = 0; bone < rig.Bones.Count; bone++)
        {
            pose.Turns[bone] = clip.Turns[bone]?[frame] ?? Quaternion.Identity;
            pose.Shifts[bone] = (bone == 0 ? clip.Moves : clip.Shifts.GetValueOrDefault(bone))?[frame] ?? default;
        }
        return pose;
    }

    static float Lowest(List<Vertex> skin, Skeleton pose)
    {
        var bones = pose.Rig.Bones.Select((bone, index) => (Joint: bone.Position, Place: pose.PositionOf(index),
            Turn: pose.World(index))).ToList();
        return skin.Min(vertex => vertex.Influences.Pairs.Sum(pair =>
            pair.Weight * (bones[pair.Bone].Place + (vertex.Position - bones[pair.Bone].Joint).Turned(bones[pair.Bone].Turn)).Y));
    }
}
