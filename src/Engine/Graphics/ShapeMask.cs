using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Shows what lies below an element only where the element's own graphic draws, as strongly as it does:
/// a picture's soft edge makes a soft edge.
/// </summary>
[OnQuad]
public sealed class ShapeMask : Component
{
    bool isShown = true;

    /// <summary>Whether the element's own graphic is drawn behind the content.</summary>
    [Authored, DefaultValue(true)]
    public bool IsShown
    {
        get => isShown;
        set
        {
            isShown = value;
            InterfaceLayer.MarkChanged();
        }
    }

    /// <summary>The kept pixels of the masked content.</summary>
    internal RasterCache Cache { get; } = new();

    protected override void OnEnable() => InterfaceLayer.MarkChanged();

    protected override void OnDisable()
    {
        Cache.Dispose();
        InterfaceLayer.MarkChanged();
    }
}
