/*
 * Shows one caption and reports when it is over. OpenTelop restarts the clock, and Update advances
 * it through the fade and, in auto mode, the reading time; a tap first completes the fade, then
 * closes. Both ways lead through Close, which invokes the action that releases the script, whereas
 * End hides the caption without invoking it.
 */
using Nerith.UI;

namespace Nerith.ADV;

/// <summary>A free caption, outlined in the inverse of its colour. It fades in and disappears at once.</summary>
public sealed class Telop : Component, iEventUIBase, IUpdate
{
    [Authored] readonly TextEx caption = null!;

    Action? onFinish;
    float fadeSeconds, elapsed, duration;
    bool isPaused;

    public bool IsOpen => caption.Node.ActiveSelf;

    public bool IsAnimating => elapsed < fadeSeconds;

    static ADVCmds Host => ADVCmds.Reference!;

    /// <param name="position">Offset of the caption's box, which is nearly as large as the screen.</param>
    public void OpenTelop(string text, Vector2 position, Color color, float fadeIn, Alignment alignment, int fontSize,
        Action finished)
    {
        caption.Value = text;
        caption.Alignment = alignment;
        caption.Size = fontSize;
        caption.LineHeight = fontSize * 1.5f;
        caption.Color = color;
        caption.Outline = new Color(1 - color.R, 1 - color.G, 1 - color.B);
        caption.Quad.AnchoredPosition = position;
        caption.Node.ActiveSelf = true;
        onFinish = finished;
        fadeSeconds = fadeIn;
        duration = Host.TextMode.GetDurationSec(text);
        ShowAt(0);
    }

    public void Pause(bool value) => isPaused = value;

    public void End()
    {
        caption.Node.ActiveSelf = false;
        onFinish = null;
    }

    public void Update()
    {
        if (!IsOpen || isPaused)
            return;
        ShowAt(elapsed + Time.Delta);
        // Reading time starts after the fade: with a fade of 0.5 and a duration of 2, the caption
        // closes once elapsed exceeds 2.5.
        if (Host.IsAuto && elapsed - fadeSeconds > duration)
            Close();
    }

    protected override void OnCreate()
    {
        var screen = Node.Above<ADVScenarioCommonUI>()!;
        screen.Register(this);
        screen.OnClickFullScreen += OnClickScreen;
    }

    void OnClickScreen()
    {
        if (!IsOpen || !Host.TakesTaps)
            return;
        Host.CommonUI.ClickFullScreenSE();
        if (IsAnimating)
            ShowAt(fadeSeconds);
        else
            Close();
    }

    void ShowAt(float seconds)
    {
        elapsed = seconds;
        // A fade of 0 never reaches the division, since 0 < 0 is false and the caption is opaque
        // at once.
        caption.Node.GetOrAdd<CanvasGroup>().Alpha = IsAnimating ? elapsed / fadeSeconds : 1;
    }

    void Close()
    {
        // Taken first because End clears the field, and invoked last because the script may then
        // open another caption, which End would hide.
        var finished = onFinish;
        End();
        finished?.Invoke();
    }
}
