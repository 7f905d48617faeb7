namespace Nerith.Makers.Sounds;

/// <summary>Writes the notes of each part of a song, with small random deviations in time and force.</summary>
sealed class Arranger(Song song)
{
    /// <summary>Beats that differ by less are the same.</summary>
    const double Tolerance = 0.001;

    /// <summary>The force of the levels from silent to full.</summary>
    static readonly float[] forces = [0, 0.44f, 0.54f, 0.64f, 0.75f, 0.87f];

    /// <summary>A part's notes over some sections, timed from the first of them.</summary>
    public List<Note> Arrange(Part part, int middle, int first, int end)
    {
        var notes = new List<Note>();
        var start = 0.0;
        int[]? voicing = null;
        for (var i = first; i < end; i++)
        {
            var section = song.Sections[i];
            if (part.Levels[i] > 0)
            {
                var next = i + 1 < song.Sections.Count ? part.Levels[i + 1] : part.Levels[song.Repeat ?? i];
                var played = new PartInSection(song, i, section, part, middle, start, part.Levels[i], next, i == 0
                    ? 0 : part.Levels[i - 1],
                    new Dice(i * 100 + part.Pattern.Length), notes);
                if (Groove.All.TryGetValue(part.Pattern, out var groove))
                    played.Drum(groove);
                else if (Accompaniment.All.TryGetValue(part.Pattern, out var pattern))
                    voicing = played.Accompany(pattern, voicing);
                else
                    played.Sing(part.Pattern);
            }
            start += section.Length;
        }
        return notes;
    }

    /// <summary>One part in one section.</summary>
    /// <param name="Number">The section's place in the song, from 0.</param>
    /// <param name="Level">How loudly it plays here; Next and Last are its levels in the sections beside this one.</param>
    sealed record PartInSection(
        Song Song, int Number, Section Section, Part Part, int Middle, double Start, int Level, int Next, int Last,
            Dice Dice, List<Note> Notes)
    {
        public int[]? Accompany(Accompaniment pattern, int[]? voicing)
        {
            var steps = (Song.Beats % 3 == 0 ? pattern.Three : pattern.Four).Split(' ');
            var stepLength = (double)Song.Beats / steps.Length;
            var chord = -1;
            var held = ".";
            int[] ladder = [];
            for (var step = 0; step * stepLength < Section.Length - Tolerance; step++)
            {
                var beat = step * stepLength;
                var isNew = chord + 1 < Section.Chords.Count && Section.Chords[chord + 1].Beat <= beat + Tolerance;
                if (isNew)
                {
                    while (chord + 1 < Section.Chords.Count && Section.Chords[chord + 1].Beat <= beat + Tolerance)
                        chord++;
                    voicing = Section.Chords[chord].Chord.Voice(Middle, voicing);
                    ladder = Section.Chords[chord].Chord.Ladder(Middle - 11, 12);
                }
                var sign = steps[step % steps.Length];
                // A held chord is struck again when the harmony changes.
                if (sign == "-" && isNew)
                    sign = held;
                if (sign is "-" or ".")
                    continue;
                held = sign;
                var end = ChordEnd(chord);
                var length = pattern.Rings ? end - beat : Math.Min(end - beat, Held(steps, step, stepLength)) * pattern.Touch;
                int[] pitches = sign switch { "*" => voicing!, ">" => [Lead(chord, ladder[0])], _ => [ladder[sign[0] - '1']] };
                for (var i = 0; i < pitches.Length; i++)
                    // Fingers do not fall together.
                    Play(beat, length, pitches[i], accent: Accent(beat) - (sign == "*" ? 0.06f : 0), delay: i * 0.009);
            }
            return voicing;
        }

        public void Sing(string pattern)
        {
            if (pattern is "counter")
            {
                Counter();
                return;
            }
            var shift = pattern.Count(mark => mark == '^') * 12 - pattern.Count(mark => mark == '_') * 12;
            var isSecond = pattern.StartsWith("thirds");
            if (!isSecond && !pattern.StartsWith("tune"))
                throw new FormatException($"nobody can play \"{pattern}\"; there are tune, thirds, counter, "
                    + string.Join(", ", Accompaniment.All.Keys.Concat(Groove.All.Keys)));
            var mean = Section.Tune.Count > 0 ? Section.Tune.Average(note => note.Pitch) : 0;
            for (var i = 0; i < Section.Tune.Count; i++)
            {
                var (beat, length, pitch) = Section.Tune[i];
                // A tone that is sung again needs a breath between.
                var isRepeated = i + 1 < Section.Tune.Count && Section.Tune[i + 1].Pitch == pitch;
                Play(beat, length * (isRepeated ? 0.85 : 0.98), (isSecond ? Below(pitch, ChordAt(beat)) : pitch) + shift,
                    accent: Accent(beat) * 0.6f + (float)(pitch - mean) * 0.008f + 0.04f);
            }
        }

        public void Drum(Groove groove)
        {
            var bars = (int)Math.Round(Section.Length / (double)Song.Beats);
            for (var bar = 0; bar < bars; bar++)
            {
                var isFilled = bar == bars - 1 && bars >= 4 && groove.Level > -10 && Song.Beats == 4;
                foreach (var (drum, steps) in groove.Lines)
                    Strike(drum, steps, bar * Song.Beats, Song.Beats, isFilled ? 0.5 : 1);
                if (isFilled)
                    foreach (var (drum, steps) in Groove.Fills[Number % Groove.Fills.Length])
                        Strike(drum, steps, bar * Song.Beats + 2, 2, 1);
            }
            if (Level >= 3 && groove.Level > -10 && Level >= Last)
                Play(0, 1, (int)Makers.Sounds.Drum.Crash, 0);
            if (Next > Level || Next == Level && Level >= 4)
                Play(Section.Length - 2.05 / Song.BeatSeconds, 1, (int)Makers.Sounds.Drum.Swell, -0.1f);
        }

        void Strike(Drum drum, string steps, double start, double length, double share)
        {
            for (var i = 0; i < steps.Length * share; i++)
                if (steps[i] != '.')
                    Play(start + length * i / steps.Length, 0.2, (int)drum,
                        steps[i] switch { 'X' => 0.12f, 'x' => 0, _ => -0.2f });
        }

        /// <summary>A second voice in long notes that moves by steps, rather against the melody than with it.</summary>
        void Counter()
        {
            var last = Middle;
            var lastTune = 0;
            for (var beat = 0.0; beat < Section.Length; beat += Song.Beats / 2.0)
            {
                var tune = Section.Tune.LastOrDefault(note => note.Beat <= beat + Tolerance).Pitch;
                var tones = ChordAt(beat).Tones;
                var pitch = Enumerable.Range(Middle - 8, 17).Where(pitch => tones.Contains(pitch % 12)).MinBy(pitch =>
                    Math.Abs(pitch - last)
                    + (pitch % 12 == tune % 12 ? 4 : 0)                     // doubles the melody
                    + ((pitch - last) * (tune - lastTune) > 0 ? 1.5 : 0)    // moves with it
                    + (pitch == last ? 1.2 : 0)                             // stands still
                    + 0.15 * Math.Abs(pitch - Middle));
                if (pitch == last && Notes.Count > 0 && beat > 0)
                    Notes[^1] = Notes[^1] with { Length = Notes[^1].Length + Song.Beats / 2.0 * Song.BeatSeconds };
                else
                    Play(beat, Song.Beats / 2.0 * 0.99, pitch, 0);
                last = pitch;
                lastTune = tune;
            }
        }

        void Play(double beat, double length, int pitch, float accent, double delay = 0)
        {
            // The last two bars already grow or fade towards what comes.
            var near = Math.Clamp(1 - (Section.Length - beat) / (2.0 * Song.Beats), 0, 1) * (Next > 0 ? 0.6 : 0.3);
            var force = forces[Level] + (forces[Next] - forces[Level]) * (float)near + accent + 0.035f * Dice.Bell();
            var time = (Start + beat) * Song.BeatSeconds + delay + 0.005 * Dice.Bell();
            Notes.Add(new Note(Math.Max(0, time), length * Song.BeatSeconds, pitch, Math.Clamp(force, 0.08f, 1)));
        }

        float Accent(double beat) =>
            (beat % Song.Beats) switch { 0 => 0.07f, var b when b == Song.Beats / 2.0 => 0.03f,
                var b when b % 1 == 0 => 0, _ => -0.05f };

        Chord ChordAt(double beat) => Section.Chords.Last(change => change.Beat <= beat + Tolerance).Chord;

        double ChordEnd(int chord) => chord + 1 < Section.Chords.Count ? Section.Chords[chord + 1].Beat : Section.Length;

        static double Held(string[] steps, int step, double length)
        {
            var held = 1;
            while (held < steps.Length && steps[(step + held) % steps.Length] == "-")
                held++;
            return held * length;
        }

        /// <summary>The tone beside the next chord's bass that this chord has, else the key.</summary>
        int Lead(int chord, int bass)
        {
            var next = chord + 1 < Section.Chords.Count ? Section.Chords[chord + 1].Chord : Section.Chords[0].Chord;
            var target = bass - 6 + (next.Bass - (bass - 6) % 12 + 12) % 12;
            if (target == bass)
                return bass - 5;
            var side = Math.Sign(bass - target);
            return Section.Chords[chord].Chord.Tones.Contains((target + side) % 12)
                || !Section.Chords[chord].Chord.Tones.Contains((target + 2 * side) % 12) && Song.Key.Has(target + side)
                    ? target + side
                    : target + 2 * side;
        }

        /// <summary>The second voice of a duet: a third or sixth below, or what the chord offers near it.</summary>
        static int Below(int pitch, Chord chord)
        {
            foreach (var distance in (int[])[3, 4, 5, 8, 9, 7])
                if (chord.Tones.Contains((pitch - distance) % 12))
                    return pitch - distance;
            return pitch - 12;
        }
    }
}
