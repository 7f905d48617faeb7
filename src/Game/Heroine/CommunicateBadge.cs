namespace Nerith.UI;

/// <summary>A mark that a heroine has something new. It fades in and out.</summary>
public sealed partial class CommunicateBadge : Component
{
    const float FadeSeconds = 0.2f;

    Tween? fade;

    public void SetActive(bool active)
    {
        fade?.Kill();
        if (active)
            Node.ActiveSelf = true;
        fade = Node.GetOrAdd<CanvasGroup>().FadeTo(active ? 1 : 0, FadeSeconds).Unscaled().OnComplete(() => Node.ActiveSelf = active);
    }
}
