using Nerith.Effect;

namespace Nerith.Timeline;

/// <summary>Loads the effects of a timeline in advance, and releases them when it is disposed.</summary>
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

    /// <summary>Whether loading has ended, successfully or not.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Activates the child of "Effects" below the director with this name.</summary>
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
