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

    /// <summary>
    /// The last picture of the whole display, and what lies behind the interface in it: nothing, or a world that stands
    /// still.
    /// </summary>
    static (RenderTexture Picture, RenderTexture? Ground)? whole;

    /// <summary>Grows with every change in any canvas.</summary>
    internal static int Version { get; private set; }

    /// <summary>Whether the last frame was drawn as well, so that this one continues its movements.</summary>
    internal static bool GoesOn { get; private set; }

    /// <summary>Has the interface drawn again, because something in it has changed, moved, come or gone.</summary>
    public static void MarkChanged() => Version++;

    /// <summary>Whether what has changed waits for the next frame, see <see cref="Postpone"/>.</summary>
    internal static bool IsWaiting => isPostponed && Time.Frame - lastFrame == 1 && Display.Current is { IsWanted: false };

    /// <summary>
    /// Leaves the interface's new picture to the next frame, because this one has much else to do, such as making a
    /// screen. Never twice in a row.
    /// </summary>
    public static void Postpone() => isPostponed = !wasPostponed;

    /// <summary>
    /// Begins to paint what has changed, once a frame. The renderer calls it before it draws, so that both happen at
    /// the same time; without a camera, <see cref="Draw"/> does.
    /// </summary>
    internal static void Paint()
    {
        if (isUpToDate || Display.Current is not { } display)
            return;
        isUpToDate = true;
        isNew = false;
        wasPostponed = IsWaiting;
        isPostponed = false;
        GoesOn = Time.Frame - lastFrame == 1;
        lastFrame = Time.Frame;
        if (wasPostponed)
            return;
        isNew = picture.Refresh(display.Width, display.Height);
        if (isNew)
            picture.Paint();
    }

    /// <summary>Draws the interface over what was drawn in this frame. Does nothing if nothing has changed.</summary>
    internal static void Draw()
    {
        if (Display.Current is not { } display)
            return;
        Paint();
        isUpToDate = false;
        // The last picture stays on the screen.
        if (wasPostponed && !display.IsDrawn)
            return;
        if (isNew || display.IsDrawn || wasOverPicture || display.IsWanted)
            LayOver(display);
        FlatPicture.PaintAhead();
    }

    static void LayOver(Display display)
    {
        using var session = Gpu.Use();
        material ??= new Material("Canvas") { Blend = Blend.Premultiplied };
        material.Set("_MainTex", picture.Texture);
        wasOverPicture = display.IsDrawn;
        if (!display.IsDrawn && display.IsSoftware)
            LayOverStill(display);
        else
        {
            Gpu.SetTarget(null);
            if (!display.IsDrawn)
                LayGround(SceneDrawing.Still, null);
            for (var i = 0; i < picture.Covered.Count; i++)
                Gpu.DrawPicture(material, 1, SKRectI.Ceiling(picture.Covered[i], outwards: true));
        }
        display.IsDrawn = true;
    }

    /// <summary>
    /// Draws the interface while no camera draws: the picture of the whole display is kept, and only what has changed
    /// is drawn again.
    /// </summary>
    static void LayOverStill(Display display)
    {
        var ground = SceneDrawing.Still;
        var isKept = whole is { } kept && kept.Ground == ground
            && (kept.Picture.Width, kept.Picture.Height) == (display.Width, display.Height);
        if (!isKept)
        {
            ForgetWhole();
            whole = (Gpu.Temporary(display.Width, display.Height), ground);
        }
        var target = whole!.Value.Picture;
        Gpu.SetTarget(target);
        if (!isKept)
            LayOver(SKRectI.Create(display.Width, display.Height));
        else if (isNew)
            foreach (var part in picture.Painted)
                LayOver(SKRectI.Ceiling(part, outwards: true));
        Gpu.Copy(target, null);

        void LayOver(SKRectI part)
        {
            using var cut = Gpu.Scissor(part);
            LayGround(ground, target);
            Gpu.DrawPicture(material!, 1);
        }
    }

    static void LayGround(RenderTexture? ground, RenderTexture? target)
    {
        if (ground is not null)
            Gpu.Copy(ground, target);
        else
            Gpu.Clear(Color.Black.ToVector(), depth: false);
    }

    /// <summary>Releases the picture of the whole display, because a camera draws again.</summary>
    internal static void ForgetWhole()
    {
        if (whole is { } kept)
            Gpu.Return(kept.Picture);
        whole = null;
    }
}
