namespace Nerith.World.Sounds;

/// <summary>A seat in the hall.</summary>
/// <param name="Middle">The pitch around which it accompanies.</param>
/// <param name="Side">From -1, left, to 1.</param>
/// <param name="Far">How much of the hall is heard with it.</param>
sealed record Player(Func<Instrument> Instrument, int Middle, float Side, float Far)
{
    public static readonly IReadOnlyDictionary<string, Player> All = new Dictionary<string, Player>
    {
        ["guitar"] = new(Strings.Guitar, 57, -0.25f, 0.16f),
        ["koto"] = new(Strings.Koto, 64, 0.3f, 0.22f),
        ["harp"] = new(Strings.Harp, 62, -0.35f, 0.3f),
        ["piano"] = new(Strings.Piano, 59, 0, 0.2f),
        ["bass"] = new(Strings.Bass, 40, 0, 0.05f),
        ["strings"] = new(Ensemble.Strings, 62, 0, 0.32f),
        ["cellos"] = new(Ensemble.Strings, 48, 0.25f, 0.3f),
        ["basses"] = new(Ensemble.Strings, 41, 0.2f, 0.25f),
        ["choir"] = new(Ensemble.Choir, 65, 0, 0.4f),
        ["pad"] = new(Ensemble.Pad, 60, 0, 0.3f),
        ["horns"] = new(Ensemble.Horns, 57, -0.2f, 0.4f),
        ["trumpets"] = new(Ensemble.Trumpets, 67, 0.2f, 0.34f),
        ["flute"] = new(Solo.Flute, 74, -0.15f, 0.3f),
        ["oboe"] = new(Solo.Oboe, 70, 0.15f, 0.28f),
        ["violin"] = new(Solo.Violin, 72, -0.2f, 0.3f),
        ["cello"] = new(Solo.Cello, 52, 0.2f, 0.28f),
        ["celesta"] = new(Bells.Celesta, 76, 0.35f, 0.32f),
        ["musicbox"] = new(Bells.MusicBox, 76, 0.1f, 0.3f),
        ["bells"] = new(Bells.Glockenspiel, 79, 0.35f, 0.35f),
        ["chimes"] = new(Bells.TubularBells, 62, -0.4f, 0.4f),
        ["marimba"] = new(Bells.Marimba, 66, 0.25f, 0.2f),
        ["drums"] = new(() => new Drums(), 0, 0, 0.1f)
    };
}

/// <summary>Lets the players play a song, and brings them into balance.</summary>
sealed class Orchestra
{
    /// <summary>Seconds after which nothing is heard any more of what was before.</summary>
    const double Settled = 4;

    /// <summary>What every piece is brought to: loudness in LUFS, and decibels that no peak exceeds.</summary>
    const float Loud = -16, Ceiling = -1.5f;

    static readonly Lazy<Hall> hall = new(() => new Hall());

    /// <summary>The frames between which the music repeats; nothing for a song that ends.</summary>
    public readonly record struct Loop(int From, int To);

    public static (Stereo Sound, Loop? Loop) Play(Song song)
    {
        var (sound, loop) = Mix(song);
        Master(sound);
        return (sound, loop);
    }

    /// <summary>All parts in the hall, in their balance but at no certain loudness yet.</summary>
    public static (Stereo Sound, Loop? Loop) Mix(Song song)
    {
        var beat = song.BeatSeconds;
        var split = song.Repeat ?? song.Sections.Count;
        var lead = song.Sections.Take(split).Sum(section => section.Length) * beat;
        var round = song.Sections.Skip(split).Sum(section => section.Length) * beat;
        var (from, to) = song.Loop ?? (lead == 0 ? 0 : lead + Settled, lead == 0 ? round : lead + Settled + round);
        if (lead > 0 && from - lead < Settled - 1)
            throw new FormatException($"the music before the repetition lasts {lead:0.0} s, but the loop begins at {from:0.0} s; {Settled - 1} s must lie between");

        var total = Stereo.At(song.Repeat is null ? lead + 5 : to);
        var (dry, wet) = (new Stereo(total), new Stereo(total));
        var arranger = new Arranger(song);
        foreach (var part in song.Parts)
        {
            var player = Player.All.GetValueOrDefault(part.Player) ?? throw new FormatException($"there is no player \"{part.Player}\"; there are {string.Join(", ", Player.All.Keys)}");
            var instrument = player.Instrument();
            var (opening, repeated) = (Perform(0, split, lead), Perform(split, song.Sections.Count, round));
            var gain = Balance(part, opening.Length > repeated.Length ? opening : repeated);
            Seat(opening, player.Side, gain);
            Seat(repeated, player.Side, gain);
            foreach (var (track, share) in ((Stereo, float)[])[(dry, 1 - player.Far / 2), (wet, player.Far)])
            {
                track.Add(opening, share);
                for (var start = lead; round > 0 && start < to; start += round)
                    track.Add(repeated, share, Stereo.At(start));
                // Where nothing comes before it, the end of the round is already heard at the beginning.
                if (round > 0 && lead == 0)
                    track.Add(repeated, share, Stereo.At(from) - Stereo.At(to));
            }

            Stereo Perform(int first, int end, double seconds)
            {
                var sound = Stereo.OfSeconds(first == end ? 0 : seconds + Settled);
                foreach (var note in arranger.Arrange(part, player.Middle, first, end))
                    instrument.Play(note, sound);
                return sound;
            }
        }
        dry.Add(hall.Value.Answer(wet));
        return (dry, song.Repeat is null ? null : new Loop(Stereo.At(from), Stereo.At(to)));
    }

    /// <summary>Brings a part to the loudness that its task asks for, whatever instrument has it.</summary>
    static float Balance(Part part, Stereo sound)
    {
        var task = Groove.All.TryGetValue(part.Pattern, out var groove) ? groove.Level
            : Figure.All.TryGetValue(part.Pattern, out var figure) ? figure.Level
            : part.Pattern.StartsWith("tune") ? -2 : part.Pattern.StartsWith("thirds") ? -7 : -9;
        return MathF.Pow(10, (-20 + task + (part.Levels.Max() - 4) * 1.5f - Loudness.Of(sound)) / 20);
    }

    static void Seat(Stereo sound, float side, float gain)
    {
        for (var i = 0; i < sound.Length; i++)
        {
            sound.Left[i] *= gain * MathF.Min(1, 1 - side);
            sound.Right[i] *= gain * MathF.Min(1, 1 + side);
        }
    }

    static void Master(Stereo sound)
    {
        foreach (var channel in (float[][])[sound.Left, sound.Right])
            Filter.HighPass(28).Apply(channel);
        // The limiter takes a little of the loudness away again.
        for (var pass = 0; pass < 2; pass++)
        {
            sound.Scale(MathF.Pow(10, (Loud - Loudness.Of(sound)) / 20));
            Limiter.Apply(sound, Ceiling);
        }
    }
}
