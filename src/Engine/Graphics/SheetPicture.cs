using Silk.NET.OpenGL;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The picture of canvases that are seen together. It is kept from frame to frame, and only the places where
/// something changed are painted anew.
/// </summary>
sealed class SheetPicture : IDisposable
{
    /// <summary>Smaller changes are painted as fast together with everything below them.</summary>
    const int LeastGround = 32 * 32;

    /// <summary>
    /// Pixels around a change for which the ground is painted too, because the next change lies beside it.
    /// </summary>
    const int GroundMargin = 32;

    /// <summary>The most frames between two pictures of one movement: some things move in steps.</summary>
    const int LongestStep = 6;

    /// <summary>
    /// After how many paintings the ground is made again, if more steps have stood still than it holds.
    /// </summary>
    const int GroundAge = 8;

    /// <summary>After how many frames without use the ground is released.</summary>
    const int GroundRest = 30;

    readonly DisplayList list = new();
    readonly RenderTexture texture = new(1, 1);
    readonly CpuPainting painting = new();
    // Made once, because each would be garbage in every painted frame.
    readonly Action<SKRectI, IntPtr> upload;
    readonly Action<SKCanvas, SKRect> drawAll, drawMoving, drawGround;
    readonly Predicate<SKRect> isNewGround;
    readonly List<SKRect> formerGround = [];
    Damage damage = new(SKRect.Empty), painted = new(SKRect.Empty), covered = new(SKRect.Empty);
    (int Width, int Height, Display? Display) size;
    int version = -1, coveredVersion = -1;

    /// <summary>
    /// The parts of the picture whose ground is known: the pixels of the lowest steps, over which others move.
    /// </summary>
    Damage ground = new(SKRect.Empty);

    int groundSteps, groundFrame;

    /// <summary>
    /// The number of steps that have stood still, and in how many paintings, since this was last reset.
    /// </summary>
    (int Steps, int Paintings) steady = (int.MaxValue, 0);

    int lastPaint;

    public SheetPicture()
    {
        upload = Upload;
        drawAll = list.Draw;
        drawMoving = (canvas, within) => list.Draw(canvas, within, groundSteps, list.Count);
        drawGround = (canvas, within) => list.Draw(canvas, within, 0, groundSteps);
        isNewGround = area => !Damage.HasRoomFor(area, formerGround);
    }

    /// <summary>The picture, whose first row is the upper one. Reading it waits until it is painted.</summary>
    public RenderTexture Texture
    {
        get
        {
            FinishPainting();
            return texture;
        }
    }

    /// <summary>The parts that the last painting has changed.</summary>
    public List<SKRect> Painted => painted.Parts;

    /// <summary>The parts outside which the picture is empty.</summary>
    public List<SKRect> Covered
    {
        get
        {
            if (coveredVersion != version)
            {
                coveredVersion = version;
                covered.Clear();
                list.FindCovered(covered);
            }
            return covered.Parts;
        }
    }

    /// <summary>Finds what has changed since the last call. True when <see cref="Paint"/> has something to do.</summary>
    /// <param name="distance">How far before the camera the canvases stand.</param>
    public bool Refresh(int width, int height, Camera? camera = null, float distance = 0)
    {
        // After a frame that failed, a painting may still be running.
        FinishPainting();
        if (size != (width, height, Display.Current))
        {
            size = (width, height, Display.Current);
            texture.Resize(width, height);
            damage = new Damage(SKRect.Create(width, height));
            painted = new Damage(SKRect.Create(width, height));
            covered = new Damage(SKRect.Create(width, height));
            ground = new Damage(SKRect.Create(width, height));
            damage.Add(SKRect.Create(width, height));
            version = -1;
            coveredVersion = -1;
        }
        if (version != InterfaceLayer.Version)
        {
            version = InterfaceLayer.Version;
            list.Clear();
            var canvases = Canvas.Active;
            for (var i = 0; i < canvases.Count; i++)
                if (canvases[i] is { IsSheet: true } sheet && sheet.DrawnBy == camera
                    && (camera is null || sheet.Root.Distance == distance)
                    && ToPixels(sheet.Root, camera) is { } toPixels)
                    list.Add(sheet, toPixels);
            list.FindChanges(damage);
            if (list.Unchanged < groundSteps)
                ground.Clear();
        }
        if (Time.Frame - groundFrame is > GroundRest or < 0)
        {
            ground.Clear();
            painting.ForgetGround();
        }
        return damage.Parts.Count > 0;
    }

    /// <summary>Begins to paint what has changed. 3D drawing can go on at the same time.</summary>
    public void Paint()
    {
        if (Display.Current!.PaintsItself)
        {
            painting.Show(SKRectI.Create(size.Width, size.Height));
            PaintOnGround();
        }
        else
            PaintWithOpenGl(Display.Current);
        (damage, painted) = (painted, damage);
        damage.Clear();
    }

    public void Dispose()
    {
        painting.Dispose();
        texture.Dispose();
    }

    /// <summary>
    /// Paints what moves over the kept pixels of everything that lies below it and stands still. These are made in the
    /// second frame of a movement.
    /// </summary>
    void PaintOnGround()
    {
        var goesOn = Time.Frame - lastPaint <= LongestStep;
        lastPaint = Time.Frame;
        steady = (Math.Min(steady.Steps, list.Unchanged), steady.Paintings + 1);
        if (steady.Paintings == GroundAge)
        {
            if (steady.Steps > groundSteps)
                ground.Clear();
            steady = (int.MaxValue, 0);
        }
        formerGround.Clear();
        formerGround.AddRange(ground.Parts);
        if (goesOn && list.Unchanged > 0 && damage.Size >= LeastGround)
            GrowGround();
        if (FirstWithoutGround() is null)
        {
            groundFrame = Time.Frame;
            painting.Start(damage.Parts, drawMoving, drawGround, isNewGround);
        }
        else
            painting.Start(damage.Parts, drawAll);
    }

    /// <summary>The first changed place whose ground is not known; null if there is none.</summary>
    SKRect? FirstWithoutGround()
    {
        foreach (var part in damage.Parts)
            if (!ground.Contains(part))
                return part;
        return null;
    }

    /// <summary>Adds the ground of everything that has changed, where it isn't known yet.</summary>
    void GrowGround()
    {
        if (ground.Parts.Count == 0)
            groundSteps = list.Unchanged;
        while (FirstWithoutGround() is { } part)
        {
            ground.Add(SKRect.Inflate(part, GroundMargin, GroundMargin));
            // The new part may have been joined with parts that were known.
            foreach (var area in ground.Parts)
                if (!formerGround.Contains(area))
                    damage.Add(area);
        }
    }

    void FinishPainting() => painting.Finish(upload);

    unsafe void Upload(SKRectI area, IntPtr pixels)
    {
        var gl = Display.Current!.Gl;
        gl.BindTexture(TextureTarget.Texture2D, texture.Id);
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, size.Width);
        gl.TexSubImage2D(TextureTarget.Texture2D, 0, area.Left, area.Top, (uint)area.Width, (uint)area.Height,
            PixelFormat.Rgba, PixelType.UnsignedByte, (void*)pixels);
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
    }

    void PaintWithOpenGl(Display display)
    {
        const uint texture2D = 0x0DE1, rgba8 = 0x8058;
        // Read first, because it may have to be made.
        var info = new GRGlTextureInfo(texture2D, texture.Id, rgba8);
        display.ResetSkia();
        using var backend = new GRBackendTexture(size.Width, size.Height, false, info);
        using var surface = SKSurface.Create(display.Skia, backend, GRSurfaceOrigin.TopLeft, SKColorType.Rgba8888);
        foreach (var part in damage.Parts)
        {
            surface.Canvas.Save();
            surface.Canvas.ResetMatrix();
            surface.Canvas.ClipRect(part);
            surface.Canvas.Clear();
            list.Draw(surface.Canvas, part);
            surface.Canvas.Restore();
        }
        surface.Flush();
        display.Skia.Flush();
        Gpu.TakeOver();
    }

    /// <summary>
    /// The matrix from the world to pixels. A canvas fills the whole picture with its rectangle; what stands in front
    /// of its plane looks larger to a perspective camera.
    /// </summary>
    Matrix4x4? ToPixels(Canvas root, Camera? camera)
    {
        var rect = root.Quad.Rect;
        if (rect.Width <= 0 || rect.Height <= 0 || !Matrix4x4.Invert(root.Transform.World, out var toSheet))
            return null;
        float x = size.Width / rect.Width, y = size.Height / rect.Height;
        var toPixels = new Matrix4x4(
            x, 0, 0, 0,
            0, -y, 0, 0,
            0, 0, 1, 0,
            -rect.X * x, rect.Top * y, 0, 1);
        var sight = Matrix4x4.Identity;
        if (camera is { IsOrthographic: false })
            sight.M34 = 2 * MathF.Tan(camera.FieldOfView * MathF.PI / 360) / rect.Height;
        return toSheet * sight * toPixels;
    }
}
