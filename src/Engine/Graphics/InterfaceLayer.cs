using SkiaSharp;

namespace Nerith.Engine;

/// <summary>The canvases that belong to no camera, laid over the 3D picture.</summary>
public static class InterfaceLayer
{
    static readonly SheetPicture picture = new();
    static SKSurface? surface;
    static (GRContext Skia, int Width, int Height) made;
    static bool wasOverPicture;

    /// <summary>Grows with every change of any interface.</summary>
    internal static int Version { get; private set; }

    /// <summary>Something that an interface shows has changed, moved, come or gone.</summary>
    public static void MarkChanged() => Version++;

    /// <summary>Lays the interface over what was drawn in this frame. When nothing changed at all, nothing is done.</summary>
    internal static void Draw()
    {
        if (Display.Current is not { } display)
            return;
        if (made != (display.Skia, display.Width, display.Height))
        {
            made = (display.Skia, display.Width, display.Height);
            surface?.Dispose();
            surface = SKSurface.Create(display.Skia, true,
                new SKImageInfo(display.Width, display.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        }
        var isNew = picture.Refresh(display.Width, display.Height, surface!);
        if (!isNew && !display.IsDrawn && !wasOverPicture && !display.IsWanted)
            return;
        // The 3D side may have called OpenGL since, if only to load a texture.
        display.ResetSkia();
        if (isNew)
            picture.Paint(surface!.Canvas);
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
