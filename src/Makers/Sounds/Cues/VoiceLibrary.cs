namespace Nerith.Makers.Sounds;

/// <summary>
/// Voices are short chimes: each speaker has a pitch, a pace and two instruments, and each manner of speaking a little
/// tune.
/// </summary>
sealed class VoiceLibrary
{
    public const string TitleCalls = "TitleCall";

    const float Loudness = -21, Hall = 0.25f;

    readonly Dictionary<string, Speaker> speakers = [];
    readonly Dictionary<string, Manner> manners = [];

    /// <param name="Pitch">The keynote in hertz.</param>
    /// <param name="Pace">Seconds from one syllable to the next.</param>
    /// <param name="Hum">The instrument that sounds softly an octave below the chime.</param>
    public sealed record Speaker(float Pitch, float Pace, string Chime, string Hum);

    /// <param name="Pace">Against the speaker's own.</param>
    /// <param name="Tune">Semitones from the speaker's keynote.</param>
    public sealed record Manner(float Pace, float[] Tune);

    public sealed record Line(Speaker Speaker, Manner Manner)
    {
        public IEnumerable<int> Notes => Manner.Tune.Select(step => Sources.NearestNote(Speaker.Pitch) + (int)step);

        public byte[] Make(Foley foley)
        {
            var pace = Speaker.Pace * Manner.Pace;
            var chime = new Layer(Speaker.Chime, [.. Notes.Select(static note => Note.Frequency(note))],
                pace * 2) { Every = pace };
            return foley.Make([chime, chime.Changed(0, -12, 1) with { Source = Speaker.Hum, Level = -8 }], Loudness,
                Hall, seed: 1);
        }
    }

    public VoiceLibrary(string file) => TextLine.ReadEach(file, line =>
    {
        switch (line.Words)
        {
            case ["speaker", var name, var pitch, var pace, var chime, var hum]:
                speakers[name] = new Speaker(Layer.Pitch(pitch), pace.ToNumber(), chime, hum);
                break;
            case ["manner", var name, var pace, .. var tune]:
                manners[name] = new Manner(pace.ToNumber(), Array.ConvertAll(tune, Wording.ToNumber));
                break;
            case ["bank", var sheet, var speaker]:
                Sheets[sheet] =
                    manners.ToDictionary(manner => manner.Key,
                        manner => new Line(speakers.Named(speaker, "speaker"), manner.Value));
                break;
            case ["cue", var sheet, var speaker, var manner, .. var cues]:
                Sheets.TryAdd(sheet, []);
                foreach (var cue in cues)
                    Sheets[sheet][cue] = new Line(speakers.Named(speaker, "speaker"), manners.Named(manner, "manner"));
                break;
            default:
                throw new FormatException("a line is a speaker, a manner, a bank or a cue");
        }
    });

    /// <summary>The lines of each bank, by their cues.</summary>
    public Dictionary<string, Dictionary<string, Line>> Sheets { get; } = [];
}
