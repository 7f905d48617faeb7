namespace Nerith.Timeline;

/// <summary>
/// Plays downloaded particle effects. <see cref="TimelineUtility"/> loads them before the timeline starts.
/// </summary>
public sealed class FyrexTrack : EffectTrack;

public sealed class FyrexClip : EffectClip
{
    /// <summary>Name of the effect in the master data.</summary>
    [Authored] public string EffectName { get; set; } = "";

    /// <summary>
    /// Name of a node below the anchor that the effect follows. If there is none, it follows the anchor itself.
    /// </summary>
    [Authored] public string ChildName { get; set; } = "";

    /// <summary>
    /// Whether the effect runs independently of the timeline, and so continues while a story waits for the player.
    /// </summary>
    [Authored] public bool RunsFree { get; set; }

    /// <summary>Whether an effect that runs independently is repeated.</summary>
    [Authored] public bool Loop { get; set; }

    protected override bool Lingers => RunsFree;

    protected override Transform? FindAnchor()
    {
        var anchor = base.FindAnchor();
        if (anchor is null || ChildName == "")
            return anchor;
        return anchor.Node.FindBelow(ChildName)?.Transform ?? anchor;
    }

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
