namespace Nerith.Title;

/// <summary>A question whether to clear the cache, as part of a scene instead of a dialog.</summary>
public sealed class CasheDelete : Component
{
    [Authored] readonly Button okButton = null!, cancelButton = null!;

    public void SetButtonAction(Action ok, Action cancel)
    {
        okButton.Clicked.Subscribe(_ => ok()).AddTo(this);
        cancelButton.Clicked.Subscribe(_ => cancel()).AddTo(this);
    }
}
