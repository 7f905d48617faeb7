using System.Globalization;

namespace Nerith.Engine;

/// <summary>A movement of some bones and slots. Values without keys stay as the tracks below leave them.</summary>
[AuthoredRecord]
public sealed class SkeletonAnimation
{
    [Authored] public string Name { get; set; } = "";

    /// <summary>The duration in seconds, like the times of all keys.</summary>
    [Authored] public float Duration { get; set; }

    [Authored] public List<SkeletonKeys> Keys { get; set; } = [];

    internal void Link(SkeletonData skeleton) => Keys.ForEach(keys => keys.Link(skeleton));

    internal void Apply(SkeletonPose pose, float time)
    {
        foreach (var keys in Keys)
            keys.Apply(pose, time);
    }
}

/// <summary>The keys of one bone or slot.</summary>
[AuthoredRecord]
public abstract class SkeletonKeys
{
    internal abstract void Link(SkeletonData skeleton);

    internal abstract void Apply(SkeletonPose pose, float time);
}

/// <summary>
/// Moves a bone from its rest pose: by units, by degrees counter-clockwise, and by a factor of its size.
/// </summary>
public sealed class BoneKeys : SkeletonKeys
{
    int index;

    [Authored] public string Bone { get; set; } = "";

    [Authored] public Curve? X { get; set; }

    [Authored] public Curve? Y { get; set; }

    [Authored] public Curve? Turn { get; set; }

    [Authored] public Curve? Scale { get; set; }

    internal override void Link(SkeletonData skeleton) => index = skeleton.BoneOf(Bone);

    internal override void Apply(SkeletonPose pose, float time)
    {
        ref var bone = ref pose.Bones[index];
        var shift = new Vector2(X?.At(time) ?? bone.Shift.X, Y?.At(time) ?? bone.Shift.Y);
        bone = new(shift, Turn?.At(time) ?? bone.Turn, Scale?.At(time) ?? bone.Scale);
    }
}

/// <summary>Fades a slot, or changes its picture.</summary>
public sealed class SlotKeys : SkeletonKeys
{
    int index;
    (float Time, int Picture)[] changes = [];

    [Authored] public string Slot { get; set; } = "";

    [Authored] public Curve? Opacity { get; set; }

    /// <summary>The pictures of the slot, each with the time from which it is shown: "0 closed, 0.1 none".</summary>
    [Authored] public List<string> Shows { get; set; } = [];

    internal override void Link(SkeletonData skeleton)
    {
        index = skeleton.SlotOf(Slot);
        changes = [.. Shows.Select(key => key.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var time, var picture]
            ? (float.Parse(time, CultureInfo.InvariantCulture), skeleton.Slots[index].PictureOf(picture))
            : throw new FormatException($"\"{key}\" is not a time and a picture"))];
    }

    internal override void Apply(SkeletonPose pose, float time)
    {
        ref var slot = ref pose.Slots[index];
        slot.Opacity = Opacity?.At(time) ?? slot.Opacity;
        foreach (var change in changes)
            if (change.Time <= time)
                slot.Picture = change.Picture;
    }
}
