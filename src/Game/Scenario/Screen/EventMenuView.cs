using Nerith.UI;
using static Nerith.ADV.ADVScenarioCommand;

namespace Nerith.ADV;

/// <summary>The player's buttons. They fold out of a round button, which the back key presses too.</summary>
public sealed class EventMenuView : Component
{
    [Authored] readonly Button menuToggle = null!, btnSkip = null!;
    [Authored] readonly SoftPanel buttons = null!;
    [Authored] readonly Toggle btnAuto = null!, btnFast = null!;

    readonly Subject<ButtonType> onClick = new();
    IDisposable? backKey;

    public Observable<ButtonType> OnClick => onClick;

    public bool IsExpanded => buttons.IsShown;

    public void MenuExpand(bool isOpen)
    {
        buttons.Show(isOpen);
        FrontWindow.Show(buttons.Node, isOpen, btnSkip);
        menuToggle.Node.Below<Icon>(inactive: true)!.Sign = isOpen ? "close" : "menu";
    }

    public void Auto(bool isOn) => btnAuto.SetQuietly(isOn);

    public void Fast(bool isOn) => btnFast.SetQuietly(isOn);

    /// <summary>Hides the auto and fast buttons in the stories of outings, which never advance automatically.</summary>
    public void DateMenu(bool isDate)
    {
        btnAuto.Node.ActiveSelf = !isDate;
        btnFast.Node.ActiveSelf = !isDate;
    }

    protected override void OnEnable() => backKey = BackButtonManager.RegisterBackAction(() => Press(ButtonType.Menu));

    protected override void OnDisable() => backKey?.Dispose();

    void Press(ButtonType type)
    {
        if (type == ButtonType.Menu)
            MenuExpand(!IsExpanded);
        onClick.OnNext(type);
    }
}

public static class ADVScenarioCommand
{
    public enum ButtonType { Menu, Skip, Auto, Log, Hide, Fast }
}
