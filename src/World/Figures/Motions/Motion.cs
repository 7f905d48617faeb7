using System.Globalization;

namespace Nerith.World.Figures.Motions;

/// <summary>A movement as a few poses in time. Each channel runs smoothly through its own keys and rests where it turns.</summary>
sealed record Motion
{
    readonly Dictionary<Channel, List<(float Time, float[] Values)>> keys = [];

    public required string Name { get; init; }
    public required float Length { get; init; }
    public bool IsLoop { get; init; }

    /// <summary>The movement whose first pose it starts from, and goes back to unless it stays where it ends.</summary>
    public string? From { get; init; }
    public bool Stays { get; init; }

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
        var lines = File.ReadAllLines(path);
        for (var number = 1; number <= lines.Length; number++)
        {
            var words = lines[number - 1].Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length == 0)
                continue;
            try
            {
                if (char.IsLetter(lines[number - 1][0]))
                    motions.Add(new()
                    {
                        Name = words[0], Length = Number(words[1]), IsLoop = words.Contains("loop"), Stays = words.Contains("stays"),
                        From = Array.IndexOf(words, "from") is var from and > 0 ? words[from + 1] : null,
                    });
                else if (char.IsLetter(words[0][0]))
                    motions[^1].Add(time, words);
                else
                    motions[^1].Add(time = Number(words[0]), words.AsSpan(1));
            }
            catch (Exception error) when (error is FormatException or ArgumentException or IndexOutOfRangeException)
            {
                throw new InvalidDataException($"{Path.GetFileName(path)}:{number}: {error.Message}", error);
            }
        }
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
        var (from, to) = (Key(track, next - 1), Key(track, next));
        var (before, after) = (Key(track, next - 2), Key(track, next + 1));
        var t = (time - from.Time) / (to.Time - from.Time);
        return [.. Enumerable.Range(0, Math.Max(from.Values.Length, to.Values.Length))
            .Select(index => Ease(before, from, to, after, index, t))];
    }

    /// <summary>The same movement with the first pose of another one at its start, and at its end unless it stays.</summary>
    public Motion After(Motion other)
    {
        var whole = new Motion { Name = Name, Length = Length, IsLoop = IsLoop };
        foreach (var channel in Enum.GetValues<Channel>())
        {
            var track = keys.TryGetValue(channel, out var own) ? own.ToList() : [];
            var rest = other.At(channel, 0);
            if (track.Count == 0 && rest.Length == 0)
                continue;
            if (track.Count == 0 || track[0].Time > 0)
                track.Insert(0, (0, rest));
            if (!Stays && !IsLoop && track[^1].Time < Length)
                track.Add((Length, rest));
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
                numbers.Add(Number(words[index++]));
            var (channel, values) = Interpret(name, [.. numbers], time);
            if (!keys.TryGetValue(channel, out var track))
                keys[channel] = track = [];
            // Steps of the left and the right foot may be written one after the other.
            var place = track.FindIndex(key => key.Time > time);
            track.Insert(place < 0 ? track.Count : place, (time, values));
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
    (float Time, float[] Values) Key(List<(float Time, float[] Values)> track, int index)
    {
        if (!IsLoop)
            return index < 0 ? track[0] with { Time = track[0].Time - 1 }
                : index >= track.Count ? track[^1] with { Time = track[^1].Time + 1 } : track[index];
        var turn = (int)MathF.Floor((float)index / track.Count);
        var key = track[index - turn * track.Count];
        return key with { Time = key.Time + turn * Length };
    }

    static float Ease((float Time, float[] Values) before, (float Time, float[] Values) from, (float Time, float[] Values) to,
        (float Time, float[] Values) after, int index, float t)
    {
        var span = to.Time - from.Time;
        var slope = (Value(to) - Value(from)) / span;
        var (start, end) = (Between((Value(from) - Value(before)) / (from.Time - before.Time), slope),
            Between(slope, (Value(after) - Value(to)) / (after.Time - to.Time)));
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * Value(from) + (t3 - 2 * t2 + t) * span * start + (-2 * t3 + 3 * t2) * Value(to)
            + (t3 - t2) * span * end;

        float Value((float Time, float[] Values) key) => index < key.Values.Length ? key.Values[index] : 0;
        static float Between(float a, float b) => a * b <= 0 ? 0 : 2 * a * b / (a + b);
    }

    static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
}
