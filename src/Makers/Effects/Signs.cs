using System.Text.Json;
using SkiaSharp;

namespace Nerith.Makers.Effects;

/// <summary>
/// The interface's icons as pictures of effects, so that a state has the same sign on the stage as on its plate.
/// </summary>
static class Signs
{
    /// <summary>"sign:shield" is the icon "shield": hot lines in a cold border.</summary>
    public const string Prefix = "sign:";

    const int Pixels = 128;

    /// <summary>The side of the square on which icons are drawn, in their own units.</summary>
    const float Square = 30, Line = 2.1f, Border = 1.7f;

    public static string FileIn(string content) => Path.Combine(content, "Theme", "icons.json");

    public static EffectPicture Find(string name, string content)
    {
        using var json = JsonDocument.Parse(File.ReadAllText(FileIn(content)));
        if (!json.RootElement.GetProperty("icons").TryGetProperty(name[Prefix.Length..], out var icon))
            throw new FormatException($"the theme has no icon for the picture \"{name}\"");
        var cover = Draw(icon, Border * 2);
        var heat = Draw(icon, 0);
        return new(Pixels + 16, Pixels + 16, at => new(At(cover, at), At(heat, at)));
    }

    static float At(byte[] picture, PicturePoint at) =>
        picture[Math.Min((int)((1 - at.V) * Pixels), Pixels - 1) * Pixels + Math.Min((int)(at.U * Pixels), Pixels - 1)] / 255f;

    static byte[] Draw(JsonElement icon, float wider)
    {
        using var bitmap = new SKBitmap(Pixels, Pixels, SKColorType.Alpha8, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        canvas.Clear();
        canvas.Scale(Pixels / Square);
        canvas.Translate(Square / 2 - 12, Square / 2 - 12);
        foreach (var (part, style, width) in new[] { ("fill", SKPaintStyle.StrokeAndFill, 0),
            ("stroke", SKPaintStyle.Stroke, Line) })
            if (icon.TryGetProperty(part, out var data))
            {
                using var path = SKPath.ParseSvgPathData(data.GetString()!);
                paint.Style = style;
                paint.StrokeWidth = width + wider;
                canvas.DrawPath(path, paint);
            }
        return bitmap.Bytes;
    }
}
