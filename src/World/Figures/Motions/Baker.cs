using System.Numerics;
using Nerith.World.Models;

namespace Nerith.World.Figures.Motions;

/// <summary>Plays movements on a rig and writes down where every bone turns, frame by frame.</summary>
static class Baker
{
    const int FramesPerSecond = 30;

    /// <summary>Seconds by which parts follow the hips: what hangs further out comes later.</summary>
    static float LagOf(Channel channel) => channel switch
    {
        Channel.Chest => 0.02f,
        Channel.Neck or Channel.ArmL or Channel.ArmR => 0.035f,
        Channel.Head => 0.05f,
        Channel.HandL or Channel.HandR => 0.07f,
        _ => 0,
    };

    public static IEnumerable<Clip> Bake(FigureRig rig, IEnumerable<(Motion Motion, Motion? Bearing)> motions)
    {
        var poser = new Poser(rig);
        foreach (var (motion, bearing) in motions)
        {
            var frames = Math.Max(1, (int)MathF.Round(motion.Length * FramesPerSecond));
            var times = Enumerable.Range(0, frames + 1).Select(frame => frame * motion.Length / frames).ToArray();
            var poses = times.Select(time => poser.At(channel => Add(motion.At(channel, time - LagOf(channel)), bearing?.At(channel, 0) ?? []))).ToArray();
            var turns = new Quaternion[]?[rig.Rig.Bones.Count];
            for (var bone = 0; bone < turns.Length; bone++)
                if (poses.Any(pose => MathF.Abs(pose.Turns[bone].W) < 0.99999f))
                    turns[bone] = Steady([.. poses.Select(pose => pose.Turns[bone])]);
            yield return new(motion.Name, motion.IsLoop, times, turns, [.. poses.Select(pose => pose.Move)]);
        }
    }

    static float[] Add(float[] pose, float[] bearing)
    {
        var sum = new float[Math.Max(pose.Length, bearing.Length)];
        pose.CopyTo(sum, 0);
        for (var index = 0; index < bearing.Length; index++)
            sum[index] += bearing[index];
        return sum;
    }

    // A turn and its negative are the same; between two keys the short way is meant.
    static Quaternion[] Steady(Quaternion[] turns)
    {
        for (var index = 1; index < turns.Length; index++)
            if (Quaternion.Dot(turns[index - 1], turns[index]) < 0)
                turns[index] = -turns[index];
        return turns;
    }
}
