using Qel.Graphics.PostEffect;

namespace Nerith.Scenario;

/// <summary>The interface of a timeline scene. It is made of the same parts as that of the story around it.</summary>
public sealed class ScenarioUI : Component
{
    /// <summary>Seconds.</summary>
    const float TEXT_WINDOW_CLOSE_DURATION = 0.25f;

    [Authored] readonly ScenarioUIObject topRight = null!, topLeft = null!, middleCenter = null!, bottomCenter = null!;
    [Authored] readonly BottomCenter textWindow = null!;
    [Authored] readonly InformationText informationText = null!;
    [Authored] readonly ChoiceButton choiceButton1 = null!, choiceButton2 = null!;

    [Authored] public TextEscapementer TextEscapementer { get; private set; } = null!;
    [Authored] public LineEscapementer LineEscapementer { get; private set; } = null!;
    [Authored] public LogManager LogManager { get; private set; } = null!;
    [Authored] public Scenode ObjArrow { get; private set; } = null!;

    public Text Choice1 => choiceButton1.Caption;

    public Text Choice2 => choiceButton2.Caption;

    public bool IsFlashBack => ShaderFinder.IsSepia();

    public bool IsTransitting => Array.Exists(Regions, static region => region.IsTransitting);

    ScenarioUIObject[] Regions => [topRight, topLeft, middleCenter, bottomCenter];

    public void Initialize(Presenter presenter, DirectorAsset timeline) => NotBuilt.Yet("the windows of timeline scenes");

    public void ShowMode(bool isAuto, bool isFast) => NotBuilt.Yet("the menu of timeline scenes");

    public void ShowTwoChoices() => ShowChoices(2);

    public void ShowOneChoice() => ShowChoices(1);

    public void HideChoices() => ShowChoices(0);

    /// <summary>Opens the talk window, or closes it: soon, unless a line follows.</summary>
    public void ObjBottomCenterVisible(bool isVisible, bool immediately = false)
    {
        if (isVisible)
            textWindow.Show();
        else
            textWindow.Hide(immediately ? 0 : TEXT_WINDOW_CLOSE_DURATION);
    }

    public void In() => Array.ForEach(Regions, static region => region.In());

    public void Out() => Array.ForEach(Regions, region => region.Out(immediately: region == middleCenter));

    public void SaveCurrentState() => Array.ForEach(Regions, static region => region.SaveCurrentState());

    public void Reverse() => Array.ForEach(Regions, region => region.Reverse(immediately: region == middleCenter));

    public void Hide() => Array.ForEach(Regions, static region => region.Hide());

    public void VisibleCanvas(bool isVisible) => Node.GetOrAdd<CanvasGroup>().Alpha = isVisible ? 1 : 0;

    /// <summary>Puts all windows away, or brings them back as they were.</summary>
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

    void ShowChoices(int count)
    {
        choiceButton1.Show(count >= 1);
        choiceButton2.Show(count >= 2);
    }
}
