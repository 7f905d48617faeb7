using Nerith.ADV;
using Nerith.Auralis;
using Nerith.UI;

namespace Nerith.Scenario;

// The player's actions: tap, auto, fast, hiding the windows, backlog and skip.
public sealed partial class Presenter
{
    /// <summary>The reading mode. In Portrait, the windows are hidden.</summary>
    public enum Mode { Manual, Auto, Portrait }

    /// <summary>Seconds at the start of the scene during which taps do not skip forward.</summary>
    const double NoSkipSeconds = 2;

    Mode mode, modeSaved;

    /// <summary>Raised when the player presses auto or fast.</summary>
    public event Action? ModeChanged;

    /// <summary>Title and summary in the question whether to skip.</summary>
    public string Title { get; set; } = "";

    public string Summary { get; set; } = "";

    /// <summary>Whether lines advance automatically. That is also the case in fast mode.</summary>
    public bool IsAuto => (mode == Mode.Portrait ? modeSaved : mode) == Mode.Auto;

    /// <summary>Whether fast mode is on. The script around the scene speeds up the game's time for it.</summary>
    public bool IsFast { get; set; }

    /// <summary>Whether the scene is running and not paused.</summary>
    bool IsOperable => CurrentState is not (State.None or State.End) && !IsScenarioPaused;

    public void OnClickFullScreen()
    {
        if (mode == Mode.Portrait)
        {
            mode = modeSaved;
            ScenarioPause(false);
            return;
        }
        var canSkipForward = CurrentState == State.Play && Director.Time >= NoSkipSeconds && !TextMode.IsModeAuto;
        if (!IsOperable || IsHeld || CurrentState != State.Pause && !canSkipForward)
            return;
        if (TextEscapementer.Text != "" || LineEscapementer.Text != "")
            ScenarioUI.ClickFullScreenSE();
        if (TextEscapementer.IsWorking)
            TextEscapementer.MakeDone();
        else if (LineEscapementer.IsWorking)
            LineEscapementer.MakeDone();
        else if (canSkipForward)
            GotoNextSeparation();
        else
        {
            ClearTalk();
            LineEscapementer.Clear();
            GoOn();
        }
    }

    /// <summary>Takes a line away, together with its speaker's name.</summary>
    void ClearTalk()
    {
        TextEscapementer.Clear();
        TextEscapementer.Node.Above<EventTalkView>()?.SetTalker("");
    }

    /// <summary>Skips to the next event of the timeline.</summary>
    public void GotoNextSeparation()
    {
        SoundManager.Instance.VoicePlayer.Stop();
        Seek(Math.Max(markers.NextSeparation(Director.Time) - Shortfall, Director.Time));
        Director.Evaluate();
    }

    /// <summary>Toggles auto and returns whether it is now on. In fast mode, it goes back to plain auto instead.</summary>
    public bool OnClickAuto()
    {
        SetPace(isAuto: !IsAuto || IsFast, isFast: false);
        return IsAuto;
    }

    public void OnClickFast() => SetPace(isAuto: !IsFast, isFast: !IsFast);

    public void OnClickHide()
    {
        if (!IsOperable)
            return;
        ScenarioPause(true);
        modeSaved = mode;
        mode = Mode.Portrait;
    }

    public void OnClickLog()
    {
        if (!IsOperable)
            return;
        ScenarioPause(true);
        LogManager.Show(() => ScenarioPause(false));
    }

    public void OnClickSkip()
    {
        if (!IsOperable)
            return;
        ScenarioPause(true);
        ADV.ADVScenarioSkipDialog.PopUp(ScenarioUtility.ReplaceToUserSettingWords(Title),
            ScenarioUtility.ReplaceToUserSettingWords(Summary),
            yes: Word.DIALOG_OK, no: Word.DIALOG_CANCEL).Subscribe(isYes =>
        {
            if (!isYes)
            {
                ScenarioPause(false);
                return;
            }
            // Else keys would find the open buttons in the next scene, and not the text.
            ScenarioUI.CloseMenu();
            GotoNextScene(isSkip: true);
        }).AddTo(this);
    }

    void SetPace(bool isAuto, bool isFast)
    {
        if (!IsOperable)
            return;
        SetMode(isAuto ? Mode.Auto : Mode.Manual, isFast);
        ModeChanged?.Invoke();
    }

    void SetMode(Mode chosen, bool isFast)
    {
        mode = chosen;
        IsFast = isFast;
        TextMode.IsAuto = IsAuto && !isFast;
        LineEscapementer.IsAuto = IsAuto;
        ScenarioUI.ShowMode(IsAuto, isFast);
    }
}
