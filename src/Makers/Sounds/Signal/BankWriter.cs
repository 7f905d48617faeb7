using System.IO.Compression;

namespace Nerith.Makers.Sounds;

/// <summary>
/// Puts sounds where the game looks for them. Banks are zip files whose entries are named after their cues.
/// </summary>
static class BankWriter
{
    public static string BankPath(string build, string sheet) => Path.Combine(build, "AuralisBanks", sheet + ".bytes");

    /// <summary>Where a cue lies that is heard before anything can be downloaded.</summary>
    public static string ClipPath(string build, string sheet, string cue) =>
        Path.Combine(build, "InAppResources", "AudioClip", sheet, cue + ".ogg");

    /// <param name="loop">The frames between which it repeats.</param>
    public static byte[] Vorbis(Stereo sound, (int From, int To)? loop = null) => VorbisEncoder.Encode(
        [sound.Left, sound.Right], Stereo.Rate, comments: loop is var (from, to)
            ? [("LOOPSTART", $"{from}"), ("LOOPEND", $"{to}")] : []);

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
