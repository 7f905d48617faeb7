using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Motions;

/// <summary>Plays movements on a rig and writes down where every bone turns, frame by frame.</summary>
static class Baker
{
    /// <summary>Clips longer than this many seconds are slow ones, and do with half the frames.</summary>
    const float Slow = 2.3f;

    /// <summary>Seconds by which parts follow the hips: what hangs further out comes later.</summary>
    static float LagOf(Channel channel) => channel switch
    {
        Channel.Chest => 0.02f,
        Channel.Neck or Channel.ArmL or Channel.ArmR => 0.035f,
        Channel.Head => 0.05f,
        Channel.HandL or Channel.HandR => 0.07f,
        _ => 0,
    };

    public static IEnumerable<Clip> Bake(FigureRig rig, IEnumerable<Motion> motions)
    {
        var poser = new Poser(rig);
        foreach (var motion in motions)
        {
            var frames = Math.Max(1, (int)MathF.Round(motion.Length * (motion.Length > Slow ? 15 : 30)));
            var times = Enumerable.Range(0, frames + 1).Select(frame => frame * motion.Length / frames).ToArray();
            var poses = times.Select(time => poser.At(channel => motion.At(channel, time - LagOf(channel)))).ToArray();
            var turns = new Quaternion[]?[rig.Rig.Bones.Count];
            for (var bone = 0; bone < turns.Length; bone++)
                if (poses.Any(pose => MathF.Abs(pose.Turns[bone].W) < 0.99999f))
                    turns[bone] = Steady([.. poses.Select(pose => pose.Turns[bone])]);
            yield return new(motion.Name, motion.IsLoop, times, turns, [.. poses.Select(pose => pose.Move)]);
        }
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
