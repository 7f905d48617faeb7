using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The canvases that belong to no camera, laid over the 3D picture.</summary>
public static class InterfaceLayer
{
    static readonly SheetPicture picture = new();
    static Material? material;
    static bool wasOverPicture;
    static bool isUpToDate, isNew;
    static bool isPostponed, wasPostponed;
    static int lastFrame;

    /// <summary>Grows with every change of any interface.</summary>
    internal static int Version { get; private set; }

    /// <summary>Whether the last frame was drawn as well, so that this one is seen as a part of a movement.</summary>
    internal static bool GoesOn { get; private set; }

    /// <summary>Something that an interface shows has changed, moved, come or gone.</summary>
    public static void MarkChanged() => Version++;

    /// <summary>
    /// Leaves all that has changed to the picture of the next frame, because much else is done in this one, such as making a screen.
    /// Nobody has to wait for two.
    /// </summary>
    public static void Postpone() => isPostponed = !wasPostponed;

    /// <summary>
    /// Has the interface's own picture brought up to date, once a frame. The renderer does it before it draws, so that both happen
    /// at the same time; without a camera it happens when the interface is laid over.
    /// </summary>
    internal static void Paint()
    {
        if (isUpToDate || Display.Current is not { } display)
            return;
        isUpToDate = true;
        isNew = false;
        (GoesOn, lastFrame) = (Time.Frame - lastFrame == 1, Time.Frame);
        wasPostponed = isPostponed && GoesOn && !display.IsWanted;
        isPostponed = false;
        if (wasPostponed)
            return;
        isNew = picture.Refresh(display.Width, display.Height);
        if (isNew)
            picture.Paint();
    }

    /// <summary>Lays the interface over what was drawn in this frame. When nothing changed at all, nothing is done.</summary>
    internal static void Draw()
    {
        if (Display.Current is not { } display)
            return;
        Paint();
        isUpToDate = false;
        if (isNew || display.IsDrawn || wasOverPicture || display.IsWanted)
            LayOver(display);
        FlatPicture.PaintAhead();
    }

    static void LayOver(Display display)
    {
        using var session = Gpu.Use();
        Gpu.SetTarget(null);
        wasOverPicture = display.IsDrawn;
        if (!display.IsDrawn && !SceneDrawing.TryRepeat())
            Gpu.Clear(Color.Black.ToVector(), depth: false);
        material ??= new Material("Canvas") { Blend = Blend.Premultiplied };
        material.Set("_MainTex", picture.Texture);
        for (var i = 0; i < picture.Covered.Count; i++)
            Gpu.DrawPicture(material, 1, SKRectI.Ceiling(picture.Covered[i], outwards: true));
        display.IsDrawn = true;
    }
}
