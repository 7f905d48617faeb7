namespace Nerith.General;

/// <summary>Explains something page by page. It is closed on the last one; the back key turns back, and from the first page leaves.</summary>
public sealed class TutorialDialogPresenter : DialogPresenter
{
    [Authored] readonly TutorialDialogView view = null!;

    public void OnAwake(IReadOnlyList<TutorialPage> contents)
    {
        view.InitInfo(contents);
        view.OnSwipe.Subscribe(towards => Turn(-towards)).AddTo(this);
        SetBackAction(PressBack);
    }

    public void PrevAction() => Turn(-1);

    public void NextAction() => Turn(1);

    public void CloseAction()
    {
        if (view.CurrentPage == view.TotalPage)
            Answer(DialogResponse.Confirm);
    }

    void PressBack()
    {
        if (!IsCurrent)
            return;
        if (view.CurrentPage > 1)
            PrevAction();
        else
            Answer(DialogResponse.Confirm);
    }

    void Turn(int by)
    {
        var page = view.CurrentPage + by;
        if (IsCurrent && page >= 1 && page <= view.TotalPage)
            view.UpdatePageContent(page);
    }
}
