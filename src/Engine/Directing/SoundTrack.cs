using System.ComponentModel;

namespace Nerith.Engine;

public sealed class SoundTrack : Track<SoundTrackClip>;

/// <summary>
/// Plays a sound while the timeline stands within the clip, as loud as the clip's weight. It pauses with the timeline.
/// </summary>
public sealed class SoundTrackClip : TrackClip
{
    PlayingSound? sound;

    [Authored] public SoundClip Sound { get; set; } = null!;
    [Authored, DefaultValue(SoundBus.Effects)] public SoundBus Bus { get; set; }
    [Authored, DefaultValue(1f)] public float Volume { get; set; } = 1;

    /// <summary>Whether the sound goes on after the clip.</summary>
    [Authored, DefaultValue(false)] public bool RingsOn { get; set; }

    protected internal override void Enter()
    {
        sound = Mixer.Play(Sound, Bus, Volume * Weight);
        if (Time > 0)
            sound.Position = Time;
    }

    protected internal override void Process(TrackFrame frame)
    {
        sound?.Volume = Volume * Weight;
        sound?.IsPaused = frame.Delta == 0 && Time > 0;
    }

    protected internal override void Exit()
    {
        if (!RingsOn)
            sound?.Stop(0.05);
        sound = null;
    }
}
