using Nerith.UI;

namespace Nerith.General;

/// <summary>Chooses one level of the picture's quality; that which suits the device bears a mark.</summary>
public sealed class QualitySettingToggle : ToggleEx
{
    [Authored] readonly QualityLevels level = QualityLevels.LOW;
    [Authored] readonly Scenode recommended = null!;

    public QualityLevels QualityLevel => level;

    public bool Recommended
    {
        get => recommended.ActiveSelf;
        set => recommended.ActiveSelf = value;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Recommended = level == GameQualitySettings.Instance.GetRecommendedLevels();
    }
}
