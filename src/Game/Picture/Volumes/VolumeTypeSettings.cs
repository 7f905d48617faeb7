/*
 * Keeps one volume showing the right profile together with the effects that a story has switched.
 * Effects are looked up in the story volume's profile first and in the current profile second.
 * Merge puts another volume's first profile into this one, then repeats the recorded switches and
 * updates the running easings, because the new profile brings its own effect objects. OnAwake has
 * to store the first profile before Merge replaces it, so Merge calls it for both sides. Dispose
 * ends the easings but leaves the profile and the recorded switches as they are.
 */
using Nerith.Ebbet;

namespace Nerith.General;

/// <summary>
/// One volume, and the changes that a story has made to it, which are repeated for the profile of the next map.
/// </summary>
[AuthoredRecord]
public sealed class VolumeTypeSettings : IDisposable
{
    [Authored] readonly DiffusionFilter? diffusionFilter = null;

    /// <summary>
    /// Effects that only stories switch. They stay when the profile changes, and go before those of the profile.
    /// </summary>
    [Authored] readonly Volume? storyVolume = null;

    /// <summary>
    /// The last state saved for each effect. An effect without an entry keeps whatever its profile
    /// says.
    /// </summary>
    readonly Dictionary<PostProcessClass, bool> activeEffectSetting = [];
    PostProcessEffectSettingsEasing? dofEasing, colorGradingEasing;
    /// <summary>
    /// Set with the first profile, so that a later OnAwake cannot store a merged profile as the
    /// origin.
    /// </summary>
    bool awake;

    [Authored] public Camera? Camera { get; set; }

    [Authored] public Volume? Volume { get; set; }

    /// <summary>The profile that the volume had at first.</summary>
    public VolumeProfile? OriginProfile { get; private set; }

    public VolumeProfile? CurrentProfile => Volume.Alive()?.Profile;

    public IReadOnlyDictionary<PostProcessClass, bool> ActiveEffectSetting => activeEffectSetting;

    public DepthOfField? DepthOfField => Find<DepthOfField>();

    public ColorAdjustments? ColorAdjustments => Find<ColorAdjustments>();

    public bool DiffusionFilterActive => diffusionFilter is { Enabled: true };

    VolumeProfile? StoryProfile => storyVolume.Alive()?.Profile;

    public void SetDiffusionFilterActive(bool active) => diffusionFilter?.Enabled = active;

    /// <summary>
    /// Gives the story's effect where both profiles have one, and null where neither has.
    /// </summary>
    public VolumeEffect? GetVolumeComponent(PostProcessClass effect) =>
        Find(StoryProfile, effect) ?? Find(CurrentProfile, effect);

    public void OnAwake()
    {
        if (!awake)
        {
            OriginProfile = CurrentProfile;
            awake = true;
        }
    }

    /// <summary>
    /// Switches the effect in both profiles, though lookups prefer the story's. With saveDictionary
    /// the state is recorded even if neither profile has the effect now, so that it takes hold once
    /// a merged profile brings it.
    /// </summary>
    public void Active(PostProcessClass effect, bool active, bool saveDictionary)
    {
        Find(StoryProfile, effect)?.IsOn = active;
        Find(CurrentProfile, effect)?.IsOn = active;
        if (saveDictionary)
            activeEffectSetting[effect] = active;
    }

    /// <summary>Applies the story's switches again.</summary>
    public void RestoreSwitches()
    {
        foreach (var (effect, active) in activeEffectSetting)
            Active(effect, active, saveDictionary: false);
    }

    public void ChangeDepthOfField(
        PostProcessManage root, float? focusDistance, float? aperture, float? focalLength, EasingPattern pattern,
        float durationSec)
    {
        // The earlier easing ends before the next is made, so that two never drive the same lens.
        dofEasing?.Dispose();
        dofEasing = new DepthOfFieldEasing(this, focusDistance, aperture, focalLength).Start(root, pattern, durationSec);
    }

    public void ChangeDepthOfFieldImmediately(float? focusDistance, float? aperture, float? focalLength)
    {
        // Without depth of field in either profile there is nothing to set. A null argument keeps
        // the present value: (null, 2, null) changes the aperture alone.
        if (DepthOfField is not { } lens)
            return;
        lens.FocusDistance.Value = focusDistance ?? lens.FocusDistance.Value;
        lens.Aperture.Value = aperture ?? lens.Aperture.Value;
        lens.FocalLength.Value = focalLength ?? lens.FocalLength.Value;
    }

    public void ChangeColorGrading(
        PostProcessManage root, Color colorFilter, float hueShift, float saturation, float contrast,
        EasingPattern pattern, float durationSec)
    {
        colorGradingEasing?.Dispose();
        colorGradingEasing = new ColorGradingEasing(this, colorFilter, new(hueShift, saturation, contrast))
            .Start(root, pattern, durationSec);
    }

    /// <summary>Shows the profile of another volume in this one.</summary>
    public void Merge(VolumeTypeSettings? other)
    {
        OnAwake();
        // A map that is not active has not stored its first profile yet.
        other?.OnAwake();
        // Takes the other's first profile, not its current one, which an earlier merge may have
        // replaced. A null other clears the profile, and the volume is disabled below.
        Volume?.Profile = other?.OriginProfile;
        RestoreSwitches();
        dofEasing?.ForceUpdate();
        colorGradingEasing?.ForceUpdate();

        Volume?.Enabled = other is not null;
        SetDiffusionFilterActive(other is { DiffusionFilterActive: true });
        diffusionFilter?.Merge(other?.diffusionFilter);
        // Merging with itself brings back the first profile. It must return here, or the lines
        // below would disable the volume just enabled.
        if (other == this || other?.Volume is null)
            return;
        other.Volume.Enabled = false;
        other.SetDiffusionFilterActive(false);
    }

    /// <summary>Ends running changes at their final values.</summary>
    public void Dispose()
    {
        dofEasing?.Dispose();
        colorGradingEasing?.Dispose();
        dofEasing = colorGradingEasing = null;
    }

    /// <summary>
    /// ColorAdjustments and ColorGrading lead to the same effect, so the one applied last decides
    /// its state. Kinds not listed give null.
    /// </summary>
    static VolumeEffect? Find(VolumeProfile? profile, PostProcessClass effect) => effect switch
    {
        PostProcessClass.DepthOfField => profile?.Get<DepthOfField>(),
        PostProcessClass.Bloom => profile?.Get<Bloom>(),
        PostProcessClass.Tonemapping => profile?.Get<ToneMapping>(),
        PostProcessClass.ColorAdjustments or PostProcessClass.ColorGrading => profile?.Get<ColorAdjustments>(),
        PostProcessClass.ChromaticAberration => profile?.Get<ChromaticAberration>(),
        _ => null
    };

    T? Find<T>() where T : VolumeEffect => StoryProfile?.Get<T>() ?? CurrentProfile?.Get<T>();
}
