namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// Reads one movement. Its head is "name seconds [loop] [travels] [from other] [stays]"; each line below is a pose, a
/// time and channels with their numbers: <c>0.4 chest 6 0 0 armL 20 10 0 30</c>. content/Figures/Motions/README.md
/// tells the rest.
/// </summary>
sealed class MotionReader
{
    /// <summary>
    /// While a pose is held, the body goes on in the direction from which it came, by this share of that movement.
    /// Otherwise it would look frozen.
    /// </summary>
    const float Drift = 0.14f;

    /// <summary>
    /// Limits of the drift in a held pose: the most degrees a second, and for how many seconds. Places drift a fifth as
    /// far.
    /// </summary>
    const float FastestDrift = 22, LongestDrift = 0.45f;

    const float GestureSeconds = 0.32f;

    /// <summary>
    /// Channels that keep their value from pose to pose until a pose names them. All other channels move on to their
    /// next key.
    /// </summary>
    static readonly Channel[] switches = [Channel.Spin, Channel.WeaponL, Channel.WeaponR, Channel.Haft, Channel.Nock];

    static readonly Channel[] drifting =
        [Channel.Move, Channel.Body, Channel.Look, Channel.SwingL, Channel.SwingR, Channel.BladeL, Channel.BladeR];

    static readonly Channel[] arms =
    [
        Channel.SwingL, Channel.SwingR, Channel.BladeL, Channel.BladeR, Channel.PointL, Channel.PointR,
        Channel.HandL, Channel.HandR, Channel.GripL, Channel.GripR,
    ];

    readonly Vocabulary vocabulary;
    readonly Motion motion;
    readonly Motion? origin;
    readonly SortedSet<float> times = [];
    readonly List<(float From, float To)> holds = [];
    float time;

    MotionReader(string name, string[] head, Vocabulary vocabulary)
    {
        this.vocabulary = vocabulary;
        motion = new(name, head[1].ToNumber(), head.Contains("loop")) { Travels = head.Contains("travels") };
        var from = Array.IndexOf(head, "from");
        origin = from > 0 ? vocabulary.Motion(head[from + 1]) : null;
        foreach (var (channel, track) in origin?.Tracks ?? [])
            motion.Set(channel, track.Keys[0] with { Time = 0, Values = track.At(0) });
        if (origin?.Faces.GetValueOrDefault(0) is { } face)
            motion.Faces[0] = face;
    }

    public static Motion Read(string name, IReadOnlyList<TextLine> lines, Vocabulary vocabulary)
    {
        var head = lines[0];
        var reader = head.Try(() => new MotionReader(name, head.Words, vocabulary));
        foreach (var line in lines.Skip(1))
            line.Try(() => reader.ReadPose(new(line.Words)));
        reader.Hold();
        if (!reader.motion.IsLoop && reader.motion.Tracks.ContainsKey(Channel.Body))
            reader.RestArms();
        if (!reader.motion.IsLoop && !head.Words.Contains("stays"))
            reader.Return();
        return reader.motion;
    }

    void ReadPose(Queue<string> words)
    {
        if (Numbers(words) is [var start])
        {
            time = start;
            times.Add(start);
        }
        while (words.TryDequeue(out var word))
            switch (word)
            {
                case "is":
                    ReadPose(new(vocabulary.Pose(Name(words))));
                    break;
                case "face":
                    motion.Faces[time] = Name(words);
                    break;
                case "impact":
                    motion.Impacts.Add(time);
                    break;
                case "trail":
                    motion.Trails.Add((time, Numbers(words)[0]));
                    break;
                case "until":
                    holds.Add((time, Numbers(words)[0]));
                    break;
                default:
                    ReadChannel(word, Numbers(words));
                    break;
            }
    }

    void ReadChannel(string name, float[] numbers)
    {
        var (arm, hand, swing, foot) = name[^1] == 'L'
            ? (Channel.ArmL, Channel.HandL, Channel.SwingL, Channel.FootL)
            : (Channel.ArmR, Channel.HandR, Channel.SwingR, Channel.FootR);
        var (channel, values) = name[..^1] switch
        {
            "reach" or "lay" => (arm, Reaching.Arm(numbers)),
            "aim" => (hand, Reaching.Aim(motion.At(arm, time), numbers)),
            "palm" => (hand, Reaching.Palm(motion.At(arm, time), numbers)),
            "touch" => (swing, Reaching.Swing(numbers)),
            "leg" => (foot, numbers),
            _ => (vocabulary.Channel(name.TrimEnd('+')), numbers),
        };
        if (name.EndsWith('+'))
        {
            var own = new Key(time, values);
            var rest = new Key(0, origin?.At(channel, 0) ?? []);
            if (rest.Values.Length == 0)
                return;
            values = [.. Enumerable.Range(0, Math.Max(values.Length, rest.Values.Length))
                .Select(index => own[index] + rest[index])];
        }
        if (origin is not null && !motion.Tracks.ContainsKey(channel))
            motion.Set(channel, new(0, []));
        motion.Set(channel, new(time, values) { IsInAir = name.StartsWith("leg") });
        if (channel == arm || channel == swing)
            LetLie(arm == Channel.ArmL ? Channel.LieL : Channel.LieR, name.StartsWith("lay"));
    }

    /// <summary>A hand lies on the chest until its arm goes to another place.</summary>
    void LetLie(Channel channel, bool lies)
    {
        if (!motion.Tracks.ContainsKey(channel))
        {
            if (!lies)
                return;
            if (origin is not null)
                motion.Set(channel, new(0, []));
        }
        motion.Set(channel, new(time, [lies ? 1 : 0]));
    }

    void Hold()
    {
        foreach (var (channel, track) in motion.Tracks)
        {
            foreach (var (from, to) in holds)
            {
                var earlier = track.Keys.TakeWhile(key => key.Time <= to).ToList();
                var held = earlier.FindIndex(key => key.IsAt(from));
                if (held >= 0)
                    track.Set(Drifted(channel, earlier[Math.Max(0, held - 1)], earlier[held], to));
                else if (channel is Channel.FootL or Channel.FootR && earlier is [.., { IsInAir: false } planted])
                    track.Set(planted with { Time = to });
            }
            if (switches.Contains(channel))
                foreach (var pose in times.Concat(holds.Select(hold => hold.To)).Where(pose => pose >= track.Keys[0].Time))
                    track.Set(track.Keys.Last(key => key.Time <= pose) with { Time = pose });
        }
    }

    static Key Drifted(Channel channel, Key before, Key key, float until)
    {
        var isTouch = channel is Channel.SwingL or Channel.SwingR && key[4] + before[4] > 0;
        if (isTouch || !drifting.Contains(channel))
            return key with { Time = until };
        var most = MathF.Min(until - key.Time, LongestDrift) * FastestDrift * (channel == Channel.Move ? 0.2f : 1);
        return new(until, [.. key.Values.Select((value, index) => value
            + Math.Clamp((value - before[index]) * Drift, -most, most))]);
    }

    /// <summary>
    /// In battle clips, an arm that is missing in a pose keeps still until shortly before its next key. Without this,
    /// it would creep there during the whole pause.
    /// </summary>
    void RestArms()
    {
        foreach (var track in arms.Select(motion.Tracks.GetValueOrDefault).OfType<Track>())
            foreach (var (key, next) in track.Keys.Zip(track.Keys.Skip(1)).ToList())
                if (next.Time - key.Time > 1.5f * GestureSeconds && times.Any(pose => pose > key.Time && pose < next.Time))
                    track.Set(key with { Time = next.Time - GestureSeconds });
    }

    /// <summary>
    /// Ends in the first pose of the movement that it came from. The right foot is home before the left one leaves.
    /// </summary>
    void Return()
    {
        if (origin is null)
            return;
        foreach (var (channel, track) in motion.Tracks)
        {
            var last = track.Keys[^1];
            var rest = new Key(motion.Length, origin.At(channel, 0));
            if (channel == Channel.FootR && !last.IsInAir && last.Time < motion.Length - 0.3f)
                rest = rest with { Time = motion.Length - 0.18f };
            // Full turns are not turned back.
            var values = Enumerable.Range(0, Math.Max(last.Values.Length, rest.Values.Length))
                .Select(index => rest[index] + 360 * MathF.Truncate((last[index] - rest[index]) * 1.0001f / 360
                    + 0.3f * MathF.Sign(last[index] - rest[index])));
            if (last.Time < rest.Time)
                track.Set(rest with { Values = [.. values] });
        }
        motion.Faces[motion.Length] = origin.Faces.GetValueOrDefault(0, Motion.CalmFace);
    }

    static string Name(Queue<string> words) =>
        words.TryDequeue(out var word) ? word : throw new FormatException("a name is missing");

    static float[] Numbers(Queue<string> words)
    {
        var numbers = new List<float>();
        while (words.TryPeek(out var word) && !char.IsLetter(word[0]))
            numbers.Add(words.Dequeue().ToNumber());
        return [.. numbers];
    }
}

/// <summary>Looks up the names that a movement's text uses.</summary>
/// <param name="Motion">Gives the movement that one starts from.</param>
/// <param name="Pose">Gives the words of a named pose.</param>
sealed record Vocabulary(Func<string, Motion> Motion, Func<string, IEnumerable<string>> Pose, Func<string, Channel> Channel);
