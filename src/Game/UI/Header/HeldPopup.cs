namespace Nerith.UI;

/// <summary>Shows a popup while its element is pressed. Afterwards the popup fades out.</summary>
public sealed class HeldPopup : Component, IPress
{
    const float LingerSeconds = 1, FadeSeconds = 0.3f;

    [Authored] readonly CanvasGroup popup = null!;

    Tween? fade;

    public void OnPointerDown(Pointer pointer)
    {
        fade?.Kill();
        popup.Node.ActiveSelf = true;
        popup.Alpha = 1;
    }

    public void OnPointerUp(Pointer pointer) =>
        fade = popup.FadeTo(0, FadeSeconds).Delay(LingerSeconds).Unscaled().OnComplete(Hide);

    public void Hide() => popup.Node.ActiveSelf = false;
}
