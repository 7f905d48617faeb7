using Nerith.Makers.Content;

namespace Nerith.Makers.Sounds;

/// <summary>
/// Makes a bank of one piece of music from each Sounds/Music/cue.song, and the master banks, which tell the other cues
/// whose piece they play. Sounds that are heard before the download are also shipped with the program.
/// </summary>
public sealed class SongMaker : IContentMaker
{
    static readonly string[] comesWithTheProgram = ["bgm_0031_title_sp01", "bgm_0006_ev_02"];

    public IReadOnlyList<string> Code =>
        ["Sounds/Signal", "Sounds/Vorbis", "Sounds/Instruments", "Sounds/Music", "/Protocol/Sounds"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Sounds", "Music");
        if (!Directory.Exists(folder))
            return [];
        var theme = Path.Combine(folder, "theme.txt");
        return [.. Directory.GetFiles(folder, "*.song").Select(source => Song(source, theme, build)), MasterBanks(folder, build)];
    }

    /// <summary>Seconds from a song's start to one of its sections, for pictures that go with the music.</summary>
    public static double BeginningOf(string content, string cue, string section)
    {
        var folder = Path.Combine(content, "Sounds", "Music");
        var song = SongReader.Read(Path.Combine(folder, cue + ".song"), Path.Combine(folder, "theme.txt"));
        return song.Sections.Any(part => part.Name == section)
            ? song.Sections.TakeWhile(part => part.Name != section).Sum(static part => part.Length) * song.BeatSeconds
            : throw new FormatException($"{cue} has no section \"{section}\"");
    }

    static ContentStep Song(string source, string theme, string build)
    {
        var cue = Path.GetFileNameWithoutExtension(source);
        var bank = BankWriter.BankPath(build, SheetOf(cue));
        var clip = BankWriter.ClipPath(build, SheetOf(cue), cue);
        var isBuiltIn = comesWithTheProgram.Contains(cue);
        return new ContentStep([source, theme], isBuiltIn ? [bank, clip] : [bank], () =>
        {
            var (sound, loop) = Orchestra.Play(SongReader.Read(source, theme));
            var ogg = BankWriter.Vorbis(sound, loop);
            BankWriter.Write(bank, [(cue, ogg)]);
            if (isBuiltIn)
                File.WriteAllBytes(clip, ogg);
        });
    }

    static ContentStep MasterBanks(string folder, string build)
    {
        var source = Path.Combine(folder, "shared.txt");
        var master = BankWriter.BankPath(build, "Master");
        var names = BankWriter.BankPath(build, "Master.strings");
        return new ContentStep([source], [master, names], () =>
        {
            BankWriter.Write(master, []);
            File.WriteAllBytes(names, CueNames.Write(
                from line in TextLine.Read(source)
                let cues = line.Words
                from borrower in cues.Skip(1)
                select ($"{SheetOf(borrower)}/{borrower}", $"{SheetOf(cues[0])}/{cues[0]}")));
        });
    }

    static string SheetOf(string cue) => Enum.Parse<SoundDefine.eSoundIDs>(cue).CueSheet();
}
