namespace Nerith.Makers.Sounds;

/// <summary>
/// D E F# A B: the notes that the keys of all songs have in common. The interface, rewards and voices play no others,
/// and so belong to whatever music they are heard over.
/// </summary>
static class CommonScale
{
    static readonly int[] notes = [2, 4, 6, 9, 11];

    public static bool Has(int pitch) => notes.Contains(pitch % 12);

    /// <summary>The first note of the scale from a pitch upwards.</summary>
    public static int From(int pitch) => Enumerable.Range(pitch, 12).First(Has);

    /// <summary>The note that lies about so many semitones above another note of the scale.</summary>
    public static int Move(int pitch, float semitones)
    {
        var step = pitch / 12 * notes.Length + Array.IndexOf(notes, pitch % 12) + (int)MathF.Round(semitones * notes.Length / 12);
        return step / notes.Length * 12 + notes[step % notes.Length];
    }
}
