namespace Nerith.Engine;

public class EffectTrack : Track<EffectClip>
{
    protected internal override void Process(TrackFrame frame)
    {
        // Ended clips come first, because the active one may use the same effect.
        for (var i = 0; i < Clips.Count; i++)
            if (!Clips[i].IsActive)
                Clips[i].Release();
        base.Process(frame);
    }

    protected internal override void End()
    {
        var isPlayedOut = Director is { } director && director.Time >= director.Duration;
        foreach (var clip in Clips)
            clip.Release(mayRunOut: isPlayedOut);
    }
}

/// <summary>Shows an effect at the exact time of the timeline, whether that plays, holds or jumps.</summary>
public class EffectClip : TrackClip
{
    ParticleEffect? led;

    [Authored] public Exposed<ParticleEffect> Effect { get; set; }

    /// <summary>The transform that the effect follows; null leaves it where it is.</summary>
    [Authored] public Exposed<Transform>? Anchor { get; set; }

    /// <summary>The effect's place in its anchor's space.</summary>
    [Authored] public Vector3 Offset { get; set; }

    /// <summary>The effect's angles in its anchor's space, in degrees.</summary>
    [Authored] public Vector3 AngleOffset { get; set; }

    [Authored] public bool FollowsPosition { get; set; } = true;
    [Authored] public bool FollowsRotation { get; set; } = true;

    /// <summary>Whether the last particles live on when the timeline ends within the clip.</summary>
    [Authored] public bool RunsOut { get; set; }

    protected internal override void Process(TrackFrame frame)
    {
        if (Effect.In(Director) is not { } effect)
            return;
        Lead(effect, isNew: led != effect);
        led = effect;
        if (FindAnchor() is not { } anchor)
            return;
        if (FollowsPosition)
            effect.Transform.Position = anchor.ToWorld(Offset);
        if (FollowsRotation)
            effect.Transform.Rotation = anchor.Rotation * Angles.ToRotation(AngleOffset);
    }

    /// <summary>Whether the last particles live on wherever the clip is left.</summary>
    protected virtual bool Lingers => false;

    protected virtual Transform? FindAnchor() => Anchor?.In(Director);

    /// <summary>Sets the effect to the time of the timeline.</summary>
    protected virtual void Lead(ParticleEffect effect, bool isNew)
    {
        if (isNew || !effect.IsPlaying)
            effect.Play();
        effect.IsPaused = true;
        effect.Frame = (float)(Time * ParticleEffect.FrameRate);
    }

    internal void Release(bool mayRunOut = false)
    {
        led.Alive()?.Stop(hide: !(Lingers || mayRunOut && RunsOut));
        led.Alive()?.IsPaused = false;
        led = null;
    }
}

/// <summary>Sets off a trigger of an effect when playback reaches the clip.</summary>
public class EffectTriggerClip : TrackClip
{
    [Authored] public Exposed<ParticleEffect> Effect { get; set; }

    [Authored] public int Trigger { get; set; } = 1;

    protected internal override void Enter() => Effect.In(Director)?.Kick(Trigger);
}

public class EffectTriggerTrack : Track<EffectTriggerClip>;
