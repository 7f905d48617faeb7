using Nerith.Effect;

namespace Nerith.Timeline;

/// <summary>Holds the effects that a timeline names in memory, so that none comes late.</summary>
public sealed class TimelineUtility : IDisposable
{
    readonly EffectResourcesManager resources = EffectResourcesManager.Instance;
    readonly List<string> names;
    readonly IDisposable loading;
    readonly Director director;

    public TimelineUtility(Director director)
    {
        this.director = director;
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

    /// <summary>Switches on what has a name among the "Effects" below the director.</summary>
    public void ActivateEffectInSkillPrefab(string name)
    {
        foreach (var effect in director.Node.Find("Effects")?.Children ?? [])
            effect.ActiveSelf |= effect.Name == name;
    }

    public void Dispose()
    {
        loading.Dispose();
        names.ForEach(resources.Release);
        names.Clear();
    }
}
