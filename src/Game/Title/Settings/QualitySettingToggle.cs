using Nerith.UI;

namespace Nerith.General;

/// <summary>A toggle for one level of the picture's quality. The recommended level has a mark.</summary>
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
