using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Motions;

/// <summary>Samples movements on a rig: a clip with the rotation of every bone in each frame.</summary>
static class Baker
{
    /// <summary>Clips longer than this many seconds get half the frame rate, unless they are for fighting or have a blow in them.</summary>
    const float Slow = 2.3f;

    /// <summary>
    /// Bakes all clips of a figure. A bone that any clip turns gets keys in every clip: a timeline plays its clip over
    /// the animator's, which would otherwise show through in every bone that the clip leaves alone.
    /// </summary>
    public static IEnumerable<Clip> Bake(FigureRig rig, IEnumerable<Motion> motions)
    {
        var clips = motions.Select(motion => Bake(motion, pose => Poser.Solve(rig, pose))).ToList();
        var turned = clips.SelectMany(clip => clip.Turns.Index()).Where(bone => bone.Item is not null)
            .Select(bone => bone.Index).ToHashSet();
        foreach (var clip in clips)
            foreach (var bone in turned)
                clip.Turns[bone] ??= [.. clip.Times.Select(static _ => Quaternion.Identity)];
        return clips;
    }

    public static Clip Bake(Motion motion, Func<Pose, Skeleton> solve)
    {
        var isSlow = motion.Length > Slow && motion.Impacts.Count == 0 && (motion.IsLoop || !motion.Tracks.ContainsKey(Channel.Body));
        var frames = Math.Max(1, (int)MathF.Round(motion.Length * (isSlow ? 15 : 30)));
        float[] times = [.. Enumerable.Range(0, frames + 1).Select(frame => frame * motion.Length / frames)];
        Skeleton[] poses = [.. times.Select(time => solve(new(motion, time)))];
        var turns = new Quaternion[]?[poses[0].Turns.Length];
        var clip = new Clip(motion.Name, motion.IsLoop, times, turns, [.. poses.Select(pose => pose.Shifts[0])]);
        for (var bone = 0; bone < turns.Length; bone++)
        {
            if (poses.Any(pose => MathF.Abs(pose.Turns[bone].W) < 0.99999f))
                turns[bone] = Steady([.. poses.Select(pose => pose.Turns[bone])]);
            if (bone > 0 && poses.Any(pose => pose.Shifts[bone] != default))
                clip.Shifts[bone] = [.. poses.Select(pose => pose.Shifts[bone])];
        }
        foreach (var face in motion.Faces.Values.Where(face => face != Motion.CalmFace))
            clip.Morphs[face] = Expression.All.Any(known => known.Name == face)
                ? [.. times.Select(time => motion.FaceAt(face, time))]
                : throw new InvalidDataException($"\"{motion.Name}\" shows the face \"{face}\", which nobody has.");
        return clip;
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
