using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// The picture of canvases that are seen together. It is kept from frame to frame, and only the places where
/// something changed are painted anew.
/// </summary>
sealed class SheetPicture
{
    readonly DisplayList list = new();
    Damage damage = new(SKRect.Empty), covered = new(SKRect.Empty);
    (int Width, int Height, object? Target) size;
    int version = -1, coveredVersion = -1;

    /// <summary>The parts outside which the picture is empty.</summary>
    public IReadOnlyList<SKRect> Covered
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

    /// <summary>Finds out what has changed since the last call. True when <see cref="Paint"/> has something to do.</summary>
    /// <param name="target">Where the picture is kept; another one says that what was painted so far is lost.</param>
    /// <param name="distance">How far before the camera the canvases stand.</param>
    public bool Refresh(int width, int height, object target, Camera? camera = null, float distance = 0)
    {
        if (size != (width, height, target))
        {
            size = (width, height, target);
            damage = new Damage(SKRect.Create(width, height));
            covered = new Damage(SKRect.Create(width, height));
            damage.Add(SKRect.Create(width, height));
            version = coveredVersion = -1;
        }
        if (version != InterfaceLayer.Version)
        {
            version = InterfaceLayer.Version;
            list.Clear();
            var canvases = Canvas.Active;
            for (var i = 0; i < canvases.Count; i++)
                if (canvases[i] is { IsSheet: true } sheet && sheet.DrawnBy == camera && (camera is null || sheet.Root.Distance == distance)
                    && ToPixels(sheet.Root, camera) is { } toPixels)
                    list.Add(sheet, toPixels);
            list.FindChanges(damage);
        }
        return damage.Parts.Count > 0;
    }

    public void Paint(SKCanvas canvas)
    {
        for (var i = 0; i < damage.Parts.Count; i++)
        {
            canvas.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(damage.Parts[i]);
            canvas.Clear();
            list.Draw(canvas, damage.Parts[i]);
            canvas.Restore();
        }
        damage.Clear();
    }

    /// <summary>
    /// Leads from the world to pixels. A canvas fills the whole picture with its rectangle; what comes out of its plane
    /// looks larger to a camera with perspective.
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
