using Nerith.HeartScope;
using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_HEART_SCOPE_RELEASE_CONFIRM = "ViewNew/UI_sub_IvrelHexOpen";
    public const string PATH_DIALOG_VOICE_PLAY = "ViewNew/UI_sub_IvrelVoice";

    /// <summary>Asks whether to release a node of the growth board; in the tutorial only yes can be pressed.</summary>
    public Observable<bool> AddHeartScopeReleaseYesNoDialog(HeartScopeReleaseConfirmDialogPresenter.Argument argument,
        bool isTutorial = false) =>
        Ask<HeartScopeReleaseConfirmDialogPresenter>(PATH_DIALOG_HEART_SCOPE_RELEASE_CONFIRM,
            dialog => dialog.OnAwake(argument, isTutorial)).IsYes();

    /// <summary>A line that the board has given, over the board's other dialogs.</summary>
    public Observable<Unit> AddVoicePlayDialog(int id) =>
        Ask<VoicePlayDialogPresenter>(PATH_DIALOG_VOICE_PLAY, dialog => dialog.OnAwake(id), DialogLayer.ItemDetail)
            .AsUnitObservable();
}

public sealed class HeartScopeReleaseConfirmDialogPresenter : DialogPresenter
{
    /// <summary>The two actions run at the press.</summary>
    public sealed class Argument
    {
        public string Title { get; set; } = Word.DIALOG_TILE_CONFIRM;
        public string Confirm { get; set; } = "アイテムを消費して解放しますか？";
        public HeartScopeNodeData? NodeData { get; set; }
        public Action? YesEvent { get; set; }
        public Action? NoEvent { get; set; }
    }

    [Authored] readonly HeartScopeReleaseConfirmDialogView view = null!;

    public Argument ArgumentData { get; private set; } = new();

    public void OnAwake(Argument argument, bool isTutorial)
    {
        view.SetData(ArgumentData = argument);
        if (isTutorial)
            view.Emphasize(view.Ok);
    }

    public override void ClickDialogButton(DialogResponse response) =>
        Answer(response, response == DialogResponse.Yes ? ArgumentData.YesEvent : ArgumentData.NoEvent);
}

public sealed class HeartScopeReleaseConfirmDialogView : DialogView
{
    [Authored] readonly HeartScopeNode heartScopeNode = null!;
    [Authored] readonly TextEx title = null!, confirmText = null!;

    [Authored] public Button Ok { get; } = null!;

    public void SetData(HeartScopeReleaseConfirmDialogPresenter.Argument argument)
    {
        title.SetText(argument.Title);
        confirmText.SetText(argument.Confirm);
        heartScopeNode.SetData(argument.NodeData);
    }
}
