using Nerith.ADV;
using Qel.Graphics.PostEffect;
using static Nerith.ADV.ADVScenarioCommand;

namespace Nerith.Scenario;

/// <summary>
/// The interface of a timeline scene. It uses the same windows as scripts, in four regions that can be hidden.
/// </summary>
public sealed class ScenarioUI : Component
{
    [Authored] readonly ScenarioUIObject topRight = null!, topLeft = null!, middleCenter = null!, bottomCenter = null!;
    [Authored] readonly UI.ButtonEx fullScreenButton = null!;
    [Authored] readonly EventTalkView textBox = null!;
    [Authored] readonly EventSelectView choices = null!;
    [Authored] readonly EventAutoView autoSign = null!;
    [Authored] readonly InformationText informationText = null!;

    [Authored] public EventMenuView Menu { get; private set; } = null!;
    [Authored] public LineEscapementer LineEscapementer { get; private set; } = null!;
    [Authored] public LogManager LogManager { get; private set; } = null!;

    public TextEscapementer TextEscapementer => textBox.TextEscapementer;

    public bool IsFlashBack => ShaderFinder.IsSepia();

    public bool IsTransitting => Array.Exists(Regions, static region => region.IsTransitting);

    ScenarioUIObject[] Regions => [topRight, topLeft, middleCenter, bottomCenter];

    /// <summary>Connects the buttons to a presenter, and the text tracks of its timeline to the texts.</summary>
    public void Initialize(Presenter presenter, DirectorAsset timeline)
    {
        fullScreenButton.Clicked.Subscribe(_ => presenter.OnClickFullScreen()).AddTo(this);
        Menu.OnClick.Subscribe(button => Press(presenter, button)).AddTo(this);
        Bind(ScenarioDefine.TalkTrack, TextEscapementer.Node);
        Bind(ScenarioDefine.SubtitleTrack, LineEscapementer.Node);
        Bind(ScenarioDefine.InformationTrack, informationText.Text);

        void Bind(string track, IDestroyable text) => ScenarioUtility.getTrackGroupByName(timeline, track)?.Bound ??= text;
    }

    public void ShowMode(bool isAuto, bool isFast)
    {
        autoSign.Show(isAuto, isFast);
        Menu.Auto(isAuto && !isFast);
        Menu.Fast(isFast);
    }

    /// <summary>
    /// Offers a choice and emits the index of the answer. Meanwhile the device's screen may switch off.
    /// </summary>
    public Observable<int> ShowChoices(IEnumerable<string> answers) =>
        choices.Select(answers).Do(onSubscribe: autoSign.DisableNeverSleep, onDispose: autoSign.EnableNeverSleep);

    public void HideChoices() => choices.End();

    /// <summary>
    /// Shows or hides the talk window. It hides with a delay, so that it stays open if a line follows soon.
    /// </summary>
    public void ObjBottomCenterVisible(bool isVisible) => textBox.Panel.Show(isVisible);

    public void ShowArrow(bool isShown) => textBox.Arrow(isShown);

    public void ClickFullScreenSE() => fullScreenButton.PlayEnabled();

    public void CloseMenu() => Menu.MenuExpand(false);

    public void In() => Array.ForEach(Regions, static region => region.In());

    public void Out() => Array.ForEach(Regions, region => region.Out(immediately: region == middleCenter));

    public void SaveCurrentState() => Array.ForEach(Regions, static region => region.SaveCurrentState());

    public void Reverse() => Array.ForEach(Regions, region => region.Reverse(immediately: region == middleCenter));

    public void Hide() => Array.ForEach(Regions, static region => region.Hide());

    public void VisibleCanvas(bool isVisible) => Node.GetOrAdd<CanvasGroup>().Alpha = isVisible ? 1 : 0;

    /// <summary>Hides all windows, or shows them as they were before.</summary>
    public void Pause(bool isPaused)
    {
        informationText.Pause = isPaused;
        if (!isPaused)
        {
            Reverse();
            return;
        }
        SaveCurrentState();
        Out();
    }

    void Press(Presenter presenter, ButtonType button)
    {
        switch (button)
        {
            case ButtonType.Skip:
                presenter.OnClickSkip();
                break;
            case ButtonType.Auto:
                if (presenter.OnClickAuto())
                    CloseMenu();
                break;
            case ButtonType.Log:
                presenter.OnClickLog();
                break;
            case ButtonType.Hide:
                presenter.OnClickHide();
                break;
            case ButtonType.Fast:
                presenter.OnClickFast();
                break;
        }
    }
}
