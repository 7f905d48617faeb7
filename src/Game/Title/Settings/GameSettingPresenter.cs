using Nerith.UI;

namespace Nerith.General;

/// <summary>The settings as a screen, which the header's menu opens over any other.</summary>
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

/// <summary>The settings as a dialog, which the title's menu opens. The answer is Yes if they were saved.</summary>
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
