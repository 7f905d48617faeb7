using static Nerith.ADV.ADVScenarioCommand;

namespace Nerith.ADV;

// The player's buttons. Of auto and fast, at most one is on.
public sealed partial class ADVCmds
{
    bool forceOffAuto;

    /// <summary>
    /// Whether the player's auto or fast button is on and takes effect, which it does not while the windows are hidden.
    /// </summary>
    public bool IsScenarioCommandAuto => Pace != ReadingPace.Tap && !CommonUI.IsHide;

    public bool IsDisplayAutoText => IsScenarioCommandAuto;

    /// <summary>Whether lines close without a tap, because the player or the script has chosen so.</summary>
    public bool IsAuto => !forceOffAuto && (IsScenarioCommandAuto || !TextMode.IsModeTap);

    public bool IsFastMode => FlashVariable.SystemTimeScale > 1;

    /// <summary>Whether taps close lines. A script can forbid that only if its lines close by themselves.</summary>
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

    /// <summary>Takes over the state of the auto button from a timeline scene, in which fast counts as auto.</summary>
    public void SetAuto(bool isOn)
    {
        if (isOn)
            SetPace(Pace == ReadingPace.Fast ? ReadingPace.Fast : ReadingPace.Auto);
        else
            SetPace(ReadingPace.Tap);
    }

    /// <summary>Switches auto and fast off for this scene. The player's choice stays stored for other stories.</summary>
    public void OffAuto()
    {
        forceOffAuto = true;
        SetAutoButtonUI();
    }

    /// <summary>Applies the current pace to the text mode, the speed and the buttons.</summary>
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
