using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>A figure in a painted scenery, joined to it by the same light and air.</summary>
static class Illustration
{
    public const int Width = 1334, Height = 750;

    /// <summary>Glows are worked out on a picture this many times smaller.</summary>
    const int Coarse = 8;

    static SKRect Whole => new(0, 0, Width, Height);

    /// <summary>Paints in the same units, whatever the picture's size.</summary>
    public static SKImage Paint(int width, int height, Action<SKCanvas> draw) => Drawing.Paint(width, height, canvas =>
    {
        canvas.Scale((float)width / Width, (float)height / Height);
        draw(canvas);
    });

    public static Photo Make(Model model, Shot shot, Scenery scenery, int seed)
    {
        // On a stage figures are small, and icons are cut from the picture.
        var sharpness = shot.Setting is null ? 1 : 2;
        using var photo = Photographer.Take(model, shot, scenery, Width * sharpness, Height * sharpness);
        var easel = new Easel(scenery, new Random(seed), new(photo.Head.X / sharpness, photo.Head.Y / sharpness));
        using var plain = Paint(Width * sharpness, Height * sharpness, canvas =>
        {
            Behind(canvas, photo, shot, easel);
            Stand(canvas, photo.Image, easel);
            Before(canvas, photo);
            Motes.Scatter(canvas, easel, isNear: true);
        });
        return photo with { Image = Develop(plain, easel), Behind = null, Before = null };
    }

    /// <summary>The last touch, which joins all that was painted.</summary>
    public static SKImage Develop(SKImage plain, Easel easel) => Paint(plain.Width, plain.Height, canvas =>
    {
        canvas.DrawImage(plain, Whole, Drawing.Smooth);
        Haze(canvas, plain, null, 0.28f, SKBlendMode.SoftLight);
        Haze(canvas, plain, null, 0.08f, SKBlendMode.Lighten);
        canvas.Glow(easel.SunPlace.X, easel.SunPlace.Y, 620, 520, easel.Sun, 0.10f);
    });

    /// <summary>Paints everything behind a figure, with its glow.</summary>
    public static void Behind(SKCanvas canvas, Photo figure, Shot shot, Easel easel)
    {
        if (figure.Behind is { } stage)
        {
            canvas.DrawImage(stage, Whole, Drawing.Smooth);
            return;
        }
        Land(canvas, shot, easel);
        Motes.Scatter(canvas, easel, isNear: false);
        Gleam(canvas, figure.Image, easel);
    }

    /// <summary>Draws what stands between a figure and the camera, out of focus.</summary>
    public static void Before(SKCanvas canvas, Photo figure)
    {
        if (figure.Before is not { } things)
            return;
        using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(2.2f, 2.2f) };
        canvas.DrawImage(things, Whole, Drawing.Smooth, blur);
    }

    /// <summary>The scenery with nobody in it, and nothing in the air.</summary>
    public static void Land(SKCanvas canvas, Shot shot, Easel easel)
    {
        using var backdrop = easel.Backdrop();
        // The horizon leans with the camera, though less: the backdrop has to grow to fill the corners.
        var lean = -shot.Camera.Z / 2;
        var size = 1 + MathF.Abs(shot.Camera.Z) / 62;
        canvas.Save();
        canvas.RotateDegrees(lean, Width / 2f, Height / 2f);
        canvas.Scale(size, size, Width / 2f, Height / 2f);
        canvas.DrawImage(backdrop, Whole, Drawing.Smooth);
        canvas.Restore();
    }

    /// <summary>Paints the light that a figure sheds on the background.</summary>
    public static void Gleam(SKCanvas canvas, SKImage figure, Easel easel) =>
        Haze(canvas, figure, SKColorFilter.CreateBlendMode(easel.Sun, SKBlendMode.SrcIn), 0.55f, SKBlendMode.Screen);

    /// <summary>
    /// Draws a figure with the land's colour towards the feet, and an edge of light on the side of the sun.
    /// </summary>
    public static void Stand(SKCanvas canvas, SKImage figure, Easel easel)
    {
        canvas.SaveLayer();
        canvas.DrawImage(figure, Whole, Drawing.Smooth);
        var dusk = Drawing.Fall(Height * 0.45f, Height, easel.Land.Faded(0), easel.Land.Faded(0.14f));
        dusk.BlendMode = SKBlendMode.SrcATop;
        canvas.Box(dusk, 0, 0, Width, Height);

        using var onHer = Drawing.Flat(SKColors.White.Faded(0.8f), SKBlendMode.SrcATop);
        using var light = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(easel.Sun.Lighter(0.4f), SKBlendMode.SrcIn) };
        using var away = new SKPaint { BlendMode = SKBlendMode.DstOut };
        canvas.SaveLayer(onHer);
        canvas.DrawImage(figure, Whole, Drawing.Smooth, light);
        canvas.Translate(easel.SunPlace.X > Width / 2 ? -3.5f : 3.5f, 2.5f);
        canvas.DrawImage(figure, Whole, Drawing.Smooth, away);
        canvas.Restore();
        canvas.Restore();
    }

    static void Haze(SKCanvas canvas, SKImage picture, SKColorFilter? stain, float strength, SKBlendMode blend)
    {
        using var blur = new SKPaint();
        blur.ImageFilter = SKImageFilter.CreateBlur(2, 2, SKShaderTileMode.Clamp);
        blur.ColorFilter = stain;
        using var small = Drawing.Paint(Width / Coarse, Height / Coarse,
            coarse => coarse.DrawImage(picture, new SKRect(0, 0, Width / Coarse, Height / Coarse), Drawing.Smooth, blur));
        using var paint = Drawing.Flat(SKColors.White.Faded(strength), blend);
        canvas.DrawImage(small, Whole, Drawing.Smooth, paint);
    }
}
