using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The canvases that belong to no camera, laid over the 3D picture.</summary>
public static class InterfaceLayer
{
    static readonly SheetPicture picture = new();
    static SKSurface? surface;
    static (GRContext Skia, int Width, int Height) made;
    static bool wasOverPicture;
    static bool isUpToDate, isNew;

    /// <summary>Grows with every change of any interface.</summary>
    internal static int Version { get; private set; }

    /// <summary>Something that an interface shows has changed, moved, come or gone.</summary>
    public static void MarkChanged() => Version++;

    /// <summary>
    /// Brings the interface's own picture up to date, once a frame. The renderer has it done while other threads still colour
    /// the 3D picture; without one it happens when the interface is laid over.
    /// </summary>
    internal static void Paint()
    {
        if (isUpToDate || Display.Current is not { } display)
            return;
        isUpToDate = true;
        if (made != (display.Skia, display.Width, display.Height))
        {
            made = (display.Skia, display.Width, display.Height);
            surface?.Dispose();
            surface = SKSurface.Create(display.Skia, true,
                new SKImageInfo(display.Width, display.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        }
        isNew = picture.Refresh(display.Width, display.Height, surface!);
        if (!isNew)
            return;
        // The 3D side may have called OpenGL since, if only to load a texture.
        display.ResetSkia();
        picture.Paint(surface!.Canvas);
        surface.Flush();
    }

    /// <summary>Lays the interface over what was drawn in this frame. When nothing changed at all, nothing is done.</summary>
    internal static void Draw()
    {
        if (Display.Current is not { } display)
            return;
        Paint();
        isUpToDate = false;
        if (!isNew && !display.IsDrawn && !wasOverPicture && !display.IsWanted)
            return;
        display.ResetSkia();
        var window = display.Surface.Canvas;
        wasOverPicture = display.IsDrawn;
        if (!display.IsDrawn)
            window.Clear(SKColors.Black);
        for (var i = 0; i < picture.Covered.Count; i++)
        {
            window.Save();
            window.ClipRect(picture.Covered[i]);
            window.DrawSurface(surface!, 0, 0);
            window.Restore();
        }
        display.IsDrawn = true;
    }
}
