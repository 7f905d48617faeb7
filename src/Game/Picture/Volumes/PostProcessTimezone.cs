using static Nerith.General.GameDefine;

namespace Nerith.General;

/// <summary>
/// Brings a stage to a time of day: the mood of its sky, light and air, and the values of its two volumes.
/// </summary>
public sealed class PostProcessTimezone : Component
{
    [Authored] readonly Atmosphere? atmosphere = null;
    [Authored] readonly Volume? stageVolume = null, charaVolume = null;

    // Both in the order of eTimezoneTypes.
    [Authored] readonly List<StageData> stageDatas = [];
    [Authored] readonly List<CharacterData> characterDatas = [];

    public void Set(eTimezoneTypes zone, StageResolutionCamera? camera)
    {
        if (camera.IsGone() || !Knows(zone))
            return;
        atmosphere?.Show(zone);
        camera.PostProcessTimezone(stageDatas[(int)zone], characterDatas[(int)zone]);
    }

    /// <summary>The same for the stage's own volumes, whose profiles the camera of a story borrows.</summary>
    public void Set(eTimezoneTypes zone)
    {
        if (!Knows(zone))
            return;
        atmosphere?.Show(zone);
        if (stageVolume?.Profile is { } ofStage)
            stageDatas[(int)zone].Apply(ofStage);
        if (charaVolume?.Profile is { } ofCharacters)
            characterDatas[(int)zone].Apply(ofCharacters);
    }

    bool Knows(eTimezoneTypes zone) => zone >= 0 && (int)zone < Math.Min(stageDatas.Count, characterDatas.Count);

    /// <summary>A value counts only where its switch is on.</summary>
    [AuthoredRecord]
    public sealed class StageData
    {
        [Authored] public Color BloomTint;
        [Authored] public bool ColorAdjustmentsContrastActive, ColorAdjustmentsColorFilterActive,
            ColorAdjustmentsSaturationActive;
        [Authored] public int ColorAdjustmentsContrast, ColorAdjustmentsSaturation;
        [Authored] public Color ColorAdjustmentsColorFilter;

        internal void Apply(VolumeProfile profile)
        {
            profile.Get<Bloom>()?.Tint.Value = BloomTint;
            if (profile.Get<ColorAdjustments>() is not { } colors)
                return;
            colors.Contrast.Value = ColorAdjustmentsContrast;
            colors.Contrast.IsSet = ColorAdjustmentsContrastActive;
            colors.Filter.Value = ColorAdjustmentsColorFilter;
            colors.Filter.IsSet = ColorAdjustmentsColorFilterActive;
            colors.Saturation.Value = ColorAdjustmentsSaturation;
            colors.Saturation.IsSet = ColorAdjustmentsSaturationActive;
        }
    }

    /// <summary>The profile says which values count; only the tint has a switch here.</summary>
    [AuthoredRecord]
    public sealed class CharacterData
    {
        [Authored] public bool BloomTintActive;
        [Authored] public Color BloomTint, ColorAdjustmentsColorFilter, VignetteColor;
        [Authored] public int ColorAdjustmentsContrast, ColorAdjustmentsSaturation;
        [Authored] public float VignetteIntensity;

        internal void Apply(VolumeProfile profile)
        {
            if (profile.Get<Bloom>() is { } bloom)
            {
                bloom.Tint.Value = BloomTint;
                bloom.Tint.IsSet = BloomTintActive;
            }
            if (profile.Get<ColorAdjustments>() is { } colors)
            {
                colors.Contrast.Value = ColorAdjustmentsContrast;
                colors.Filter.Value = ColorAdjustmentsColorFilter;
                colors.Saturation.Value = ColorAdjustmentsSaturation;
            }
            if (profile.Get<Vignette>() is { } vignette)
            {
                vignette.Color.Value = VignetteColor;
                vignette.Intensity.Value = VignetteIntensity;
            }
        }
    }
}
