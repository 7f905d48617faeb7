namespace Nerith.ADV;

/// <summary>Applies the stories' resolution of the 3D picture until this component is destroyed.</summary>
public sealed class EventQualitySettings : Component
{
    protected override void OnCreate()
    {
        var settings = EventMacroSettings.Instance;
        RenderQuality.Scale = GameQualitySettings.Instance.GetQualityLevel() switch
        {
            QualityLevels.LOW => settings.RESOLURION_LOW_RATE,
            QualityLevels.MEDIUM => settings.RESOLURION_MEDIUM_RATE,
            QualityLevels.HIGH => settings.RESOLURION_HIGH_RATE,
            QualityLevels.ULTRA => settings.RESOLURION_ULTRA_RATE,
            _ => 1
        };
    }

    protected override void OnDestroy() => GameQualitySettings.Instance.ReflectCurrentQuality();
}
