namespace Nerith.Makers.Sounds;

/// <summary>Something that can be played.</summary>
abstract class Instrument
{
    /// <summary>Adds a note to the sound in which it is played.</summary>
    public abstract void Play(Note note, Stereo into);

    /// <summary>A resonance: 1 at its frequency, less the more octaves away.</summary>
    protected static float Hill(float frequency, float middle, float width)
    {
        var away = MathF.Log2(frequency / middle) / width;
        return MathF.Exp(-away * away);
    }
}
