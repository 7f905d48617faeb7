using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The four kinds of screen: full ones, windows over them, animations that close by themselves, and presentations of growth.
// Each feature lists its own in its folder. A context is an object until the screen is written; then it has the type that its
// presenter takes.
public sealed partial class MainCanvas
{
    static UIView? Content(string name, object? context = null) => Open(CanvasLayer.Content, VIEW_NEW + name, context);
    static UIView? Overlay(string name, object? context = null) => Open(CanvasLayer.Overlay, VIEW_NEW + name, context);
    static UIView? Animation(string name, object? context = null) => Open(CanvasLayer.Overlay, ANIM_VIEW + name, context);
    static UIView? Direction(string name, object? context = null) => Open(CanvasLayer.Overlay, VIEW + name, context);

    internal static UIView? Open(CanvasLayer layer, string path, object? context)
    {
        if (ResourceLoader.Load<Scenode>(path) is { } template)
            return Instance.AddView(layer, template, context);
        NotBuilt.Yet($"the screen \"{path}\", for which a plain sheet stands in");
        return Instance.Load(layer, PlaceholderPresenter.Template, path);
    }
}
