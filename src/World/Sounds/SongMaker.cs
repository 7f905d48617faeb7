using System.IO.Compression;
using Nerith.World.Content;

namespace Nerith.World.Sounds;

/// <summary>
/// Makes a bank of one piece of music from each Sounds/Music/cue.song. What is heard before anything can be downloaded
/// lies beside the program as well.
/// </summary>
public sealed class SongMaker : IContentMaker
{
    static readonly string[] comesWithTheProgram = ["bgm_0031_title_sp01", "bgm_0006_ev_02"];

    public IReadOnlyList<string> Code => ["Sounds"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Sounds", "Music");
        if (!Directory.Exists(folder))
            return [];
        var shared = Path.Combine(folder, "theme.txt");
        return from source in Directory.GetFiles(folder, "*.song")
               let cue = Path.GetFileNameWithoutExtension(source)
               let sheet = string.Join('_', cue.Split('_').Take(2))
               let bank = Path.Combine(build, "AuralisBanks", sheet + ".bytes")
               let clip = Path.Combine(build, "InAppResources", "AudioClip", sheet, cue + ".ogg")
               let isBuiltIn = comesWithTheProgram.Contains(cue)
               select new ContentStep([source, shared], isBuiltIn ? [bank, clip] : [bank], () =>
               {
                   var (sound, loop) = Orchestra.Play(SongReader.Read(Path.GetFileName(source), File.ReadLines(source), File.ReadLines(shared)));
                   var ogg = Vorbis(sound, loop);
                   BankWriter.Write(bank, [(cue, ogg)]);
                   if (isBuiltIn)
                       File.WriteAllBytes(clip, ogg);
               });
    }

    static byte[] Vorbis(Stereo sound, Orchestra.Loop? loop) =>
        VorbisEncoder.Encode([sound.Left, sound.Right], Stereo.Rate, comments: loop is var (from, to) ? [("LOOPSTART", $"{from}"), ("LOOPEND", $"{to}")] : []);
}

/// <summary>Banks are zip files whose entries are named after their cues.</summary>
static class BankWriter
{
    public static void Write(string path, IEnumerable<(string Cue, byte[] Ogg)> sounds)
    {
        using var zip = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        foreach (var (cue, ogg) in sounds)
        {
            // A date of their own would make every build's files differ.
            var entry = zip.CreateEntry(cue + ".ogg", CompressionLevel.NoCompression);
            entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
            using var stream = entry.Open();
            stream.Write(ogg);
        }
    }
}
