namespace Nerith.Tutorial;

/// <summary>
/// A panel of pictures that show how something is done. "Next" turns to the next picture, and "OK" on the last one
/// closes the panel.
/// </summary>
public sealed class DescriptionText : Component
{
    [AuthoredRecord]
    public sealed class HowTo
    {
        [Authored] public Sprite? Sprite { get; set; }

        /// <summary>The picture's vertical position.</summary>
        [Authored] public float Dy { get; set; }
    }

    [Authored] readonly Image description = null!;
    [Authored] readonly Button btnNext = null!, btnOk = null!;
    [Authored] readonly Scenode panelObj = null!;
    [Authored] HowTo[] sprites = [];

    Action? onFinish;

    /// <summary>Shows the first picture. Without steps, those of the template are used.</summary>
    public Scenode Init(HowTo[]? steps = null)
    {
        sprites = steps ?? sprites;
        panelObj.ActiveSelf = true;
        StopRoutines();
        Run(TutorialLoop());
        return panelObj;
    }

    public void SetOnFinish(Action? action) => onFinish = action;

    public void Finish()
    {
        onFinish?.Invoke();
        Node.Destroy();
    }

    IEnumerator<Wait> TutorialLoop()
    {
        btnNext.Node.ActiveSelf = true;
        btnOk.Node.ActiveSelf = false;
        foreach (var (index, step) in sprites.Index())
        {
            if (index > 0)
                yield return Wait.For(btnNext.Clicked.Take(1));
            description.Sprite = step.Sprite;
            description.SetNativeSize();
            description.Quad.AnchoredPosition = description.Quad.AnchoredPosition with { Y = step.Dy };
        }
        btnNext.Node.ActiveSelf = false;
        btnOk.Node.ActiveSelf = true;
        yield return Wait.For(btnOk.Clicked.Take(1));
        Finish();
    }
}
