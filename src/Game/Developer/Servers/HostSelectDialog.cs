using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_HOST_SELECT_DIALOG = "Prefabs/Dialogs/HostSelectDialog";

    /// <summary>
    /// Lets a developer choose the server that the game speaks to from then on; whoever is logged in should begin anew.
    /// </summary>
    public Observable<Unit> AddHostSelectDialog(string titleText, Action? closed = null) =>
        Ask<HostSelectDialogPresenter>(PATH_DIALOG_HOST_SELECT_DIALOG, dialog => dialog.OnAwake(titleText),
            closed: closed)
            .AsUnitObservable();
}

/// <summary>Offers three servers; a tap sets the addresses to which the next requests go.</summary>
public sealed class HostSelectDialogPresenter : DialogPresenter
{
    /// <summary>The server that this program was started with, which may be its own.</summary>
    static readonly PerGame<Host> started =
        new(static () => new("Local", Environment.GameServerURLRoot, Environment.ImageServerURLRoot));

    [Authored] readonly Scenode layout = null!;

    /// <summary>The others are named in the deployment.</summary>
    public IReadOnlyList<Host> HostList { get; } = [Named("Dev", "dev"), Named("Demo", "demo"), started.Value];

    HostSelectDialogView View => (HostSelectDialogView)BaseView;

    public void OnAwake(string titleText)
    {
        View.TitleText = titleText;
        foreach (var host in HostList)
        {
            var button = View.CreateButtonElement();
            button.Node.SetParent(layout);
            button.Set(host);
            button.OnClick.Subscribe(Choose).AddTo(this);
        }
    }

    static Host Named(string name, string key) =>
        new(name, Deployment.Current.AddressOf($"{key}_server"), Deployment.Current.AddressOf($"{key}_image_server"));

    void Choose(Host host) => Answer(DialogResponse.Confirm, () =>
    {
        Environment.GameServerURLRoot = host.GameServer!;
        Environment.ImageServerURLRoot = host.ImgServer ?? host.GameServer!;
    });

    /// <param name="GameServer">None for one that this deployment does not name.</param>
    public sealed record Host(string Name, string? GameServer, string? ImgServer);
}

public sealed class HostSelectDialogView : DialogView
{
    [Authored] readonly Text title = null!;
    [Authored] readonly HostSelectButtonComponent buttonElmentPrefab = null!;

    readonly List<HostSelectButtonComponent> hostButtons = [];

    public string TitleText
    {
        set => title.Value = value;
    }

    public IReadOnlyList<HostSelectButtonComponent> HostButtons => hostButtons;

    public HostSelectButtonComponent CreateButtonElement()
    {
        var button = buttonElmentPrefab.Node.Instantiate().Get<HostSelectButtonComponent>()!;
        hostButtons.Add(button);
        return button;
    }
}

public sealed class HostSelectButtonComponent : Component
{
    [Authored] readonly Text label = null!;

    HostSelectDialogPresenter.Host host = null!;

    public Observable<HostSelectDialogPresenter.Host> OnClick => Node.Get<Button>()!.Clicked.Select(_ => host);

    public void Set(HostSelectDialogPresenter.Host choice)
    {
        host = choice;
        Node.Name = label.Value = choice.Name;
        Node.Get<Button>()!.Interactable = choice.GameServer is not null;
        Node.ActiveSelf = true;
    }
}
