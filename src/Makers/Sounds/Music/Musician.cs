namespace Nerith.Makers.Sounds;

/// <summary>An instrument with its place in the hall.</summary>
/// <param name="Middle">The pitch around which it accompanies.</param>
/// <param name="Side">From -1, left, to 1.</param>
/// <param name="Far">How much of the hall is heard with it.</param>
sealed record Musician(Func<Instrument> Instrument, int Middle, float Side, float Far)
{
    public static readonly IReadOnlyDictionary<string, Musician> All = new Dictionary<string, Musician>
    {
        ["guitar"] = new(Strings.Guitar, 57, -0.25f, 0.16f),
        ["koto"] = new(Strings.Koto, 64, 0.3f, 0.22f),
        ["harp"] = new(Strings.Harp, 62, -0.35f, 0.3f),
        ["piano"] = new(Strings.Piano, 59, 0, 0.2f),
        ["bass"] = new(Strings.Bass, 40, 0, 0.05f),
        ["strings"] = new(Ensemble.Strings, 62, 0, 0.32f),
        ["cellos"] = new(Ensemble.Strings, 48, 0.25f, 0.3f),
        ["basses"] = new(Ensemble.Strings, 41, 0.2f, 0.25f),
        ["choir"] = new(Ensemble.Choir, 65, 0, 0.4f),
        ["pad"] = new(Ensemble.Pad, 60, 0, 0.3f),
        ["horns"] = new(Ensemble.Horns, 57, -0.2f, 0.4f),
        ["trumpets"] = new(Ensemble.Trumpets, 67, 0.2f, 0.34f),
        ["flute"] = new(Solo.Flute, 74, -0.15f, 0.3f),
        ["oboe"] = new(Solo.Oboe, 70, 0.15f, 0.28f),
        ["violin"] = new(Solo.Violin, 72, -0.2f, 0.3f),
        ["cello"] = new(Solo.Cello, 52, 0.2f, 0.28f),
        ["celesta"] = new(Bells.Celesta, 76, 0.35f, 0.32f),
        ["musicbox"] = new(Bells.MusicBox, 76, 0.1f, 0.3f),
        ["bells"] = new(Bells.Glockenspiel, 79, 0.35f, 0.35f),
        ["chimes"] = new(Bells.TubularBells, 62, -0.4f, 0.4f),
        ["marimba"] = new(Bells.Marimba, 66, 0.25f, 0.2f),
        ["drums"] = new(() => new Drums(), 0, 0, 0.1f)
    };
}
