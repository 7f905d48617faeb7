namespace Nerith.Engine;

public sealed class EffectTrack : Track<EffectClip>
{
    protected internal override void Process(TrackFrame frame)
    {
        // First what is over: the clip that is active may use the same effect.
        for (var i = 0; i < Clips.Count; i++)
            if (!Clips[i].IsActive)
                Clips[i].Release();
        base.Process(frame);
    }

    protected internal override void End()
    {
        foreach (var clip in Clips)
            clip.Release();
    }
}

/// <summary>Shows an effect at the very frame at which the timeline stands, whether that plays, holds or jumps.</summary>
public sealed class EffectClip : TrackClip
{
    ParticleEffect? led;

    [Authored] public Exposed<ParticleEffect> Effect { get; set; }

    /// <summary>What the effect follows; without, it stays where it is.</summary>
    [Authored] public Exposed<Transform>? Anchor { get; set; }

    /// <summary>Where it stands in its anchor's space.</summary>
    [Authored] public Vector3 Offset { get; set; }

    protected internal override void Process(TrackFrame frame)
    {
        if (Effect.In(Director) is not { } effect)
            return;
        if (led != effect || !effect.IsPlaying)
        {
            led = effect;
            effect.Play();
        }
        // The timeline is its clock.
        effect.IsPaused = true;
        effect.Frame = (float)(Time * ParticleEffect.FrameRate);
        if (Anchor?.In(Director) is { } anchor)
            (effect.Transform.Position, effect.Transform.Rotation) = (anchor.ToWorld(Offset), anchor.Rotation);
    }

    internal void Release()
    {
        led.Alive()?.Stop();
        led = null;
    }
}

/// <summary>Kicks a trigger of an effect when playback comes to it.</summary>
public sealed class EffectTriggerClip : TrackClip
{
    [Authored] public Exposed<ParticleEffect> Effect { get; set; }

    [Authored] public int Trigger { get; set; } = 1;

    protected internal override void Enter() => Effect.In(Director)?.Kick(Trigger);
}

public sealed class EffectTriggerTrack : Track<EffectTriggerClip>;
