namespace Nerith.Title;

/// <summary>The two buttons of a question about the cache that stands in a scene rather than in a dialog.</summary>
public sealed class CasheDelete : Component
{
    [Authored] readonly Button okButton = null!, cancelButton = null!;

    public void SetButtonAction(Action ok, Action cancel)
    {
        okButton.Clicked.Subscribe(_ => ok()).AddTo(this);
        cancelButton.Clicked.Subscribe(_ => cancel()).AddTo(this);
    }
}
