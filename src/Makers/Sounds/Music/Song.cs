namespace Nerith.Makers.Sounds;

/// <summary>
/// A piece of music as its composer writes it: what is sung over which chords, and who plays what how loudly.
/// </summary>
sealed record Song(Key Key, int Beats, double Tempo, IReadOnlyList<Section> Sections, IReadOnlyList<Part> Parts)
{
    /// <summary>The section from which the song is repeated for ever; none if it ends.</summary>
    public int? Repeat { get; init; }

    /// <summary>Seconds at which the repetition begins and ends in the file, if somebody relies on them.</summary>
    public (double From, double To)? Loop { get; init; }

    public double BeatSeconds => 60 / Tempo;
}

/// <param name="Chords">Each with the beat on which it begins.</param>
/// <param name="Tune">Empty where nobody sings.</param>
sealed record Section(string Name, int Length, IReadOnlyList<(double Beat, Chord Chord)> Chords, IReadOnlyList<Sung> Tune);

/// <summary>A note of a melody, in beats from the beginning of its section.</summary>
readonly record struct Sung(double Beat, double Length, int Pitch);

/// <param name="Levels">How loudly it plays in each section, from 1 to 5; 0 where it is silent.</param>
sealed record Part(string Player, string Pattern, IReadOnlyList<int> Levels);
