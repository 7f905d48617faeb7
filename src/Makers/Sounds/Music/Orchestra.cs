namespace Nerith.Makers.Sounds;

/// <summary>Renders a song: plays all parts, balances them, and adds the hall.</summary>
static class Orchestra
{
    /// <summary>Seconds after which nothing is heard any more of what was before.</summary>
    const double Settled = 4;

    /// <summary>The loudness of every piece in LUFS, and its peak level in decibels.</summary>
    const float Loud = -24, Ceiling = -2.8f;

    static readonly Lazy<Hall> hall = new(() => new Hall());

    /// <summary>
    /// Renders a song. <c>Loop</c> holds the frames between which it repeats; null for a song that ends.
    /// </summary>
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
            throw new FormatException(
                $"the loop must begin {Settled - 1} s after the repeated music, which begins at {lead / Stereo.Rate} s");

        var opening = new Stretch(0, split, lead);
        var repeated = new Stretch(split, song.Sections.Count, round);
        var arranger = new Arranger(song);
        var instruments = new Dictionary<Func<Instrument>, Instrument>();
        foreach (var part in song.Parts)
        {
            var musician = Musician.All.Named(part.Player, "player");
            var instrument = instruments.GetValueOrDefault(musician.Instrument)
                ?? (instruments[musician.Instrument] = musician.Instrument());
            foreach (var stretch in (Stretch[])[opening, repeated])
                stretch.Perform(instrument, arranger.Arrange(part, musician.Middle, stretch.First, stretch.End));
            var isRepeated = part.Levels.Skip(split).Any(level => level > 0);
            var gain = Balance(part, isRepeated ? repeated.Part : opening.Part);
            opening.Seat(musician, gain);
            repeated.Seat(musician, gain);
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

        /// <summary>The sound of the part that was rendered last.</summary>
        public Stereo Part { get; } = Room(frames);

        public void Perform(Instrument instrument, List<Note> notes)
        {
            Array.Clear(Part.Left);
            Array.Clear(Part.Right);
            notes.ForEach(note => instrument.Play(note, Part));
        }

        public void Seat(Musician musician, float gain)
        {
            dry.Add(Part, gain * (1 - musician.Far / 2), side: musician.Side);
            wet.Add(Part, gain * musician.Far, side: musician.Side);
        }

        public Stereo InHall()
        {
            var sound = hall.Value.Answer(wet);
            // Low notes that linger would blur the chords.
            foreach (var channel in sound.Channels)
                Filter.HighPass(250).Apply(channel);
            sound.Add(dry);
            return sound;
        }

        static Stereo Room(int frames) => new(frames == 0 ? 0 : frames + Stereo.At(Settled));
    }

    /// <summary>Brings a part to the loudness that its task asks for, whatever instrument has it.</summary>
    static float Balance(Part part, Stereo sound)
    {
        return Loudness.Gain(-20 + LevelOf(part.Pattern) + (part.Levels.Max() - 4) * 1.5f - Loudness.Of(sound));
    }

    /// <summary>Decibels of a pattern against the other parts.</summary>
    static float LevelOf(string pattern)
    {
        if (Groove.All.TryGetValue(pattern, out var groove))
            return groove.Level;
        if (Accompaniment.All.TryGetValue(pattern, out var accompaniment))
            return accompaniment.Level;
        if (pattern.StartsWith("tune"))
            return -2;
        return pattern.StartsWith("thirds") ? -7 : -9;
    }

    static void Master(Stereo sound)
    {
        foreach (var channel in sound.Channels)
        {
            Filter.HighPass(28).Apply(channel);
            // So many parts in the middle add up to a box; the air above them is thin.
            Filter.Peak(340, 0.8, -3).Apply(channel);
            Filter.Peak(4200, 0.5, 4).Apply(channel);
        }
        // The limiter takes a little of the loudness away again.
        for (var pass = 0; pass < 2; pass++)
        {
            sound.Scale(Loudness.Gain(Loud - Loudness.Of(sound)));
            Limiter.Apply(sound, Ceiling);
        }
    }
}
