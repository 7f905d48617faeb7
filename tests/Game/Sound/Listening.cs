using System.IO.Compression;

namespace Nerith.Game.Tests;

/// <summary>Gets at samples: of what was built, and of what the mixer puts out.</summary>
static class Listening
{
    public static string BankFile(string name) => Path.Combine(ContentFolder.Built, "AuralisBanks", name + ".bytes");

    public static List<SoundClip> Bank(string name)
    {
        using var zip = ZipFile.OpenRead(BankFile(name));
        return [.. zip.Entries.Select(entry =>
        {
            var file = new MemoryStream();
            using var stream = entry.Open();
            stream.CopyTo(file);
            return SoundClip.Open(file.ToArray(), Path.GetFileNameWithoutExtension(entry.Name));
        })];
    }

    /// <summary>All channels in turn.</summary>
    public static float[] Decode(SoundClip clip)
    {
        clip.Load();
        while (clip.State == SoundClip.LoadState.Loading)
            Thread.Yield();
        var samples = new float[clip.Frames * clip.Channels];
        Assert.True(clip.Read(samples));
        return samples;
    }

    /// <summary>Fills with all that is mixed from now on.</summary>
    public static List<float> Record()
    {
        var heard = new List<float>();
        Mixer.Tap = output => heard.AddRange(output);
        return heard;
    }

    /// <summary>How strongly the original is heard during a fiftieth of a second.</summary>
    public static double GainAt(this List<float> heard, float[] original, double seconds)
    {
        var around = Enumerable.Range((int)(seconds * Mixer.Rate) * 2, Mixer.Rate / 25).ToList();
        return around.Sum(i => heard[i] * original[i]) / around.Sum(i => original[i] * original[i]);
    }
}
