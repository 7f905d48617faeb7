using static Nerith.ADV.ADVScenarioCommand;

namespace Nerith.ADV;

// The reader's buttons. Auto and fast are two of three paces, so that one switches the other off.
public sealed partial class ADVCmds
{
    bool forceOffAuto;

    /// <summary>The player's auto or fast button is on, and she is not looking at the picture without its windows.</summary>
    public bool IsScenarioCommandAuto => Pace != ReadingPace.Tap && !CommonUI.IsHide;

    public bool IsDisplayAutoText => IsScenarioCommandAuto;

    /// <summary>Whether lines close by themselves, be it the player's wish or the script's.</summary>
    public bool IsAuto => !forceOffAuto && (IsScenarioCommandAuto || !TextMode.IsModeTap);

    public bool IsFastMode => FlashVariable.SystemTimeScale > 1;

    /// <summary>A script may forbid taps, but not where its lines would then stay for ever.</summary>
    public bool TakesTaps => !TextMode.IsModeAuto || forceOffAuto;

    ReadingPace Pace => forceOffAuto ? ReadingPace.Tap : ScenarioDeviceSettings.Pace;

    public void ShowMenu(bool isShown) => CommonUI.Presenter.Menu(isShown);

    public void MenuClick(ButtonType button)
    {
        switch (button)
        {
            case ButtonType.Skip:
                OnScenarioCommandSkip();
                break;
            case ButtonType.Auto:
                OnScenarioCommandAuto();
                break;
            case ButtonType.Log:
                OnScenarioCommandLog();
                break;
            case ButtonType.Hide:
                OnScenarioCommandHide();
                break;
            case ButtonType.Fast:
                OnScenarioCommandFast();
                break;
        }
    }

    public void OnScenarioCommandSkip()
    {
        if (IsPause)
            return;
        Pause(true);
        ADVScenarioSkipDialog.PopUp(Title, Summary).Subscribe(isSkipped =>
        {
            if (!isSkipped)
            {
                Pause(false);
                return;
            }
            Loading.Instance.Show(LoadingType.Tips);
            EndScenario();
        }).AddTo(this);
    }

    public void OnScenarioCommandAuto() => SetPace(Pace == ReadingPace.Auto ? ReadingPace.Tap : ReadingPace.Auto);

    public void OnScenarioCommandFast() => SetPace(Pace == ReadingPace.Fast ? ReadingPace.Tap : ReadingPace.Fast);

    public void OnScenarioCommandLog()
    {
        if (IsPause)
            return;
        Pause(true);
        CommonUI.LogManager.Show(() => Pause(false));
    }

    public void OnScenarioCommandHide()
    {
        CommonUI.Hide(true);
        CommonUI.Pause(true);
    }

    /// <summary>Takes over the auto button of a timeline scene, for which fast has counted as auto.</summary>
    public void SetAuto(bool isOn) => SetPace(!isOn ? ReadingPace.Tap : Pace == ReadingPace.Fast ? Pace : ReadingPace.Auto);

    /// <summary>From now on no line in this scene closes by itself; what the player has chosen is kept for other stories.</summary>
    public void OffAuto()
    {
        forceOffAuto = true;
        SetAutoButtonUI();
    }

    /// <summary>Brings the text mode, the speed and the screen into line with the pace.</summary>
    public void SetAutoButtonUI()
    {
        TextMode.IsAuto = Pace == ReadingPace.Auto;
        FlashVariable.SystemTimeScale = Pace == ReadingPace.Fast ? EventMacroSettings.Instance.FAST_SPEED : 1;
        CommonUI.Presenter.AutoMode(Pace != ReadingPace.Tap, Pace == ReadingPace.Fast);
    }

    void SetPace(ReadingPace pace)
    {
        if (!forceOffAuto)
            ScenarioDeviceSettings.Pace = pace;
        SetAutoButtonUI();
    }
}
