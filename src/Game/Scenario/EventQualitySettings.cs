/*
 * Hooks a scale function into the shared GameQualitySettings on creation and clears it on
 * destruction, having the current quality reapplied after both changes.
 */
namespace Nerith.ADV;

/// <summary>Gives the 3D picture the stories' own resolution until this component is destroyed.</summary>
public sealed class EventQualitySettings : Component
{
    protected override void OnCreate()
    {
        GameQualitySettings.Instance.ScaleOfScene = ScaleOf;
        GameQualitySettings.Instance.ReflectCurrentQuality();
    }

    protected override void OnDestroy()
    {
        GameQualitySettings.Instance.ScaleOfScene = null;
        GameQualitySettings.Instance.ReflectCurrentQuality();
    }

    /// <summary>
    /// Reads the settings on each call, so HIGH gives 0.75 unless the template overrides it; a
    /// level not listed here gives 1.
    /// </summary>
    static float ScaleOf(QualityLevels level) => level switch
    {
        QualityLevels.LOW => EventMacroSettings.Instance.RESOLURION_LOW_RATE,
        QualityLevels.MEDIUM => EventMacroSettings.Instance.RESOLURION_MEDIUM_RATE,
        QualityLevels.HIGH => EventMacroSettings.Instance.RESOLURION_HIGH_RATE,
        QualityLevels.ULTRA => EventMacroSettings.Instance.RESOLURION_ULTRA_RATE,
        _ => 1
    };
}
