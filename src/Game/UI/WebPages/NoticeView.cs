namespace Nerith.UI;

/// <summary>The view of a web page, which is loaded while the screen opens and fades in afterwards.</summary>
public sealed class NoticeView : UIView
{
    const float FadeSeconds = 0.15f;

    [Authored] readonly WebView webview = null!;

    [Authored] public Toggle HideToday { get; } = null!;

    public void Load(string address) => webview.Load(address);

    protected override void Opened() => webview.Node.Get<CanvasGroup>()!.FadeTo(1, FadeSeconds);
}
