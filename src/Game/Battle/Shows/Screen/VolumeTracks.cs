namespace Nerith.SkillSystem;

/// <summary>
/// A track that switches one effect of the camera's effect volume on while a clip is active. Without that effect it does nothing.
/// </summary>
public abstract class VolumeTrack<TClip, TEffect> : ScreenTrack<TClip, StageResolutionCamera>
    where TClip : ScreenClip where TEffect : VolumeEffect
{
    TEffect? effect;

    protected virtual Volume? VolumeOf(StageResolutionCamera camera) => camera.Volume_effect;

    /// <summary>Called when the timeline begins. Name the settings here that clips change.</summary>
    protected virtual void Attach(TEffect effect) { }

    protected virtual void Apply(TEffect effect, TClip clip, float strength) { }

    protected sealed override void Attach(StageResolutionCamera camera)
    {
        var found = VolumeOf(camera)?.Profile?.Get<TEffect>();
        effect = found;
        if (found is null)
            return;
        Keep(() => found.IsOn, on => found.IsOn = on);
        Attach(found);
    }

    protected sealed override void Apply(StageResolutionCamera camera, TClip clip, float strength)
    {
        if (effect is null)
            return;
        effect.IsOn = true;
        Apply(effect, clip, strength);
    }

    protected void Keep<T>(params ReadOnlySpan<Setting<T>> settings)
    {
        foreach (var setting in settings)
            Keep(() => (setting.IsSet, setting.Value), before => (setting.IsSet, setting.Value) = before);
    }

    protected static void Set<T>(Setting<T> setting, T value)
    {
        setting.IsSet = true;
        setting.Value = value;
    }

    protected static void Blend(Setting<float> setting, float value, float strength) =>
        Set(setting, float.Lerp(setting.Value, value, strength));
}

/// <summary>Lets bright parts of the picture glow more.</summary>
public sealed class BloomIntensityTrack : VolumeTrack<BloomIntensityClip, Bloom>
{
    protected override void Attach(Bloom bloom) => Keep(bloom.Intensity, bloom.Threshold);

    protected override void Apply(Bloom bloom, BloomIntensityClip clip, float strength)
    {
        Blend(bloom.Intensity, clip.Intensity, strength);
        Set(bloom.Threshold, clip.Threshold);
    }
}

/// <summary>How much glows, and from which brightness on.</summary>
public sealed class BloomIntensityClip : ScreenClip
{
    [Authored] public float Intensity { get; set; } = 2;
    [Authored] public float Threshold { get; set; } = 1;
}

/// <summary>Moves the focus of the lens.</summary>
public sealed class DOFShifterTrack : VolumeTrack<DOFShifterClip, DepthOfField>
{
    protected override void Attach(DepthOfField lens) => Keep(lens.FocusDistance, lens.Aperture, lens.FocalLength);

    protected override void Apply(DepthOfField lens, DOFShifterClip clip, float strength)
    {
        Blend(lens.FocusDistance, clip.FocusDistance, strength);
        Blend(lens.Aperture, clip.Aperture, strength);
        Blend(lens.FocalLength, clip.FocalLength, strength);
    }
}

/// <summary>A lens: at which distance it is sharp, and how quickly that fades.</summary>
public sealed class DOFShifterClip : ScreenClip
{
    [Authored] public float FocusDistance { get; set; } = 10;
    [Authored] public float Aperture { get; set; } = 5.6f;
    [Authored] public float FocalLength { get; set; } = 50;
}

/// <summary>Shifts the dark, middle and light tones of the picture.</summary>
public sealed class LiftGammaGainTrack : VolumeTrack<LiftGammaGainClip, LiftGammaGain>
{
    protected override void Attach(LiftGammaGain tones) => Keep(tones.Lift, tones.Gamma, tones.Gain);

    protected override void Apply(LiftGammaGain tones, LiftGammaGainClip clip, float strength)
    {
        Shift(tones.Lift, clip.Lift);
        Shift(tones.Gamma, clip.Gamma);
        Shift(tones.Gain, clip.Gain);

        void Shift(Setting<Vector4> tone, float? to)
        {
            if (to is { } offset)
                Set(tone, tone.Value with { W = float.Lerp(tone.Value.W, offset, strength) });
        }
    }
}

/// <summary>Offsets from -1 to 1 for the dark, middle and light tones. Tones without an offset stay as they are.</summary>
public sealed class LiftGammaGainClip : ScreenClip
{
    [Authored] public float? Lift { get; set; }
    [Authored] public float? Gamma { get; set; }
    [Authored] public float? Gain { get; set; }
}

/// <summary>Inverts the colours of the picture, by the curves that the volume holds.</summary>
public sealed class ColorInversionTrack : VolumeTrack<ColorInversionClip, ColorCurves>;

/// <summary>A time in which the colours are inverted.</summary>
public sealed class ColorInversionClip : ScreenClip;

/// <summary>Lays a colour filter over the whole picture, including the characters.</summary>
public sealed class BlackOutPassTrack : VolumeTrack<BlackOutPassClip, ColorAdjustments>
{
    protected override Volume? VolumeOf(StageResolutionCamera camera) => camera.Volume_stage_stored ?? camera.Volume_stage;

    protected override void Attach(ColorAdjustments colors) => Keep(colors.Filter);

    protected override void Apply(ColorAdjustments colors, BlackOutPassClip clip, float strength) =>
        Set(colors.Filter, Color.Lerp(colors.Filter.IsSet ? colors.Filter.Value : Color.White, clip.TargetColor, strength));
}

/// <summary>A colour filter, with the time in which it comes and goes.</summary>
public sealed class BlackOutPassClip : ScreenClip
{
    [Authored] public Color TargetColor { get; set; } = new(0.3f, 0.3f, 0.3f, 1);

    /// <summary>Seconds for fading in and out. Neither takes more than half the clip.</summary>
    [Authored] public float FadeInBaseTime { get; set; } = 0.5f;

    [Authored] public float FadeOutBaseTime { get; set; } = 0.5f;

    public override float Strength => MathF.Min(Faded(Progress, FadeInBaseTime), Faded(1 - Progress, FadeOutBaseTime));

    float Faded(float share, float seconds) =>
        seconds <= 0 ? 1 : (float)Math.Min(1, share * Duration / Math.Min(seconds, Duration / 2));
}
