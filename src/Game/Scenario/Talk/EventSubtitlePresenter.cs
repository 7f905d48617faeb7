using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>Controls the window for narration, whose text fades out when the line closes.</summary>
public sealed class EventSubtitlePresenter : EventLinePresenter
{
    [Authored] readonly EventSubtitleView view = null!;

    readonly EasingSlot fade = new();
    float fadeDuration;

    /// <summary>The window of the running scenario; null outside a scenario scene.</summary>
    public static EventSubtitlePresenter? Reference => ADVScenarioCommonUI.Reference?.SubtitlePresenter;

    protected override EventLineView Window => view;

    /// <summary>Shows a line, and emits when it has faded out.</summary>
    public Observable<Unit> Message(EventTextUIArgument line, string font, FontStyle style, iSound? voice, float fadeSeconds)
    {
        fade.Clear();
        fadeDuration = MathF.Max(fadeSeconds, 0);
        view.SetFont(font, style);
        view.TextAlpha = 1;
        return Open(line.ToLog(Host.FlashVariable), voice);
    }

    public override void Update()
    {
        base.Update();
        if (!IsPaused)
            fade.Update(Time.Delta);
    }

    protected override void Leave() =>
        fade.Start(EasingPattern.SineInOut, fadeDuration, share => view.TextAlpha = 1 - share, Finish);
}

public enum FontStyle { Normal, Bold, Italic, BoldAndItalic }

/// <summary>A band across the picture with a few centred lines.</summary>
public sealed class EventSubtitleView : EventLineView
{
    public float TextAlpha { set => TextEscapementer.Node.GetOrAdd<CanvasGroup>().Alpha = value; }

    /// <summary>Fonts are defined by the theme. The given name only chooses between serif and sans serif.</summary>
    public void SetFont(string font, FontStyle style) => TextEscapementer.Component.Style =
        $"{(font.Contains("Mincho") || font.Contains("Serif") ? "subtitleSerif" : "subtitle")}{style}";
}
