/*
 * Keeps a list of entries, each with a prefab, at most one living copy and a trigger. PlayEffect
 * makes the copy and runs PlayEffectCore, which loads the effect, starts it, watches it frame by
 * frame and has StopEffect remove it at the end. Callers and the routine both address an entry by
 * its index, so entries must not move while in use.
 */
namespace Nerith.SkillSystem.Fyrex;

/// <summary>Plays effects of a list one by one, each as one copy that goes when the effect has ended.</summary>
public sealed class FyrexLevelEditor : Component
{
    /// <summary>Where the copies appear, in the world.</summary>
    public Vector3 Origin { get; set; }

    public List<FyrexViewData?> fyrexViewList { get; } = [];

    public int FyrexViewDataCount => fyrexViewList.Count;

    /// <summary>
    /// Null when the entry is empty or its prefab is not loaded or no longer alive. An index
    /// outside the list throws.
    /// </summary>
    public ParticleEffect? GetFyrexPrefabData(int index) =>
        fyrexViewList[index]?.fyrexPrefab.Alive()?.Get<ParticleEffect>();

    /// <summary>Starts the effect, or starts it anew.</summary>
    public void PlayEffect(int index)
    {
        if (fyrexViewList[index] is not { fyrexPrefab: { IsAlive: true } template } entry)
            return;
        // A copy that is still loading matches neither branch: its routine starts it once loaded,
        // so a repeated call makes no second copy.
        if (entry.instanceFyrex.IsGone())
        {
            entry.instanceFyrex = template.Instantiate();
            entry.instanceFyrex.Transform.Position = Origin;
            Run(PlayEffectCore(entry, index));
        }
        else if (EffectOf(entry) is { IsLoaded: true } effect)
            Start(effect, entry);
    }

    public void StopEffect(int index)
    {
        if (fyrexViewList[index] is not { } entry || EffectOf(entry) is not { } effect)
            return;
        effect.Unload();
        entry.instanceFyrex!.DestroyNow();
        entry.instanceFyrex = null;
    }

    public bool IsPlaying(int index) => EffectOf(fyrexViewList[index]) is { IsPlaying: true };

    /// <summary>Whether the effect has layers that wait for a trigger.</summary>
    public bool GetTriggerValid(int index) =>
        (EffectOf(fyrexViewList[index]) ?? GetFyrexPrefabData(index))?.Data?.Layers
            .Exists(static layer => layer.On > 0) == true;

    public int GetPlayEffectTrigger(int index) => fyrexViewList[index]?.playTrigger ?? 0;

    /// <summary>
    /// Does nothing for an empty entry. A running effect is not kicked; the number counts from the
    /// next start.
    /// </summary>
    public void SetPlayEffectTrigger(int index, int trigger) => fyrexViewList[index]?.playTrigger = trigger;

    protected override void OnDestroy()
    {
        // Entries without a living copy are passed over by StopEffect itself.
        for (var i = 0; i < fyrexViewList.Count; i++)
            StopEffect(i);
    }

    static ParticleEffect? EffectOf(FyrexViewData? entry) => entry?.instanceFyrex.Alive()?.Get<ParticleEffect>();

    static void Start(ParticleEffect effect, FyrexViewData entry)
    {
        effect.Play();
        if (entry.playTrigger != 0)
            effect.Kick(entry.playTrigger);
    }

    IEnumerator<Wait> PlayEffectCore(FyrexViewData entry, int index)
    {
        EffectOf(entry)?.Load();
        // The effect is looked up anew in each frame, since StopEffect may remove the copy during
        // the load; the lookup then gives null, which ends the loop and, below, the routine.
        while (EffectOf(entry) is { IsLoaded: false })
            yield return Wait.Frame;
        if (EffectOf(entry) is not { } effect)
            yield break;
        Start(effect, entry);
        while (EffectOf(entry) == effect && effect.IsPlaying)
            yield return Wait.Frame;
        // Compared with the effect this routine started: after a Stop and a new Play the entry
        // holds another copy with a routine of its own, which must not be stopped from here.
        if (EffectOf(entry) == effect)
            StopEffect(index);
    }

    public sealed class FyrexViewData
    {
        public Scenode? fyrexPrefab { get; set; }

        /// <summary>The copy that plays.</summary>
        public Scenode? instanceFyrex { get; set; }

        /// <summary>Kicked at each start; 0 for none.</summary>
        public int playTrigger { get; set; }
    }
}
