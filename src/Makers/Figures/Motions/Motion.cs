namespace Nerith.Makers.Figures.Motions;

/// <summary>A movement as a few poses in time. Each channel runs smoothly through its own keys and rests where it turns.</summary>
sealed record Motion
{
    readonly Dictionary<Channel, List<Key>> keys = [];

    public required string Name { get; init; }
    public required float Length { get; init; }
    public bool IsLoop { get; init; }

    /// <summary>The movement whose first pose it starts from, and goes back to unless it stays where it ends.</summary>
    public string? From { get; init; }
    public bool Stays { get; init; }

    public List<float> Impacts { get; init; } = [];
    public List<(float From, float To)> Trails { get; init; } = [];

    /// <summary>
    /// Reads movements: a line "name seconds [loop] [from other] [stays]", then one line for each pose, a time and channels with
    /// their numbers:
    /// <c>  0.4  chest 6 0 0  armL 20 10 0 30</c>. A line without a time goes on with the pose above it. A channel that a pose
    /// leaves out runs on to its next key. In place of angles an arm may be given as "reachL", and then its hand as "aimL" or
    /// "palmL": see <see cref="Reaching"/>.
    /// </summary>
    public static List<Motion> Read(string path)
    {
        var motions = new List<Motion>();
        var time = 0f;
        TextLine.ReadEach(path, line =>
        {
            var words = line.Words;
            if (!char.IsLetter(words[0][0]))
                motions[^1].Add(time = words[0].ToNumber(), words.AsSpan(1));
            else if (line.Indent > 0)
                motions[^1].Add(time, words);
            else
                motions.Add(new()
                {
                    Name = words[0],
                    Length = words[1].ToNumber(),
                    IsLoop = words.Contains("loop"),
                    Stays = words.Contains("stays"),
                    From = Array.IndexOf(words, "from") is var from and > 0 ? words[from + 1] : null,
                });
        });
        return motions;
    }

    public float[] At(Channel channel, float time)
    {
        if (!keys.TryGetValue(channel, out var track))
            return [];
        if (IsLoop)
            time = (time % Length + Length) % Length;
        var next = track.FindIndex(key => key.Time > time);
        if (!IsLoop && (next <= 0 || track.Count == 1))
            return next == 0 ? track[0].Values : track[^1].Values;
        if (next < 0)
            next = track.Count;
        var (from, to) = (KeyAt(track, next - 1), KeyAt(track, next));
        var (before, after) = (KeyAt(track, next - 2), KeyAt(track, next + 1));
        var t = (time - from.Time) / (to.Time - from.Time);
        return [.. Enumerable.Range(0, Math.Max(from.Values.Length, to.Values.Length))
            .Select(index => Ease(before, from, to, after, index, t))];
    }

    /// <summary>The same movement with the first pose of another one at its start, and at its end unless it stays.</summary>
    public Motion After(Motion other)
    {
        var whole = new Motion { Name = Name, Length = Length, IsLoop = IsLoop, Impacts = Impacts, Trails = Trails };
        foreach (var channel in Enum.GetValues<Channel>())
        {
            var track = keys.TryGetValue(channel, out var own) ? own.ToList() : [];
            var rest = other.At(channel, 0);
            if (track.Count == 0 && rest.Length == 0)
                continue;
            if (track.Count == 0 || track[0].Time > 0)
                track.Insert(0, new(0, rest));
            if (!Stays && !IsLoop && track[^1].Time < Length)
                track.Add(new(Length, rest));
            whole.keys[channel] = track;
        }
        return whole;
    }

    void Add(float time, ReadOnlySpan<string> words)
    {
        for (var index = 0; index < words.Length;)
        {
            var name = words[index++];
            var numbers = new List<float>();
            while (index < words.Length && !char.IsLetter(words[index][0]))
                numbers.Add(words[index++].ToNumber());
            if (name == "impact")
                Impacts.Add(time);
            if (name == "trail")
                Trails.Add((time, numbers[0]));
            if (name is "impact" or "trail")
                continue;
            var (channel, values) = Interpret(name, [.. numbers], time);
            if (!keys.TryGetValue(channel, out var track))
                keys[channel] = track = [];
            // Steps of the left and the right foot may be written one after the other.
            var place = track.FindIndex(key => key.Time > time);
            track.Insert(place < 0 ? track.Count : place, new(time, values));
        }
    }

    (Channel, float[]) Interpret(string name, float[] numbers, float time)
    {
        var (arm, hand) = name[^1] == 'L' ? (Channel.ArmL, Channel.HandL) : (Channel.ArmR, Channel.HandR);
        return name[..^1] switch
        {
            "reach" => (arm, Reaching.Arm(numbers)),
            "aim" => (hand, Reaching.Aim(At(arm, time), numbers)),
            "palm" => (hand, Reaching.Palm(At(arm, time), numbers)),
            _ => (Enum.Parse<Channel>(name, ignoreCase: true), numbers),
        };
    }

    // Keys before the first and after the last: around the loop, or standing still.
    Key KeyAt(List<Key> track, int index)
    {
        if (!IsLoop)
            return index < 0 ? track[0] with { Time = track[0].Time - 1 }
                : index >= track.Count ? track[^1] with { Time = track[^1].Time + 1 } : track[index];
        var turn = (int)MathF.Floor((float)index / track.Count);
        var key = track[index - turn * track.Count];
        return key with { Time = key.Time + turn * Length };
    }

    static float Ease(Key before, Key from, Key to, Key after, int index, float t)
    {
        var (start, end) = (Easing.Slope(Slope(before, from), Slope(from, to)), Easing.Slope(Slope(from, to), Slope(to, after)));
        return Easing.Between(from[index], start, to[index], end, to.Time - from.Time, t);

        float Slope(Key left, Key right) => (right[index] - left[index]) / (right.Time - left.Time);
    }

    readonly record struct Key(float Time, float[] Values)
    {
        /// <summary>Numbers that a pose leaves out are 0.</summary>
        public float this[int index] => index < Values.Length ? Values[index] : 0;
    }
}
