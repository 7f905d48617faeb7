using Nerith.Ebbet;

namespace Nerith.General;

/// <summary>
/// Lets a story switch and ease the effects of two volumes. Time passes only by <see cref="UpdateTime"/>.
/// </summary>
public sealed class PostProcessManage : Component
{
    /// <summary>In the order of <see cref="PostProcessVolumeType"/>.</summary>
    [Authored] readonly List<VolumeTypeSettings> settings = [];

    /// <summary>Raised with the seconds that have passed.</summary>
    public event Action<float>? OnUpdate;

    public int Count => settings.Count;

    public VolumeTypeSettings? GetSetting(PostProcessVolumeType type) =>
        type >= 0 && (int)type < Count ? settings[(int)type] : null;

    public void SetActive(PostProcessVolumeType type, PostProcessClass effect, bool active) =>
        GetSetting(type)?.Active(effect, active, saveDictionary: true);

    /// <summary>What is not given stays as it is.</summary>
    public void ChangeDepthOfField(
        PostProcessVolumeType type, float? focusDistance, float? aperture, float? focalLength, EasingPattern pattern,
        float durationSec) =>
        GetSetting(type)?.ChangeDepthOfField(this, focusDistance, aperture, focalLength, pattern, durationSec);

    public void ChangeDepthOfFieldImmediately(PostProcessVolumeType type, float? focusDistance, float? aperture,
        float? focalLength) =>
        GetSetting(type)?.ChangeDepthOfFieldImmediately(focusDistance, aperture, focalLength);

    public void ChangeColorGrading(
        PostProcessVolumeType type, Color colorFilter, float hueShift, float saturation, float contrast,
        EasingPattern pattern, float durationSec) =>
        GetSetting(type)?.ChangeColorGrading(this, colorFilter, hueShift, saturation, contrast, pattern, durationSec);

    /// <summary>
    /// Shows the profiles of a map that has been loaded. With itself as the map, its own profiles return; with null,
    /// there are none.
    /// </summary>
    public void Merge(PostProcessManage? manage)
    {
        foreach (var type in Enum.GetValues<PostProcessVolumeType>())
            GetSetting(type)?.Merge(manage.Alive()?.GetSetting(type));
    }

    public void RestoreSwitches() => settings.ForEach(static setting => setting.RestoreSwitches());

    public void UpdateTime(float elapsedTime) => OnUpdate?.Invoke(elapsedTime);

    protected override void OnCreate() => settings.ForEach(setting => setting.OnAwake());

    protected override void OnDestroy() => settings.ForEach(setting => setting.Dispose());
}

public enum PostProcessVolumeType { Stage, Chara }

/// <summary>Colour grading is another name for the colour adjustments.</summary>
public enum PostProcessClass { DepthOfField, Bloom, Tonemapping, ColorAdjustments, ColorGrading, ChromaticAberration }
