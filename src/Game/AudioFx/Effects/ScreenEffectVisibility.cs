using Nerith.UI;

namespace Nerith.Effect;

/// <summary>Hides a screen's effect while another screen, a dialog or the header's menu lies over that screen.</summary>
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

    /// <summary>Looks at all three, so that the end of one never shows what another still covers.</summary>
    public void Apply(ParticleEffect effect)
    {
        var isFree = MainCanvas.Instance.IsCurrentView(view) && Dialog.Instance.DialogCount == 0 && Header.IsInstance && !isMenuOpen;
        if (isFree != isShown)
            effect.ShowAll(isShown = isFree);
    }

    public void Dispose() => menu.Dispose();
}
