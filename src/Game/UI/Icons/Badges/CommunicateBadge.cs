namespace Nerith.UI;

/// <summary>A badge for news about a heroine. It fades in and out.</summary>
public sealed class CommunicateBadge : Component
{
    const float FadeSeconds = 0.2f;

    [Authored] readonly Text? glyphset = null;

    Tween? fade;

    public bool IsOn { get; private set; }

    public void SetActive(bool active)
    {
        IsOn = active;
        fade?.Kill();
        if (active)
            Node.ActiveSelf = true;
        fade = Node.GetOrAdd<CanvasGroup>().FadeTo(active ? 1 : 0, FadeSeconds).Unscaled()
            .OnComplete(() => Node.ActiveSelf = active);
    }

    /// <summary>Shows the badge with a text; without one it goes.</summary>
    public void Say(string text)
    {
        if (text.Length > 0)
            SetGlyphset(text);
        SetActive(text.Length > 0);
    }

    public void SetGlyphset(string text) => glyphset?.Value = text;
}
