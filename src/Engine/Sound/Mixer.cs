namespace Nerith.Engine;

/// <summary>
/// Mixes all sounds. With <see cref="Speakers"/> open it runs at their pace; without them it follows the game's frames,
/// so that sounds take their time and end as if they were heard.
/// </summary>
public static class Mixer
{
    /// <summary>Frames a second of everything that is mixed.</summary>
    public const int Rate = 48000;

    /// <summary>
    /// The frames over which a change of volume is spread: few enough to sound immediate, and enough not to click.
    /// </summary>
    internal const int Soft = 256;

    /// <summary>The lock that is held while a block is mixed, and by whoever changes sounds.</summary>
    internal static readonly Lock Gate = new();

    const int Block = 256;
    static readonly List<PlayingSound> sounds = [];
    static readonly List<PlayingSound> ended = [];
    static readonly Ramp[] buses = [new(1), new(1), new(1)];
    static readonly float[] silentOutput = new float[Block * 2];
    static double owed;

    /// <summary>Receives the mixed frames, left and right in turn, on the thread that mixes them.</summary>
    public static Action<ReadOnlySpan<float>>? Tap { get; set; }

    /// <summary>Seconds of sound that have been mixed so far.</summary>
    public static double Now
    {
        get
        {
            lock (Gate)
                return (double)Clock / Rate;
        }
    }

    internal static long Clock { get; private set; }

    /// <summary>Whether anybody hears what is mixed. Otherwise sounds only take their time, and none is decoded.</summary>
    internal static bool IsHeard => Speakers.AreOpen || Tap is not null;

    /// <summary>Starts a clip. Null loops it as the clip itself says.</summary>
    /// <param name="at">The time on the mixer's clock at which it starts; at once when that is past.</param>
    public static PlayingSound Play(SoundClip clip, SoundBus bus = SoundBus.Effects, float volume = 1,
        bool? loop = null, double at = 0)
    {
        var sound = new PlayingSound(clip, bus, volume, loop ?? clip.IsLooping, (long)Math.Round(at * Rate));
        lock (Gate)
            sounds.Add(sound);
        return sound;
    }

    public static void SetVolume(SoundBus bus, float volume)
    {
        lock (Gate)
            buses[(int)bus].To(volume, Clock, Soft);
    }

    /// <summary>Makes several changes at the same moment: nothing is mixed meanwhile.</summary>
    public static void Together(Action changes)
    {
        lock (Gate)
            changes();
    }

    /// <summary>Ends every sound without raising events, and resets the volumes of all buses.</summary>
    internal static void Reset()
    {
        lock (Gate)
        {
            sounds.ForEach(static sound => sound.Release());
            sounds.Clear();
            ended.Clear();
            Array.Fill(buses, new Ramp(1));
            Clock = 0;
            owed = 0;
            Tap = null;
        }
        SoundBank.UnloadAll();
    }

    /// <summary>Writes the next frames, left and right in turn.</summary>
    internal static void Mix(Span<float> output)
    {
        output.Clear();
        lock (Gate)
        {
            for (var done = 0; done < output.Length;)
            {
                var block = output.Slice(done, Math.Min(Block * 2, output.Length - done));
                for (var i = 0; i < sounds.Count; i++)
                    if (!sounds[i].Mix(block, Clock, buses[(int)sounds[i].Bus]))
                    {
                        sounds[i].Release();
                        ended.Add(sounds[i]);
                        sounds.RemoveAt(i--);
                    }
                Clock += block.Length / 2;
                done += block.Length;
            }
        }
        if (IsHeard)
            Limit(output);
        Tap?.Invoke(output);
    }

    /// <summary>
    /// Without speakers, mixes as much as the last frame lasted. Then raises the events of sounds that have ended.
    /// </summary>
    internal static void Step()
    {
        if (!Speakers.AreOpen)
            for (owed += Time.UnscaledDelta * (double)Rate; owed >= 1;)
            {
                var frames = Math.Min((int)owed, Block);
                owed -= frames;
                Mix(silentOutput.AsSpan(0, frames * 2));
            }
        TellEnds();
    }

    static void TellEnds()
    {
        while (true)
        {
            PlayingSound sound;
            lock (Gate)
            {
                if (ended.Count == 0)
                    return;
                sound = ended[0];
                ended.RemoveAt(0);
            }
            sound.TellEnd();
        }
    }

    /// <summary>
    /// Leaves samples as they are up to a limit, and compresses louder ones smoothly so that they never clip.
    /// </summary>
    static void Limit(Span<float> output)
    {
        const float knee = 0.9f, room = 1 - knee;
        foreach (ref var value in output)
        {
            var level = MathF.Abs(value);
            if (level > knee)
                value = MathF.CopySign(knee + room * MathF.Tanh((level - knee) / room), value);
        }
    }
}

/// <summary>The kinds of sound, each with a volume of its own.</summary>
public enum SoundBus { Effects, Music, Voices }
