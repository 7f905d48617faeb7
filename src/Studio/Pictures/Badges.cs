using SkiaSharp;
using static Nerith.Studio.Pictures.Drawing;

namespace Nerith.Studio.Pictures;

/// <summary>The small pictures: faces on a ground of their own colour, faces in a facet, and names.</summary>
static class Badges
{
    static readonly SKColor Ink = new(0x1C, 0x2A, 0x3B), Gold = new(0xD8, 0xB0, 0x66);

    public static SKImage OnGround(
        Photo photo, SKColor colour, int width, int height, float span, float headAt) => Paint(width, height, canvas =>
    {
        canvas.Box(Fall(0, height, colour.Lighter(0.62f), colour.Lighter(0.12f)), 0, 0, width, height);
        canvas.Facet(width * 0.5f, height * 0.42f, width * 0.62f, 0.42f);
        canvas.Facet(width * 0.98f, height * 0.04f, width * 0.2f, 0.4f);
        photo.Draw(canvas, width, height, span, headAt);
    });

    public static SKImage InGloom(Photo photo, SKColor colour) => Paint(photo.Image.Width, photo.Image.Height, canvas =>
    {
        var size = photo.Image.Width;
        canvas.Box(Fall(0, size, Ink, Ink.Towards(colour, 0.45f)), 0, 0, size, size);
        canvas.Glow(size * 0.5f, size * 0.55f, size * 0.7f, size * 0.7f, colour.Lighter(0.3f), 0.8f);
        canvas.Facet(size * 0.5f, size * 0.5f, size * 0.56f, 0.2f);
        canvas.DrawImage(photo.Image, 0, 0, Smooth);
    });

    /// <summary>Cuts a square picture to a facet with an edge: white, or gold if it is chosen.</summary>
    public static SKImage InFacet(SKImage square, bool isChosen, float gleam = 0) => Paint(square.Width, square.Height, canvas =>
    {
        using var picture = square;
        var middle = picture.Width / 2f;
        var corners = Hexagon(middle, middle, middle * 0.94f);
        using var shape = Outline(corners);
        canvas.Save();
        canvas.ClipPath(shape, antialias: true);
        canvas.DrawImage(picture, 0, 0, Smooth);
        canvas.Facet(middle, middle, middle, gleam);
        canvas.Restore();
        canvas.Polygon(Line(isChosen ? Gold : Ink.Faded(0.45f), middle * 0.10f), corners);
        canvas.Polygon(Line(isChosen ? GoldLight : SKColors.White, middle * 0.06f), corners);
    });

    /// <summary>A heroine's token: a gem of her colour with her initial.</summary>
    public static SKImage Charm(string initial, SKColor colour, int size) => InFacet(Paint(size, size, canvas =>
    {
        canvas.Box(Fall(0, size, colour, colour.Darker(0.6f)), 0, 0, size, size);
        Write(canvas, initial, new(size / 2f, size * 0.68f), size * 0.5f, colour);
    }), isChosen: true, gleam: 0.3f);

    public static SKImage Name(string name, string? below, SKColor colour, int width, int height) => Paint(width, height, canvas =>
    {
        Write(canvas, name, new(width / 2f, height * (below is null ? 0.74f : 0.58f)),
            height * (below is null ? 0.66f : 0.54f), colour);
        if (below is not null)
            Write(canvas, below, new(width / 2f, height * 0.88f), height * 0.19f, colour);
    });

    public static SKImage Blurred(SKImage picture, int size) => Paint(size, size, canvas =>
    {
        using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(size / 64f, size / 64f) };
        canvas.DrawImage(picture, new SKRect(0, 0, size, size), Smooth, blur);
    });

    static void Write(SKCanvas canvas, string text, SKPoint position, float size, SKColor colour)
    {
        using var font = Serif(size);
        using var edge = Line(colour.Darker(0.45f), 2 + size * 0.09f);
        using var fill = Fall(position.Y - size, position.Y, SKColors.White, SKColors.White, colour.Lighter(0.65f));
        canvas.DrawText(text, position, SKTextAlign.Center, font, edge);
        canvas.DrawText(text, position, SKTextAlign.Center, font, fill);
    }
}
