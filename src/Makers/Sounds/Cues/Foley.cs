namespace Nerith.Makers.Sounds;

/// <summary>
/// Renders the layers of a short sound. An instance keeps its instruments and must stay on one thread.
/// </summary>
sealed class Foley
{
    /// <summary>
    /// The fewest frames after which a sound that loops begins again, about four seconds; and those before and after
    /// its loop.
    /// </summary>
    const int LeastRound = 188 * VorbisEncoder.Hop, Margin = 16 * VorbisEncoder.Hop;

    /// <summary>Seconds of crossfade between the end and the beginning of a longer sound that loops.</summary>
    const float Overlap = 1;

    /// <summary>
    /// Silent frames at the beginning: the encoder's first block is a long one, which would smear an attack into a
    /// click.
    /// </summary>
    const int Breath = 640;

    const float Ceiling = -4;

    /// <summary>A sound has ended where it stays below this.</summary>
    const float Silence = 0.0006f;

    static readonly Lazy<Hall> room = new(() => new Hall(1.1f));

    readonly Dictionary<string, Instrument> instruments = new()
    {
        ["celesta"] = Bells.Celesta(), ["musicbox"] = Bells.MusicBox(), ["bells"] = Bells.Glockenspiel(), ["chimes"] = Bells.TubularBells(),
        ["marimba"] = Bells.Marimba(), ["harp"] = Strings.Harp(), ["koto"] = Strings.Koto(), ["guitar"] = Strings.Guitar(),
        ["piano"] = Strings.Piano(), ["strings"] = Ensemble.Strings(), ["choir"] = Ensemble.Choir(), ["horns"] = Ensemble.Horns(),
        ["trumpets"] = Ensemble.Trumpets(), ["flute"] = Solo.Flute(), ["oboe"] = Solo.Oboe(), ["cello"] = Solo.Cello()
    };

    /// <param name="loudness">Of its loudest moment, in LUFS.</param>
    /// <param name="hall">How much of the room is heard with it.</param>
    public byte[] Make(IEnumerable<Layer> layers, float loudness, float hall, int seed, bool loops = false)
    {
        var dice = new Dice(seed);
        var played = layers.Select(layer => (Layer: layer, Sound: Trimmed(Play(layer, dice)))).ToList();
        var dry = new Stereo(played.Max(part => Breath + Stereo.At(part.Layer.At) + part.Sound.Length));
        foreach (var (layer, part) in played)
            dry.Add(part, Loudness.Gain(layer.Level - Loudness.Greatest(part)), Breath + Stereo.At(layer.At));

        var sound = hall > 0 ? room.Value.Answer(dry) : new Stereo(dry.Length);
        // Low notes that linger would blur the blows.
        foreach (var channel in sound.Channels)
            Filter.HighPass(220).Apply(channel);
        sound.Scale(hall);
        sound.Add(dry);
        foreach (var channel in sound.Channels)
            Filter.HighPass(30).Apply(channel);
        var round = Math.Max(LeastRound,
            Stereo.At(played.Max(part => part.Layer.Seconds) - Overlap) / VorbisEncoder.Hop * VorbisEncoder.Hop);
        if (loops)
            sound = Wound(sound, round);
        sound.Scale(Loudness.Gain(loudness - Loudness.Greatest(sound)));
        Limiter.Apply(sound, Ceiling);
        return loops ? BankWriter.Vorbis(sound, (Margin, Margin + round)) : BankWriter.Vorbis(Trimmed(sound));
    }

    Stereo Play(Layer layer, Dice dice)
    {
        const float ringsOn = 2;
        var isGrain = Sources.Grains.TryGetValue(layer.Source, out var grain);
        var sound = Stereo.OfSeconds(layer.Seconds * 1.3f + layer.Every * layer.Count * layer.Pitches.Count + ringsOn);
        for (var i = 0; i < layer.Count; i++)
        {
            if (isGrain)
            {
                var share = (i + dice.Value()) / layer.Count;
                var pitch = layer.PitchAt(share) * MathF.Pow(2, 0.5f * dice.Noise());
                var strength = MathF.Sqrt(layer.StrengthAt(share * layer.Seconds)) * (0.3f + dice.Value());
                sound.Add(grain!(pitch, dice), strength, Stereo.At(share * layer.Seconds), side: 0.8f * dice.Noise());
            }
            else if (Sources.Single.TryGetValue(layer.Source, out var source))
                sound.Add(source(layer, dice), 1 - 0.25f * (i % 2), Stereo.At(i * layer.Every), side: 0);
            else
                PlayNotes(layer, i * layer.Pitches.Count, sound);
        }
        return sound;
    }

    void PlayNotes(Layer layer, int first, Stereo into)
    {
        var instrument = instruments.GetValueOrDefault(layer.Source) ?? throw new FormatException(
            $"nothing is called \"{layer.Source}\"; there are "
            + string.Join(", ", [.. Sources.Single.Keys, .. Sources.Grains.Keys, .. instruments.Keys]));
        for (var i = 0; i < layer.Pitches.Count; i++)
        {
            // In a run each note makes way for the next; the last one, and all of a chord, have the layer's time.
            var length = layer.Every > 0 && i < layer.Pitches.Count - 1 ? layer.Every : layer.Seconds;
            instrument.Play(new Note((first + i) * layer.Every, length, Sources.NearestNote(layer.Pitches[i]), 0.6f), into);
        }
    }

    /// <summary>
    /// Lays all that sounds beyond a round onto its beginning, and lets the whole fade in before the loop.
    /// </summary>
    static Stereo Wound(Stereo sound, int round)
    {
        var wound = new Stereo(Margin + round + Margin);
        for (var at = -(sound.Length / round + 1) * round; at < wound.Length; at += round)
            wound.Add(sound, 1, at);
        foreach (var channel in wound.Channels)
            for (var i = 0; i < Margin / 2; i++)
                channel[i] *= 2f * i / Margin;
        return wound;
    }

    /// <summary>Cuts off the silence at the end of a sound, and fades out what is then its end.</summary>
    static Stereo Trimmed(Stereo sound)
    {
        var end = sound.Length;
        while (end > 1 && MathF.Abs(sound.Left[end - 1]) + MathF.Abs(sound.Right[end - 1]) < Silence)
            end--;
        var trimmed = sound.Cut(0, end);
        foreach (var channel in trimmed.Channels)
            for (var i = 0; i < end / 10; i++)
                channel[end - 1 - i] *= 10f * i / end;
        return trimmed;
    }
}
