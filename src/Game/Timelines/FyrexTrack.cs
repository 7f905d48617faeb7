namespace Nerith.Timeline;

/// <summary>
/// Particle effects that are downloaded, and that <see cref="TimelineUtility"/> fetches before the timeline plays.
/// </summary>
public sealed class FyrexTrack : EffectTrack;

public sealed class FyrexClip : EffectClip
{
    /// <summary>As the master data knows the effect.</summary>
    [Authored] public string EffectName { get; set; } = "";

    /// <summary>The effect follows what has this name below its anchor, if there is such a thing.</summary>
    [Authored] public string ChildName { get; set; } = "";

    /// <summary>Whether it keeps its own time, and so goes on while a story waits for the reader.</summary>
    [Authored] public bool RunsFree { get; set; }

    /// <summary>Whether one that runs free begins again when it has ended.</summary>
    [Authored] public bool Loop { get; set; }

    protected override bool Lingers => RunsFree;

    protected override Transform? FindAnchor() =>
        base.FindAnchor() is { } anchor ? (ChildName == "" ? null : anchor.Node.FindBelow(ChildName)?.Transform) ?? anchor : null;

    protected override void Lead(ParticleEffect effect, bool isNew)
    {
        if (!RunsFree)
            base.Lead(effect, isNew);
        else if (isNew || Loop && !effect.IsPlaying)
        {
            effect.Speed = (float)Speed;
            effect.Play();
        }
    }
}

public sealed class FyrexTriggerTrack : EffectTriggerTrack;

public sealed class FyrexTriggerClip : EffectTriggerClip;
