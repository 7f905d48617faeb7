namespace Nerith.General;

/// <summary>
/// Explains something on pages. The button on the last page closes the dialog. Arrow keys to the side turn the pages. The
/// back key turns one page back, and on the first page it closes the dialog.
/// </summary>
public sealed class TutorialDialogPresenter : DialogPresenter
{
    [Authored] readonly TutorialDialogView view = null!;

    public void OnAwake(IReadOnlyList<TutorialPage> contents)
    {
        view.InitInfo(contents);
        view.OnSwipe.Subscribe(towards => Turn(-towards)).AddTo(this);
        view.SteerPages(Turn);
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
