namespace Nerith.General;

/// <summary>A dialog with several lines. A press anywhere shows the next one. The back key does nothing.</summary>
public abstract class TalkingDialogPresenter : DialogPresenter
{
    int openedInFrame;

    /// <summary>The line that is shown, counted from 0.</summary>
    protected int Line { get; private set; }

    protected abstract int LineCount { get; }

    /// <summary>Whether a press shows the next line now.</summary>
    protected abstract bool Listens { get; }

    protected bool IsFinalPage => Line == LineCount - 1;

    public override void OnOpen()
    {
        openedInFrame = Time.Frame;
        base.OnOpen();
    }

    public void OnClick()
    {
        // This press has closed the dialog before, and must not count for this one too.
        if (!IsCurrent || !Listens || Time.Frame == openedInFrame)
            return;
        if (IsFinalPage)
            Answer(DialogResponse.Confirm);
        else
        {
            Line++;
            Show(Line);
        }
    }

    protected abstract void Show(int line);

    protected override void OnCreate()
    {
        base.OnCreate();
        Input.Pressed.Subscribe(_ => OnClick()).AddTo(this);
    }
}
