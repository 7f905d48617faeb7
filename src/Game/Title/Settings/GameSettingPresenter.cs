using Nerith.UI;

namespace Nerith.General;

/// <summary>The settings over any screen, from the header's menu.</summary>
public sealed class GameSettingPresenter : UIPresenter
{
    protected override void OnAwake()
    {
        var view = (GameSettingView)baseView;
        view.OnAwake();
        view.BackAction(view.Cancel);
        view.OnOK.Merge(view.OnClose).Subscribe(_ => view.Close()).AddTo(this);
    }
}

/// <summary>The settings as a dialog, from the title's menu: Yes when they were saved.</summary>
public sealed class GameSettingDialogPresenter : DialogPresenter
{
    GameSettingView Settings => ((GameSettingDialogView)BaseView).UiView;

    public Observable<DialogResponse> OnAwake()
    {
        Settings.OnAwake();
        Settings.OnOK.Subscribe(_ => Answer(DialogResponse.Yes)).AddTo(this);
        Settings.OnClose.Subscribe(_ => Answer(DialogResponse.No)).AddTo(this);
        SetBackAction(ClickClose);
        return Observer;
    }

    public void ClickClose() => Settings.Cancel();
}

public sealed class GameSettingDialogView : DialogView
{
    [Authored] public GameSettingView UiView { get; } = null!;
}
