using Nerith.Ebbet;

namespace Nerith.General;

/// <summary>
/// A change of a volume's effect over time. It is kept after its end, so that it can be applied to the next profile.
/// </summary>
public abstract class PostProcessEffectSettingsEasing : IDisposable
{
    PostProcessManage? root;
    Easing? easing;

    /// <summary>Starts the change. Without a duration, it is done before the call returns.</summary>
    public PostProcessEffectSettingsEasing Start(PostProcessManage manager, EasingPattern pattern, float durationSec)
    {
        if (durationSec == 0)
        {
            Update(1);
            return this;
        }
        root = manager;
        easing = new Easing();
        easing.SetOnUpdate(rate => Update(Math.Clamp(rate, 0, 1)));
        easing.SetFinishEvent(Finish);
        easing.Start(pattern, durationSec, 0, 1);
        root.OnUpdate += easing.Update;
        return this;
    }

    /// <summary>Applies the present values again.</summary>
    public void ForceUpdate()
    {
        if (easing is null)
            Update(1);
        else
            easing.Update(0);
    }

    /// <summary>Ends the change at once by applying its end values.</summary>
    public void Dispose()
    {
        easing?.ForceEnd();
        easing?.Update(0);
    }

    protected abstract void Update(float rate);

    void Finish()
    {
        root!.OnUpdate -= easing!.Update;
        easing = null;
    }
}

sealed class DepthOfFieldEasing : PostProcessEffectSettingsEasing
{
    readonly VolumeTypeSettings setting;
    readonly Vector3 from, to;

    public DepthOfFieldEasing(VolumeTypeSettings setting, float? focusDistance, float? aperture, float? focalLength)
    {
        this.setting = setting;
        if (setting.DepthOfField is { } lens)
            from = new(lens.FocusDistance.Value, lens.Aperture.Value, lens.FocalLength.Value);
        to = new(focusDistance ?? from.X, aperture ?? from.Y, focalLength ?? from.Z);
    }

    protected override void Update(float rate)
    {
        setting.ChangeDepthOfFieldImmediately(At(0), At(1), At(2));

        // No lens has a value of 0 or less.
        float? At(int value) => to[value] > 0 ? float.Lerp(from[value], to[value], rate) : null;
    }
}

/// <param name="tones">Hue shift, saturation and contrast.</param>
sealed class ColorGradingEasing(VolumeTypeSettings setting, Color colorFilter, Vector3 tones)
    : PostProcessEffectSettingsEasing
{
    readonly (Color Filter, Vector3 Tones) from = setting.ColorAdjustments is { } now
        ? (now.Filter.IsSet ? now.Filter.Value : Color.White,
            new(now.HueShift.Value, now.Saturation.Value, now.Contrast.Value))
        : (Color.Black, default);

    protected override void Update(float rate)
    {
        if (setting.ColorAdjustments is not { } colors)
            return;
        var at = Vector3.Lerp(from.Tones, tones, rate);
        colors.Filter.Value = Color.Lerp(from.Filter, colorFilter, rate);
        colors.SparesFigures.Value = true;
        colors.HueShift.Value = at.X;
        colors.Saturation.Value = at.Y;
        colors.Contrast.Value = at.Z;
        colors.Filter.IsSet = colors.SparesFigures.IsSet = colors.HueShift.IsSet = colors.Saturation.IsSet = colors.Contrast.IsSet = true;
    }
}
