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
static class Orchestra
{
    /// <summary>Seconds after which nothing is heard any more of what was before.</summary>
    const double Settled = 4;

    /// <summary>What every piece is brought to: loudness in LUFS, and decibels that no peak exceeds.</summary>
    const float Loud = -16, Ceiling = -2.8f;

    static readonly Lazy<Hall> hall = new(() => new Hall());

    /// <summary>The sound, and the frames between which it repeats; none for a song that ends.</summary>
    public static (Stereo Sound, (int From, int To)? Loop) Play(Song song)
    {
        var split = song.Repeat ?? song.Sections.Count;
        // The tempo gives way by a hair, so that the encoder meets both ends of the loop alike and leaves no seam.
        var frames = song.Sections.Skip(split).Sum(section => section.Length) * song.BeatSeconds * Stereo.Rate;
        var round = (int)Math.Round(frames / VorbisEncoder.Hop) * VorbisEncoder.Hop;
        if (round > 0)
            song = song with { Tempo = song.Tempo * frames / round };
        var lead = Stereo.At(song.Sections.Take(split).Sum(section => section.Length) * song.BeatSeconds);
        // The loop begins where nothing is heard any more of what comes only once.
        var from = song.Loop is { } loop ? Stereo.At(loop.From) : lead + Stereo.At(Settled);
        if (from - lead < Stereo.At(Settled - 1))
            throw new FormatException($"the loop must begin {Settled - 1} s after the repeated music, which begins at {lead / Stereo.Rate} s");

        var (opening, repeated) = (new Stretch(0, split, lead), new Stretch(split, song.Sections.Count, round));
        var arranger = new Arranger(song);
        var instruments = new Dictionary<Func<Instrument>, Instrument>();
        foreach (var part in song.Parts)
        {
            var player = Player.All.GetValueOrDefault(part.Player)
                ?? throw new FormatException($"there is no player \"{part.Player}\"; there are {string.Join(", ", Player.All.Keys)}");
            var instrument = instruments.GetValueOrDefault(player.Instrument) ?? (instruments[player.Instrument] = player.Instrument());
            foreach (var stretch in (Stretch[])[opening, repeated])
                stretch.Perform(instrument, arranger.Arrange(part, player.Middle, stretch.First, stretch.End));
            var isRepeated = part.Levels.Skip(split).Any(level => level > 0);
            var gain = Balance(part, isRepeated ? repeated.Part : opening.Part);
            opening.Seat(player, gain);
            repeated.Seat(player, gain);
        }

        var sound = new Stereo(from + round + 4 * VorbisEncoder.Hop);
        sound.Add(opening.InHall());
        var again = repeated.InHall();
        for (var start = lead; round > 0 && start < sound.Length; start += round)
            sound.Add(again, 1, start);
        Master(sound);
        return (sound, round > 0 ? (from, from + round) : null);
    }

    /// <summary>Sections that are played in one go, with the time that their last notes need to fade.</summary>
    sealed class Stretch(int first, int end, int frames)
    {
        readonly Stereo dry = Room(frames);
        readonly Stereo wet = Room(frames);

        public int First => first;

        public int End => end;

        /// <summary>What the latest player has played.</summary>
        public Stereo Part { get; } = Room(frames);

        public void Perform(Instrument instrument, List<Note> notes)
        {
            Array.Clear(Part.Left);
            Array.Clear(Part.Right);
            notes.ForEach(note => instrument.Play(note, Part));
        }

        public void Seat(Player player, float gain)
        {
            dry.Add(Part, gain * (1 - player.Far / 2), side: player.Side);
            wet.Add(Part, gain * player.Far, side: player.Side);
        }

        public Stereo InHall()
        {
            var sound = hall.Value.Answer(wet);
            sound.Add(dry);
            return sound;
        }

        static Stereo Room(int frames) => new(frames == 0 ? 0 : frames + Stereo.At(Settled));
    }

    /// <summary>Brings a part to the loudness that its task asks for, whatever instrument has it.</summary>
    static float Balance(Part part, Stereo sound)
    {
        var task = Groove.All.TryGetValue(part.Pattern, out var groove) ? groove.Level
            : Figure.All.TryGetValue(part.Pattern, out var figure) ? figure.Level
            : part.Pattern.StartsWith("tune") ? -2 : part.Pattern.StartsWith("thirds") ? -7 : -9;
        return MathF.Pow(10, (-20 + task + (part.Levels.Max() - 4) * 1.5f - Loudness.Of(sound)) / 20);
    }

    static void Master(Stereo sound)
    {
        foreach (var channel in sound.Channels)
            Filter.HighPass(28).Apply(channel);
        // The limiter takes a little of the loudness away again.
        for (var pass = 0; pass < 2; pass++)
        {
            sound.Scale(MathF.Pow(10, (Loud - Loudness.Of(sound)) / 20));
            Limiter.Apply(sound, Ceiling);
        }
    }
}
