using System.Globalization;

namespace Nerith.Makers.Sounds;

/// <summary>
/// Reads songs. A bar is divided evenly among what stands in it; "-" holds on, "." rests, brackets divide further.
/// <code>
/// key     D major
/// tempo   96
/// chords  a  IVM7 V | iii7 vi7 | ii7 V7 | I
/// tune    x  3 4 5 1' | 7 - 5 - | [6 7] 5 3 - | . . 5, 1
/// form               dawn  |  day  night      the bar stands where the repetition begins
/// chords             a        a    a
/// tune               .        x    x^         ^ an octave higher, _ lower
/// harp      broken   2        3    .
/// flute     tune     .        3    2
/// </code>
/// </summary>
sealed class SongReader
{
    readonly Dictionary<string, string[]> chords = [];
    readonly Dictionary<string, string[]> tunes = [];
    readonly List<Part> parts = [];
    Key? key;
    int beats = 4;
    double tempo;
    (double, double)? loop;
    int? repeat;
    string[] names = [], harmonies = [], melodies = [];

    /// <param name="shared">A file of tunes that several songs know.</param>
    public static Song Read(string path, string shared)
    {
        var reader = new SongReader();
        foreach (var file in (string[])[shared, path])
            TextLine.ReadEach(file, line => reader.ReadLine(line.Words));
        return reader.Finish();
    }

    void ReadLine(string[] words)
    {
        switch (words[0])
        {
            case "key":
                key = Key.Read(words[1], words[2]);
                break;
            case "beats":
                beats = int.Parse(words[1], CultureInfo.InvariantCulture);
                break;
            case "tempo":
                tempo = Number(words[1]);
                break;
            case "loop":
                loop = (Number(words[1]), Number(words[2]));
                break;
            case "form":
                var start = Array.IndexOf(words, "|");
                repeat = start > 0 ? start - 1 : null;
                names = [.. words.Skip(1).Where(word => word != "|")];
                break;
            case "chords" when names.Length > 0:
                harmonies = Columns(words[1..]);
                break;
            case "tune" when names.Length > 0:
                melodies = Columns(words[1..]);
                break;
            case "chords":
                chords[words[1]] = Bars(words[2..]);
                break;
            case "tune":
                tunes[words[1]] = Bars(words[2..]);
                break;
            default:
                parts.Add(new Part(words[0], words[1],
                    [.. Columns(words[2..]).Select(word => word == "." ? 0 : (int)word.ToNumber())]));
                break;
        }
    }

    Song Finish()
    {
        if (key is null || harmonies.Length == 0)
            throw new FormatException("a song needs at least a key, a form and chords");
        var sections = names.Select((section, i) => Compose(section, harmonies[i], melodies.Length > 0
            ? melodies[i] : ".")).ToList();
        if (loop is var (from, to) && repeat is { } first)
            tempo = sections.Skip(first).Sum(section => section.Length) * 60 / (to - from);
        if (tempo <= 0)
            throw new FormatException("a song needs a tempo, or a loop that gives it one");
        return new Song(key, beats, tempo, sections, parts) { Repeat = repeat, Loop = loop };
    }

    Section Compose(string section, string harmony, string melody)
    {
        var bars = chords.GetValueOrDefault(harmony) ?? throw new FormatException($"there are no chords \"{harmony}\"");
        var changes = new List<(double, Chord)>();
        for (var bar = 0; bar < bars.Length; bar++)
            Divide(bars[bar], bar * beats, beats, (word, beat, _) =>
            {
                if (word != "-")
                    changes.Add((beat, Chord.Read(word, key!)));
            });
        return new Section(section, bars.Length * beats, changes, melody == "." ? [] : Sing(melody, bars.Length));
    }

    List<Sung> Sing(string melody, int length)
    {
        var octave = melody.Count(mark => mark == '^') - melody.Count(mark => mark == '_');
        var tune = melody.TrimEnd('^', '_');
        var bars = Unfold(tune).ToList();
        if (bars.Count != length)
            throw new FormatException($"the tune \"{tune}\" has {bars.Count} bars, but its chords have {length}");
        var notes = new List<Sung>();
        for (var bar = 0; bar < bars.Count; bar++)
            Divide(bars[bar], bar * beats, beats, (word, beat, share) =>
            {
                if (word == "-" && notes.Count > 0)
                    notes[^1] = notes[^1] with { Length = beat + share - notes[^1].Beat };
                else if (word is not ("." or "-"))
                    notes.Add(new Sung(beat, share, Degree(word) + octave * 12));
            });
        return notes;
    }

    /// <summary>A tune's bars, with the bars of other tunes in the place of their names.</summary>
    IEnumerable<string> Unfold(string tune)
    {
        foreach (var bar in tunes.GetValueOrDefault(tune) ?? throw new FormatException($"there is no tune \"{tune}\""))
            if (tunes.ContainsKey(bar))
                foreach (var inner in Unfold(bar))
                    yield return inner;
            else
                yield return bar;
    }

    int Degree(string word)
    {
        var shift = word[0] switch { '#' => 1, 'b' => -1, _ => 0 };
        var rest = shift == 0 ? word : word[1..];
        if (rest.Length == 0 || rest[0] is < '1' or > '7' || rest.Skip(1).Any(mark => mark is not ('\'' or ',')))
            throw new FormatException($"\"{word}\" is not a note; write a degree from 1 to 7, with ' or , for other octaves");
        return key!.Pitch(rest[0] - '0') + shift + 12 * (rest.Count(mark => mark == '\'') - rest.Count(mark => mark == ','));
    }

    /// <summary>Shares a stretch of time evenly among words; what stands in brackets shares the time of one.</summary>
    static void Divide(string text, double start, double length, Action<string, double, double> take)
    {
        var words = new List<string>();
        var depth = 0;
        foreach (var word in text.Replace("[", "[ ").Replace("]", " ]").Words())
        {
            depth -= word == "]" ? 1 : 0;
            if (depth > 0)
                words[^1] += " " + word;
            else if (word != "]")
                words.Add(word == "[" ? "" : word);
            depth += word == "[" ? 1 : 0;
        }
        for (var i = 0; i < words.Count; i++)
        {
            var beat = start + length * i / words.Count;
            var share = length / words.Count;
            if (words[i].StartsWith(' '))
                Divide(words[i], beat, share, take);
            else
                take(words[i], beat, share);
        }
    }

    string[] Columns(string[] words) =>
        words.Length == names.Length
            ? words
            : throw new FormatException($"the form has {names.Length} sections, but here are {words.Length}");

    static string[] Bars(string[] words) => [.. string.Join(' ', words).Split('|').Select(bar => bar.Trim())];

    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
