namespace Nerith.Scenario;

/// <summary>A banner that slides in, stays a while and slides out whenever its text changes.</summary>
public sealed class InformationText : Component, IUpdate
{
    /// <summary>The distance that the banner slides, in canvas units.</summary>
    const float Distance = 400;

    [Authored] readonly float inSeconds = 2, bideSeconds = 2, outSeconds = 2;

    readonly Selectable<string> mSelectedValue = new("");
    float home, passed = float.PositiveInfinity;

    [Authored] public Text Text { get; private set; } = null!;

    public bool Pause { get; set; }

    Quadnode Quad => (Quadnode)Transform;

    public void SetText(string text) => Text.Value = text;

    public void Update()
    {
        if (Text.Value != "")
            mSelectedValue.SetValueIfNotEqual(Text.Value);
        if (!Pause)
            passed += Time.Delta;
        var coming = Math.Clamp(passed / inSeconds, 0, 1);
        var going = Math.Clamp((passed - inSeconds - bideSeconds) / outSeconds, 0, 1);
        var share = Eases.Default.At(coming) - Eases.Default.At(going);
        Quad.AnchoredPosition = Quad.AnchoredPosition with { X = home + Distance * share };
        // The track removes the text at the end of its clip, but the banner may still be visible.
        if (share > 0 && Text.Value == "")
            Text.Value = mSelectedValue.Value!;
        Node.GetOrAdd<CanvasGroup>().Alpha = share;
    }

    protected override void OnCreate()
    {
        home = Quad.AnchoredPosition.X;
        mSelectedValue.OnChanged = _ => passed = 0;
    }
}
