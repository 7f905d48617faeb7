using Nerith.Scenario;

namespace Nerith.ADV;

/// <summary>The main windows of a scenario: talk, choices, the menu and the auto sign.</summary>
public sealed class EventPresenter : Component, iEventUIBase
{
    [Authored] readonly EventTalkPresenter talk = null!;
    [Authored] readonly EventSelectView select = null!;
    [Authored] readonly EventMenuView menu = null!;
    [Authored] readonly EventAutoView auto = null!;

    /// <summary>Parent of the windows with text, which the player can hide.</summary>
    [Authored] readonly Scenode windows = null!;

    /// <summary>The menu and the auto sign, which are hidden during every pause.</summary>
    [Authored] readonly SoftPanel controls = null!;

    /// <summary>The windows of the running scenario; null outside a scenario scene.</summary>
    public static EventPresenter? Reference => ADVScenarioCommonUI.Reference?.Presenter;

    public Observable<ADVScenarioCommand.ButtonType> MenuOnClick => menu.OnClick;

    /// <summary>Reveals the text of the talk window. The speakers' mouths follow it.</summary>
    public TextEscapementer TextEscapementer => talk.View.TextEscapementer;

    public EventTalkPresenter Talk => talk;

    public Observable<Unit> TalkMessage(EventTextUIArgument line, iSound? voice) => talk.Message(line, voice);

    /// <summary>
    /// Offers a choice and emits the index of the answer. Meanwhile the device's screen may switch off.
    /// </summary>
    public Observable<int> Select(IEnumerable<string> answers) =>
        select.Select(answers).Do(onSubscribe: auto.DisableNeverSleep, onDispose: auto.EnableNeverSleep);

    public void AutoMode(bool isOn, bool isFast)
    {
        auto.Show(isOn, isFast);
        menu.Auto(isOn && !isFast);
        menu.Fast(isFast);
    }

    public void Menu(bool isShown) => menu.Node.ActiveSelf = isShown;

    public void MenuExpand(bool isOpen) => menu.MenuExpand(isOpen);

    public void MenuDate(bool isDate) => menu.DateMenu(isDate);

    public void Quake(float x, float y) => talk.View.Quake(x, y);

    public void Pause(bool isPaused) => controls.Show(!isPaused);

    public void Disable(bool isDisabled) => windows.ActiveSelf = !isDisabled;

    public void End()
    {
        select.End();
        Menu(false);
        // Else keys would find the open buttons in the next scene, and not the text.
        MenuExpand(false);
        auto.Show(false, false);
    }

    protected override void OnCreate()
    {
        Node.Above<ADVScenarioCommonUI>()!.Register(this);
        controls.Show(true);
    }
}
