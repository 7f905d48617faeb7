using Nerith.UI;

namespace Nerith.Effect;

/// <summary>
/// Hides a screen's effect while another screen, a dialog or the header's menu lies over that screen.
/// </summary>
sealed class ScreenEffectVisibility : IDisposable
{
    readonly UIView view;
    readonly IDisposable menu;
    bool isMenuOpen, isShown = true;

    public ScreenEffectVisibility(UIView view)
    {
        (this.view, isMenuOpen) = (view, Header.Instance.IsMenuOpen);
        menu = Header.Instance.OnOpenHeader.Subscribe(isOpen => isMenuOpen = isOpen);
    }

    /// <summary>Checks all three together, so that the effect stays hidden until nothing covers the screen.</summary>
    public void Apply(ParticleEffect effect)
    {
        var isFree = MainCanvas.Instance.IsCurrentView(view) && Dialog.Instance.DialogCount == 0 && Header.IsInstance
            && !isMenuOpen;
        if (isFree == isShown)
            return;
        isShown = isFree;
        effect.ShowAll(isShown);
    }

    public void Dispose() => menu.Dispose();
}
