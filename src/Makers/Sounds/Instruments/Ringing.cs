namespace Nerith.Makers.Sounds;

/// <summary>
/// An instrument whose notes ring by themselves once they are struck or plucked, and are damped when they end.
/// Notes of the same pitch and about the same force sound from the same recording, of which there are a few.
/// </summary>
sealed class Ringing(Func<int, float, Dice, float[]> strike, float damping = 0.12f, float width = 0.35f) : Instrument
{
    const int Forces = 5, Recordings = 2;
    readonly Dictionary<(int, int, int), float[]> recordings = [];
    int turn;

    public override void Play(Note note, Stereo into)
    {
        var force = Math.Clamp((int)(note.Force * Forces), 0, Forces - 1);
        var key = (note.Pitch, force, turn++ % Recordings);
        if (!recordings.TryGetValue(key, out var ring))
            recordings[key] = ring = strike(note.Pitch, (force + 0.5f) / Forces,
                new Dice(note.Pitch * 64 + force * 8 + key.Item3));

        // Low notes sound from the left, as their strings lie.
        var side = Math.Clamp((note.Pitch - 62) / 30f, -1, 1) * width;
        var level = note.Level;
        var held = Math.Min(Stereo.At(note.Length), ring.Length);
        into.Add(ring.AsSpan(0, held), level, Stereo.At(note.Start), side);

        var tail = ring[held..Math.Min(ring.Length, held + Stereo.At(damping * 2))];
        var fade = MathF.Exp(-5 / (damping * Stereo.Rate));
        var gain = 1f;
        foreach (ref var sample in tail.AsSpan())
        {
            gain *= fade;
            sample *= gain;
        }
        into.Add(tail, level, Stereo.At(note.Start) + held, side);
    }
}
