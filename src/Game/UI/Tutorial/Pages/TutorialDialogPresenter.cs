namespace Nerith.General;

/// <summary>Explains something page by page. It can only be closed on the last one; the back key turns back.</summary>
public sealed class TutorialDialogPresenter : DialogPresenter
{
    [Authored] readonly TutorialDialogView view = null!;

    public void OnAwake(IReadOnlyList<TutorialPage> contents)
    {
        view.InitInfo(contents);
        view.OnSwipe.Subscribe(towards => Turn(-towards)).AddTo(this);
        SetBackAction(PrevAction);
    }

    public void PrevAction() => Turn(-1);

    public void NextAction() => Turn(1);

    public void CloseAction()
    {
        if (view.CurrentPage == view.TotalPage)
            Answer(DialogResponse.Confirm);
    }

    void Turn(int by)
    {
        var page = view.CurrentPage + by;
        if (IsCurrent && page >= 1 && page <= view.TotalPage)
            view.UpdatePageContent(page);
    }
}
