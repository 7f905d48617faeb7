using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Puts the canvases of a camera into its picture. Things that stand before a canvas cover it.</summary>
static class CanvasDrawing
{
    static readonly List<float> distances = [];
    static Material? material;

    /// <param name="isFar">Whether those in the far half of the camera's view are drawn: they come before transparent things, the others after.</param>
    public static void Draw(Camera camera, CameraPicture picture, bool isFar)
    {
        distances.Clear();
        for (var i = 0; i < Canvas.Active.Count; i++)
            if (Canvas.Active[i] is { IsSheet: true } canvas && canvas.DrawnBy == camera
                && canvas.Root.Distance is var distance && distance > camera.Far / 2 == isFar && !distances.Contains(distance))
                distances.Add(distance);
        distances.Sort(static (a, b) => b.CompareTo(a));
        foreach (var distance in distances)
            Draw(camera, picture, distance);
    }

    static void Draw(Camera camera, CameraPicture picture, float distance)
    {
        var sheet = Gpu.Temporary(picture.Color.Width, picture.Color.Height);
        Paint(camera, sheet, distance);
        picture.SetTarget(null);
        var clip = Vector4.Transform(new Vector4(0, 0, distance, 1), camera.Projection);
        material ??= new Material("Canvas") { Blend = Blend.Alpha };
        material.Set("_MainTex", sheet);
        // The far plane's own depth is the last that shows.
        material.Set("_Depth", MathF.Min(clip.Z / clip.W, 1));
        Gpu.DrawPicture(material, 0);
        Gpu.Return(sheet);
    }

    static void Paint(Camera camera, RenderTexture sheet, float distance)
    {
        const uint texture2D = 0x0DE1, rgba8 = 0x8058;
        var display = Display.Current!;
        var texture = new GRGlTextureInfo(texture2D, sheet.Id, rgba8);
        display.ResetSkia();
        using (var backend = new GRBackendTexture(sheet.Width, sheet.Height, false, texture))
        using (var surface = SKSurface.Create(display.Skia, backend, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888))
        {
            surface.Canvas.Clear(SKColors.Transparent);
            InterfaceLayer.Draw(camera, distance, surface.Canvas, camera.ViewProjection, sheet.Width, sheet.Height);
            surface.Flush();
        }
        display.Skia.Flush();
        Gpu.TakeOver();
    }
}
