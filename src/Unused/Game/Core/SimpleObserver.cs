/*
 * Sends errors and failed completions down one path, OnError, which logs the error and opens a
 * dialog whose answer resets to the first scene. Subclasses supply OnNextCore; ActionObserver
 * hands each value to a delegate, which may be null.
 */
using Nerith.UI;

namespace Nerith.General;

/// <summary>An observer that shows a failure to the player and then returns to the title.</summary>
public abstract class SimpleObserver<T> : Observer<T>
{
    protected override void OnErrorResumeCore(Exception error) => OnError(error);

    protected override void OnCompletedCore(Result result)
    {
        if (result.IsFailure)
            OnError(result.Exception);
    }

    protected virtual void OnError(Exception error)
    {
        Log.Error(error);
        Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, Word.ERROR_RETURN_TITLE)
            .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
    }
}

public sealed class ActionObserver<T>(Action<T>? onNext) : SimpleObserver<T>
{
    protected override void OnNextCore(T value) => onNext?.Invoke(value);
}
