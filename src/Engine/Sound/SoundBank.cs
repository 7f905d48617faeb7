using System.IO.Compression;

namespace Nerith.Engine;

/// <summary>
/// A zip file of sounds that are loaded and unloaded together. Each is found by its file's name without the ending.
/// </summary>
public sealed class SoundBank
{
    static readonly Dictionary<string, SoundBank> banks = [];
    static readonly Dictionary<string, Pending> loading = [];
    readonly Dictionary<string, SoundClip> cues;

    SoundBank(string name, Dictionary<string, SoundClip> cues) => (Name, this.cues) = (name, cues);

    internal static bool IsAnyLoading => loading.Count > 0;

    public string Name { get; }

    public IReadOnlyDictionary<string, SoundClip> Cues => cues;

    /// <summary>
    /// Opens a bank in the background, and replaces one with the same name. A damaged file fails the load.
    /// </summary>
    public static Pending<SoundBank> Load(string name, byte[] file)
    {
        var pending = Pending<SoundBank>.From(Task.Run<SoundBank?>(() => new SoundBank(name, Read(file))));
        loading[name] = pending;
        pending.Finished += done =>
        {
            // The bank may have been unloaded, or loaded again, in the meantime.
            if (loading.GetValueOrDefault(name) != done)
                return;
            loading.Remove(name);
            if (done.Value is { } bank)
                banks[name] = bank;
        };
        return pending;
    }

    /// <summary>Removes a bank. Sounds from it that are playing go on.</summary>
    public static void Unload(string name)
    {
        loading.Remove(name);
        banks.Remove(name);
    }

    public static SoundClip? Find(string bank, string cue) => banks.GetValueOrDefault(bank)?.cues.GetValueOrDefault(cue);

    internal static void UnloadAll()
    {
        banks.Clear();
        loading.Clear();
    }

    static Dictionary<string, SoundClip> Read(byte[] file)
    {
        using var zip = new ZipArchive(new MemoryStream(file));
        var cues = new Dictionary<string, SoundClip>();
        foreach (var entry in zip.Entries)
        {
            var sound = new byte[entry.Length];
            using var stream = entry.Open();
            stream.ReadExactly(sound);
            var cue = Path.GetFileNameWithoutExtension(entry.Name);
            cues[cue] = SoundClip.Open(sound, cue);
        }
        return cues;
    }
}
