namespace Nerith.UI;

/// <summary>
/// A popup with a message and one or two buttons. The buttons only run their actions, which have to close the popup.
/// </summary>
public sealed class CommonPopup : PopupBase
{
    [Authored] readonly Scenode goTitle = null!;
    [Authored] readonly Text txtTitle = null!, txtMessage = null!, txtPositive = null!, txtNegative = null!;
    [Authored] readonly Button btnPositive = null!, btnNegative = null!;

    Action? positiveAction, negativeAction;

    /// <summary>Creates a popup in the current scene. It is not open yet.</summary>
    public static CommonPopup Create() =>
        ResourceLoader.Load<Scenode>("Prefabs/UI/Common/Popup/CommonPopup")!.Instantiate().Get<CommonPopup>()!;

    public void SetData(string message, string positive, Action onPositive) =>
        SetData(null, message, positive, null, onPositive, null);

    public void SetData(string title, string message, string positive, Action onPositive) =>
        SetData(title, message, positive, null, onPositive, null);

    public void SetData(string message, string positive, string negative, Action onPositive, Action onNegative) =>
        SetData(null, message, positive, negative, onPositive, onNegative);

    public void SetData(string? title, string message, string positive, string? negative, Action onPositive,
        Action? onNegative)
    {
        goTitle.ActiveSelf = title is not null;
        btnNegative.Node.ActiveSelf = negative is not null;
        txtTitle.Value = title ?? "";
        txtMessage.Value = message;
        txtPositive.Value = positive;
        txtNegative.Value = negative ?? "";
        positiveAction = onPositive;
        negativeAction = onNegative;
    }

    /// <summary>Removes the actions of the buttons.</summary>
    public void Dispose() => positiveAction = negativeAction = null;

    protected override void OnCreate()
    {
        base.OnCreate();
        btnPositive.Clicked.Subscribe(_ => positiveAction?.Invoke());
        btnNegative.Clicked.Subscribe(_ => negativeAction?.Invoke());
    }

    // While the popup closes, a second tap would run the action again and close the popup below.
    protected override void OnOpen() => btnPositive.IsTouchable = btnNegative.IsTouchable = true;

    protected override void OnClose() => btnPositive.IsTouchable = btnNegative.IsTouchable = false;
}
