using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The picture of all canvases, which lies over the 3D picture. It is kept from frame to frame, and only the places
/// where something changed are painted anew.
/// </summary>
public static class InterfaceLayer
{
    static readonly DisplayList list = new();
    static readonly DisplayList sheets = new();
    static readonly SKPaint clearing = new() { BlendMode = SKBlendMode.Clear };
    static SKSurface? surface;
    static SKCanvas? canvas;
    static Damage damage = new(SKRect.Empty);
    static (GRContext, int, int) made;
    static bool isChanged = true;
    static bool isOverPicture;

    /// <summary>Something that an interface shows has changed, moved, come or gone.</summary>
    public static void MarkChanged()
    {
        isChanged = true;
        Version++;
    }

    /// <summary>Another number after every change; who remembers what he saw need not look again while it stays.</summary>
    internal static int Version { get; private set; }

    /// <summary>Draws the canvases that belong to a camera through its eyes. The matrix leads from the world to the camera's clip space.</summary>
    public static void Draw(Camera camera, float distance, SKCanvas target, in Matrix4x4 toClip, int width, int height)
    {
        sheets.Clear();
        var toPixels = toClip * new Matrix4x4(
            width / 2f, 0, 0, 0,
            0, height / -2f, 0, 0,
            0, 0, 1, 0,
            width / 2f, height / 2f, 0, 1);
        var canvases = Canvas.Active;
        for (var i = 0; i < canvases.Count; i++)
            if (canvases[i] is { IsSheet: true } sheet && sheet.DrawnBy == camera && sheet.Root.Distance == distance)
                sheets.Add(sheet, toPixels);
        target.Save();
        sheets.Draw(target, SKRect.Create(width, height));
        target.Restore();
    }

    /// <summary>Lays the interface over what was drawn in this frame. When nothing changed at all, nothing is done.</summary>
    internal static void Draw()
    {
        if (Display.Current is not { } display)
            return;
        Prepare(display);
        if (isChanged)
        {
            isChanged = false;
            list.Clear();
            var canvases = Canvas.Active;
            for (var i = 0; i < canvases.Count; i++)
                if (canvases[i] is { IsSheet: true, DrawnBy: null } sheet && ToPixels(sheet.Root, display) is { } toPixels)
                    list.Add(sheet, toPixels);
            list.FindChanges(damage);
        }
        var isNew = damage.Parts.Count > 0;
        if (!isNew && !display.IsDrawn && !isOverPicture)
            return;
        // The 3D side may have called OpenGL since, if only to load a texture.
        display.ResetSkia();
        if (isNew)
            Paint();
        var window = display.Surface.Canvas;
        isOverPicture = display.IsDrawn;
        if (!isOverPicture)
            window.Clear(SKColors.Black);
        window.DrawSurface(surface!, 0, 0);
        display.IsDrawn = true;
    }

    static void Prepare(Display display)
    {
        if (made == (display.Skia, display.Width, display.Height))
            return;
        made = (display.Skia, display.Width, display.Height);
        surface?.Dispose();
        surface = SKSurface.Create(display.Skia, true, new SKImageInfo(display.Width, display.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        canvas = surface.Canvas;
        canvas.Clear(SKColors.Transparent);
        var whole = SKRect.Create(display.Width, display.Height);
        damage = new Damage(whole);
        damage.Add(whole);
        isChanged = true;
    }

    static void Paint()
    {
        foreach (var part in damage.Parts)
        {
            canvas!.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(part);
            canvas.DrawPaint(clearing);
            list.Draw(canvas, part);
            canvas.Restore();
        }
        damage.Clear();
    }

    /// <summary>A canvas over everything fills the whole picture with its rectangle.</summary>
    static Matrix4x4? ToPixels(Canvas sheet, Display display)
    {
        var rect = ((Quadnode)sheet.Transform).Rect;
        if (rect.Width <= 0 || rect.Height <= 0 || !Matrix4x4.Invert(sheet.Transform.World, out var toSheet))
            return null;
        float x = display.Width / rect.Width, y = display.Height / rect.Height;
        return toSheet * new Matrix4x4(
            x, 0, 0, 0,
            0, -y, 0, 0,
            0, 0, 1, 0,
            -rect.X * x, rect.Top * y, 0, 1);
    }
}
