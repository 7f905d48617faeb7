using Nerith.Auralis;
using Nerith.UI;

namespace Nerith.Scenario;

// What the reader may do: tap, let lines go on by themselves, hide the windows, look back, and skip.
public sealed partial class Presenter
{
    /// <summary>In the last, the windows are hidden.</summary>
    public enum Mode { Manual, Auto, Portrait }

    /// <summary>Seconds at the beginning that no tap hurries.</summary>
    const double Unhurried = 2;

    Mode mode, modeSaved;

    /// <summary>The reader has pressed auto or fast.</summary>
    public event Action? ModeChanged;

    /// <summary>What the question to skip shows.</summary>
    public string Title { get; set; } = "";

    public string Summary { get; set; } = "";

    /// <summary>Whether lines go on by themselves, which they also do in fast reading.</summary>
    public bool IsAuto => (mode == Mode.Portrait ? modeSaved : mode) == Mode.Auto;

    /// <summary>The story around the scene makes time run faster for it.</summary>
    public bool IsFast { get; set; }

    /// <summary>Whether the scene is on, and nothing lies over it.</summary>
    bool IsInHand => CurrentState is not (State.None or State.End) && !IsScenarioPaused;

    public void OnClickFullScreen()
    {
        if (mode == Mode.Portrait)
        {
            mode = modeSaved;
            ScenarioPause(false);
            return;
        }
        var isHurried = CurrentState == State.Play && Director.Time >= Unhurried && !TextMode.IsModeAuto;
        if (!IsInHand || IsHeld || CurrentState != State.Pause && !isHurried)
            return;
        if (TextEscapementer.Text != "" || LineEscapementer.Text != "")
            ScenarioUI.ClickFullScreenSE();
        if (TextEscapementer.IsWorking)
            TextEscapementer.MakeDone();
        else if (LineEscapementer.IsWorking)
            LineEscapementer.MakeDone();
        else if (isHurried)
            GotoNextSeparation();
        else
        {
            TextEscapementer.Clear();
            LineEscapementer.Clear();
            GoOn();
        }
    }

    /// <summary>Leaps to where the next thing happens.</summary>
    public void GotoNextSeparation()
    {
        SoundManager.Instance.VoicePlayer.Stop();
        Seek(Math.Max(markers.NextSeparation(Director.Time) - Shortfall, Director.Time));
        Director.Evaluate();
    }

    /// <summary>Gives whether it is on now. Auto and fast switch each other off.</summary>
    public bool OnClickAuto()
    {
        Choose(isAuto: !IsAuto || IsFast, isFast: false);
        return IsAuto;
    }

    public void OnClickFast() => Choose(isAuto: !IsFast, isFast: !IsFast);

    public void OnClickHide()
    {
        if (!IsInHand)
            return;
        ScenarioPause(true);
        modeSaved = mode;
        mode = Mode.Portrait;
    }

    public void OnClickLog()
    {
        if (!IsInHand)
            return;
        ScenarioPause(true);
        LogManager.Show(() => ScenarioPause(false));
    }

    public void OnClickSkip()
    {
        if (!IsInHand)
            return;
        ScenarioPause(true);
        ADV.ADVScenarioSkipDialog.PopUp(ScenarioUtility.ReplaceToUserSettingWords(Title),
            ScenarioUtility.ReplaceToUserSettingWords(Summary),
            yes: Word.DIALOG_OK, no: Word.DIALOG_CANCEL).Subscribe(isYes =>
        {
            if (isYes)
                GotoNextScene(isSkip: true);
            else
                ScenarioPause(false);
        }).AddTo(this);
    }

    void Choose(bool isAuto, bool isFast)
    {
        if (!IsInHand)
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
