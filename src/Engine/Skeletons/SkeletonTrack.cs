namespace Nerith.Engine;

/// <summary>
/// One track of a skeleton's movement: the animation that plays on it, and those that are still fading out below.
/// </summary>
sealed class SkeletonTrack(SkeletonData skeleton)
{
    /// <param name="Animation">Null lets the tracks below show.</param>
    record struct Entry(SkeletonAnimation? Animation, bool Loops, float Mix, float Age = 0)
    {
        public readonly float Weight => Age >= Mix ? 1 : Age / Mix;

        public readonly float Time =>
            Loops && Animation!.Duration > 0 ? Age % Animation.Duration : MathF.Min(Age, Animation!.Duration);

        public readonly bool Moves => Age < Mix || Animation is not null && (Loops || Age < Animation.Duration);
    }

    /// <summary>The animations, the oldest first.</summary>
    readonly List<Entry> entries = [];
    readonly SkeletonPose below = new(skeleton), own = new(skeleton);

    public SkeletonAnimation? Current => entries is [.., var newest] ? newest.Animation : null;

    /// <summary>Whether nothing plays, and nothing fades away any more.</summary>
    public bool IsEmpty => entries.Count == 0 || entries.Count == 1 && entries[0].Animation is null;

    public void Begin(SkeletonAnimation? animation, bool loops, float mix) => entries.Add(new(animation, loops, mix));

    /// <summary>Advances the track; false when that changes nothing.</summary>
    public bool Advance(float seconds)
    {
        var moves = entries is [.., { Moves: true }];
        for (var i = 0; i < entries.Count; i++)
            entries[i] = entries[i] with { Age = entries[i].Age + seconds };
        entries.RemoveRange(0, Math.Max(entries.FindLastIndex(static entry => entry.Weight == 1), 0));
        return moves;
    }

    public void Apply(SkeletonPose pose)
    {
        pose.CopyTo(below);
        foreach (var entry in entries)
        {
            below.CopyTo(own);
            entry.Animation?.Apply(own, entry.Time);
            pose.Approach(own, entry.Weight);
        }
    }
}
