namespace Nerith.Makers.Sounds;

/// <summary>
/// One layer of a short sound: source, pitches and seconds. content/Sounds/README.md explains how it is written.
/// </summary>
/// <param name="Pitches">In hertz: stations of a glide, or an instrument's notes one after the other.</param>
sealed record Layer(string Source, IReadOnlyList<float> Pitches, float Seconds)
{
    public IEnumerable<int> Notes => Pitches.Select(Sources.NearestNote);

    /// <summary>Seconds after the effect's beginning.</summary>
    public float At { get; init; }

    /// <summary>Decibels against the other layers, which are all equally loud at 0.</summary>
    public float Level { get; init; }

    /// <summary>Seconds that it takes to swell; it fades for the rest of its time.</summary>
    public float Rise { get; init; } = 0.002f;

    /// <summary>Whether it keeps its strength instead, and ends as gently as it has begun.</summary>
    public bool IsSteady { get; init; }

    /// <summary>How narrow a noise is.</summary>
    public float Q { get; init; } = 1;

    /// <summary>How often in a second its volume goes up and down (tremolo).</summary>
    public float Flutter { get; init; }

    /// <summary>How many grains are scattered, or how often anything else is repeated.</summary>
    public int Count { get; init; } = 1;

    /// <summary>Seconds between notes or repetitions.</summary>
    public float Every { get; init; }

    /// <summary>Whether its pitches were written as notes.</summary>
    public bool IsTuned { get; init; }

    /// <summary>Reads "noise 400>1800 0.6 rise=0.1 level=-3".</summary>
    public static Layer Read(string[] words) => words.Skip(3).Aggregate(
        new Layer(words[0], [.. words[1].Split('>', ',').Select(Pitch)], words[2].ToNumber())
        {
            IsTuned = char.IsLetter(words[1][0])
        },
        static (layer, word) => word.Split('=') switch
        {
            ["at", var value] => layer with { At = value.ToNumber() },
            ["level", var value] => layer with { Level = value.ToNumber() },
            ["rise", var value] => layer with { Rise = value.ToNumber() },
            ["steady", var value] => layer with { Rise = value.ToNumber(), IsSteady = true },
            ["q", var value] => layer with { Q = value.ToNumber() },
            ["flutter", var value] => layer with { Flutter = value.ToNumber() },
            ["count", var value] => layer with { Count = (int)value.ToNumber() },
            ["every", var value] => layer with { Every = value.ToNumber() },
            _ => throw new FormatException($"a layer knows no \"{word}\"; there are at, level, rise, steady, q, flutter, count and every")
        });

    /// <summary>Hertz, or a note such as "F#5".</summary>
    // A letter's place in "C D EF G A B" is its distance from C in semitones.
    public static float Pitch(string text) => char.IsDigit(text[0])
        ? text.ToNumber()
        : Note.Frequency("C D EF G A B".IndexOf(text[0]) + text[1] switch { '#' => 1, 'b' => -1, _ => 0 }
            + (text[^1] - '0' + 1) * 12);

    /// <summary>
    /// A copy that is delayed, transposed by about so many semitones, and stretched. Notes of the common scale stay in
    /// it.
    /// </summary>
    public Layer Changed(float delay, float semitones, float stretch) => this with
    {
        At = (At + delay) * stretch,
        Pitches = IsTuned && Notes.All(CommonScale.Has)
            ? [.. Notes.Select(note => Note.Frequency(CommonScale.Move(note, semitones)))]
            : [.. Pitches.Select(pitch => pitch * MathF.Pow(2, semitones / 12))],
        Seconds = Seconds * stretch,
        Rise = Rise * stretch,
        Every = Every * stretch
    };

    /// <summary>The pitch at a share of its time.</summary>
    public float PitchAt(float share)
    {
        var position = Math.Clamp(share, 0, 0.9999f) * (Pitches.Count - 1);
        var from = Pitches[(int)position];
        var to = Pitches[Math.Min((int)position + 1, Pitches.Count - 1)];
        return from * MathF.Pow(to / from, position % 1);
    }

    /// <summary>The volume envelope at an age in seconds: 0 at both ends.</summary>
    public float StrengthAt(float age)
    {
        var tremble = 1 - 0.35f * (1 - MathF.Cos(MathF.Tau * Flutter * age));
        if (IsSteady)
            return MathF.Sin(MathF.PI / 2 * Math.Clamp(MathF.Min(age, Seconds - age) / Rise, 0, 1)) * tremble;
        var past = Math.Min(1, (age - Rise) / (Seconds - Rise));
        return (age < Rise ? age / Rise * age / Rise : MathF.Exp(-3.5f * past) * (1 - past)) * tremble;
    }
}
