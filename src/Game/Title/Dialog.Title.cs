namespace Nerith.General;

// Dialogs that the title opens before the game begins.
public sealed partial class Dialog
{
    public const string PATH_DIALOG_IDFA = "ViewNew/UI_sub_TitleIDFA";
    public const string PATH_DIALOG_QUALITY_SETTINGS = "ViewNew/UI_sub_TitleSetting";
    public const string PATH_DIALOG_GAME_SETTING = "ViewNew/UI_sub_gamesettingForTitle";

    /// <summary>
    /// Asks for the quality of the picture. The answer is the level that is selected when the dialog closes.
    /// </summary>
    public Observable<QualityLevels> AddQualitySettingDialog(QualityLevels quality) =>
        Ask<QualitySettingDialogPresenter, QualityLevels>(
        PATH_DIALOG_QUALITY_SETTINGS, dialog => dialog.OnAwake(quality), static (dialog, _) => dialog.View.GetLevel());

    /// <summary>Explains the system's question about tracking, which the caller asks after the answer Yes.</summary>
    public Observable<DialogResponse> AddIDFADialog() => Ask<ResponseDialogPresenter>(PATH_DIALOG_IDFA);

    /// <summary>Opens the settings. The answer is Yes if they were saved.</summary>
    public Observable<DialogResponse> AddGameSettingDialog(bool isOverDialog = false) =>
        Ask<GameSettingDialogPresenter>(PATH_DIALOG_GAME_SETTING, static dialog => dialog.OnAwake(), Over(isOverDialog));
}
