namespace Nerith.Makers.Figures.Motions;

/// <summary>The keys of one channel. Values between them are interpolated smoothly and without overshoot.</summary>
sealed class Track
{
    /// <summary>Seconds that a step takes at most. Until then the foot stays where it stands.</summary>
    const float StepSeconds = 0.2f;

    readonly List<Key> keys = [];

    public IReadOnlyList<Key> Keys => keys;

    /// <summary>The length of the loop; null if the movement does not loop.</summary>
    public float? Period { get; init; }

    /// <summary>Takes the place of a key at the same time.</summary>
    public void Set(Key key)
    {
        keys.RemoveAll(other => other.IsAt(key.Time));
        var index = keys.FindIndex(other => other.Time > key.Time);
        keys.Insert(index < 0 ? keys.Count : index, key);
    }

    public float[] At(float time)
    {
        var (index, t) = Find(time);
        var before = KeyAt(index - 1);
        var from = KeyAt(index);
        var to = KeyAt(index + 1);
        var after = KeyAt(index + 2);
        return [.. Enumerable.Range(0, Math.Max(from.Values.Length, to.Values.Length)).Select(Ease)];

        float Ease(int number)
        {
            var middle = Slope(from, to);
            var start = Easing.Slope(Slope(before, from), middle);
            var end = Easing.Slope(middle, Slope(to, after));
            return Easing.Between(from[number], start, to[number], end, to.Time - from.Time, t);

            float Slope(Key left, Key right) => (right[number] - left[number]) / (right.Time - left.Time);
        }
    }

    /// <summary>
    /// Reads the keys as a foot's: it stands still, and gets to another place by a step that ends at the key.
    /// </summary>
    public Footing StepAt(float time)
    {
        var (index, t) = Find(time);
        var from = KeyAt(index);
        var to = KeyAt(index + 1);
        var start = Footing.Of(from);
        var end = Footing.Of(to);
        if (!from.IsInAir && (to.IsInAir || start.Ground != end.Ground))
            t = MathF.Max(0, 1 - (1 - t) * MathF.Max(1, (to.Time - from.Time) / StepSeconds));
        return Footing.Between(start, end, t);
    }

    /// <summary>The last key before a time, and the share of the way from there to the next.</summary>
    (int Index, float Share) Find(float time)
    {
        time = Period is { } period ? (time % period + period) % period : Math.Clamp(time, keys[0].Time, keys[^1].Time);
        var index = keys.FindLastIndex(key => key.Time <= time);
        return (index, (time - KeyAt(index).Time) / (KeyAt(index + 1).Time - KeyAt(index).Time));
    }

    // Keys before the first and after the last: around the loop, or standing still.
    Key KeyAt(int index)
    {
        var round = (int)MathF.Floor((float)index / keys.Count);
        var known = Period is null ? Math.Clamp(index, 0, keys.Count - 1) : index - round * keys.Count;
        return keys[known] with { Time = keys[known].Time + (round * Period ?? index - known) };
    }
}

readonly record struct Key(float Time, float[] Values)
{
    /// <summary>For feet: whether the foot is in the air and moves with the body.</summary>
    public bool IsInAir { get; init; }

    /// <summary>Numbers that a pose leaves out are 0.</summary>
    public float this[int index] => Values.ElementAtOrDefault(index);

    public bool IsAt(float time) => MathF.Abs(Time - time) < 0.001f;
}
