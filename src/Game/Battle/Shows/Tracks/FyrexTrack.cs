using Nerith.Effect;

namespace Nerith.SkillSystem;

/// <summary>
/// Particle effects that are downloaded, and that <see cref="TimelineUtility"/> fetches before the timeline plays.
/// </summary>
public sealed class FyrexTrack : EffectTrack;

public sealed class FyrexClip : EffectClip
{
    /// <summary>As the master data knows the effect.</summary>
    [Authored] public string EffectName { get; set; } = "";
}

public sealed class FyrexTriggerTrack : EffectTriggerTrack;

public sealed class FyrexTriggerClip : EffectTriggerClip;

/// <summary>Holds the effects that a timeline names in memory, so that none comes late.</summary>
public sealed class TimelineUtility : IDisposable
{
    readonly EffectResourcesManager resources = EffectResourcesManager.Instance;
    readonly List<string> names;
    readonly IDisposable loading;

    public TimelineUtility(Director director)
    {
        var clips = director.Asset?.Outputs.SelectMany(track => track.Clips).OfType<FyrexClip>() ?? [];
        names = [.. clips.Select(clip => clip.EffectName).Where(name => name != "").Distinct()];
        foreach (var name in names)
        {
            resources.GetResourceData(name);
            resources.Reference(name);
        }
        loading = resources.PreloadBin(names).Subscribe(static _ => { }, _ => IsReady = true);
    }

    /// <summary>Whether all have come, or have failed to.</summary>
    public bool IsReady { get; private set; }

    public void Dispose()
    {
        loading.Dispose();
        names.ForEach(resources.Release);
        names.Clear();
    }
}
