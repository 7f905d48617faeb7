using Nerith.Formats;
using Nerith.Makers.Sounds;

namespace Nerith.Makers.Tests;

/// <summary>Music, effects and voices come from different files and are heard together.</summary>
public sealed class HarmonyTests
{
    /// <summary>What threatens rubs against the music on purpose.</summary>
    static readonly string[] threats = ["omen", "seal", "weaken"];

    static readonly string[] names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "G#", "A", "Bb", "B"];

    static readonly string folder = Path.Combine(ContentFolder.Path, "Sounds");

    static readonly Dictionary<string, Song> songs = Directory.GetFiles(Path.Combine(folder, "Music"), "*.song")
        .ToDictionary(static file => Path.GetFileNameWithoutExtension(file),
            static file => SongReader.Read(file, Path.Combine(folder, "Music", "theme.txt")));

    [Fact]
    public void Effects_are_in_the_key_of_every_song()
    {
        var book = new SoundLibrary(Path.Combine(folder, "Effects", "sounds.txt"), Path.Combine(folder, "Effects", "cues.txt"));
        var notes = from sound in book.Sounds
                    where !threats.Contains(sound.Key)
                    from layer in sound.Value
                    where layer.IsTuned
                    // Cues play it higher and lower.
                    from semitones in Enumerable.Range(-12, 25)
                    from note in layer.Changed(0, semitones, 1).Notes
                    select (sound.Key, note);
        AssertInKey(notes, songs.Keys);
    }

    [Fact]
    public void Voices_are_in_the_key_of_every_song()
    {
        var lines = new VoiceLibrary(Path.Combine(folder, "voices.txt")).Sheets
            .SelectMany(static sheet => sheet.Value.Select(line => (Sheet: sheet.Key, Cue: line.Key, line.Value.Notes)))
            // The theme's beginning has a note more; it is heard over the title.
            .ToLookup(static line => line.Sheet == VoiceLibrary.TitleCalls || line.Cue == "title");
        AssertInKey(Notes(lines[false]), songs.Keys);
        AssertInKey(Notes(lines[true]), ["bgm_0031_title_sp01"]);

        static IEnumerable<(string, int)> Notes(IEnumerable<(string Sheet, string Cue, IEnumerable<int> Notes)> lines) =>
            lines.SelectMany(static line => line.Notes.Select(note => ($"{line.Sheet}/{line.Cue}", note)));
    }

    /// <summary>
    /// A long note a semitone above a tone of its chord sounds wrong, unless the melody only passes through it step by
    /// step.
    /// </summary>
    [Fact]
    public void Melodies_agree_with_their_chords()
    {
        const int step = 2;
        var rubs =
            from song in songs
            from section in song.Value.Sections
            from i in Enumerable.Range(0, section.Tune.Count)
            let note = section.Tune[i]
            where note.Length >= 1 && note.Beat % 1 == 0
            let tones = section.Chords.Last(change => change.Beat <= note.Beat).Chord.Tones
            where !tones.Contains(note.Pitch % 12) && tones.Contains((note.Pitch + 11) % 12)
            where section.Tune.Take(Math.Max(0, i - 1)..(i + 2)).Any(other => Math.Abs(other.Pitch - note.Pitch) > step)
            select $"{song.Key}, {section.Name}, bar {(int)note.Beat / song.Value.Beats + 1}, beat {note.Beat % song.Value.Beats + 1}";
        Assert.Equal("", string.Join('\n', rubs));
    }

    static void AssertInKey(IEnumerable<(string Source, int Pitch)> notes, IEnumerable<string> over)
    {
        var foreign = from note in notes.Select(static note => (note.Source, Pitch: note.Pitch % 12)).Distinct()
                      from song in over
                      where !songs[song].Key.Has(note.Pitch)
                      select $"{note.Source} plays {names[note.Pitch]}, which is foreign to {song}";
        Assert.Equal("", string.Join('\n', foreign));
    }
}
