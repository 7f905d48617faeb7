namespace Nerith.UI;

// Opens the four kinds of screens: full screens, windows over them, animations that close by themselves, and
// presentations of growth. Each feature has its entry points in its own folder.
public sealed partial class MainCanvas
{
    internal static UIView? Content(string name, object? context = null) =>
        Instance.AddViewNewCore(CanvasLayer.Content, name, context);
    internal static UIView? Overlay(string name, object? context = null) =>
        Instance.AddViewNewCore(CanvasLayer.Overlay, name, context);
    internal static UIView? Animation(string name, object? context = null) =>
        Instance.AddAnimViewCore(CanvasLayer.Overlay, name, context);
    internal static UIView? Direction(string name, object? context = null) =>
        Instance.AddViewCore(CanvasLayer.Overlay, name, context);
}
