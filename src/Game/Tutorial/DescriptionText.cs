namespace Nerith.Tutorial;

/// <summary>A panel that shows how something is done, one picture for each press of "next", and goes away at "OK".</summary>
public sealed class DescriptionText : Component
{
    [AuthoredRecord]
    public sealed class HowTo
    {
        [Authored] public Sprite? Sprite { get; set; }

        /// <summary>How high the picture stands.</summary>
        [Authored] public float Dy { get; set; }
    }

    [Authored] readonly Image description = null!;
    [Authored] readonly Button btnNext = null!, btnOk = null!;
    [Authored] readonly Scenode panelObj = null!;
    [Authored] HowTo[] sprites = [];

    Action? onFinish;

    /// <summary>Begins with these steps, or with those of the template.</summary>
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
