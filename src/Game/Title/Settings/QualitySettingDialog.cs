namespace Nerith.General;

/// <summary>Asks a new player for the quality of the picture.</summary>
public sealed class QualitySettingDialogPresenter : DialogPresenter
{
    public QualityLevels OriginQuality { get; private set; }

    public QualitySettingDialogView View => (QualitySettingDialogView)BaseView;

    public void OnAwake(QualityLevels level) => View.SetLevel(OriginQuality = level);

    public void Click() => Answer(DialogResponse.Confirm);

    /// <summary>Closes with the level that it was opened with.</summary>
    public void Cancel() => Answer(DialogResponse.Confirm, () => View.SetLevel(OriginQuality));
}

public sealed class QualitySettingDialogView : DialogView
{
    [Authored] readonly List<QualitySettingToggle> toggles = [];

    public void SetLevel(QualityLevels level) => toggles.Find(toggle => toggle.QualityLevel == level)?.IsOn = true;

    public QualityLevels GetLevel() => toggles.Find(static toggle => toggle.IsOn)?.QualityLevel ?? QualityLevels.LOW;
}
