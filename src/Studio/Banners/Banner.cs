using Nerith.Studio.Pictures;
using SkiaSharp;
using static Nerith.Studio.Pictures.Drawing;

namespace Nerith.Studio.Banners;

/// <summary>A title on the left, and on the right its characters before a facet, all in two colours.</summary>
sealed record Banner(SKColor Deep, SKColor Light, string Overline, string[] Title)
{
    const int Width = 768, Height = 272, PosterWidth = 1024, PosterHeight = 576;
    const float Margin = 36, LargestLetter = 62, OverlineSize = 19, LineHeight = 1.14f;

    /// <summary>The lettering stands a little high, which leaves the lower edge to the screen.</summary>
    const float LetteringMiddle = 116;

    /// <summary>Where the busts stand, the front one first: alone, and as a pair.</summary>
    static readonly SKRect[][] areas =
    [
        [SKRect.Create(420, -22, 380, 380)],
        [SKRect.Create(376, -8, 350, 350), SKRect.Create(546, -14, 320, 320)]
    ];

    static readonly SKRect[][] posterAreas =
    [
        [SKRect.Create(430, 6, 570, 570)],
        [SKRect.Create(360, 26, 550, 550), SKRect.Create(600, 76, 500, 500)]
    ];

    public SKImage Paint(SKImage background, IReadOnlyList<SKImage> figures) => Drawing.Paint(Width, Height, canvas =>
    {
        canvas.DrawImage(background, SKRect.Create(0, -Height / 4f, Width, Width * 9 / 16f), Sharp);
        canvas.Box(Across(Deep.Faded(0.95f), Deep.Towards(Light, 0.35f).Faded(0.72f), Light.Faded(0.5f)), 0, 0, Width, Height);
        canvas.Facet(Width * 0.8f, Height * 0.56f, Height * 0.8f, 0.3f);
        canvas.Polygon(Line(GoldLight.Faded(0.6f), 2), Hexagon(Width * 0.8f, Height * 0.56f, Height * 0.87f));
        Glitter(canvas);

        using var halo = new SKPaint { ImageFilter = SKImageFilter.CreateDropShadow(0, 0, 7, 7, Light.Lighter(0.7f)) };
        foreach (var (figure, area) in figures.Zip(areas[figures.Count - 1]).Reverse())
            canvas.DrawImage(figure, area, Sharp, halo);
        canvas.Box(Fall(Height * 0.68f, Height, Deep.Faded(0), Deep.Darker(0.6f).Faded(0.7f)), 0, 0, Width, Height);
        Letter(canvas, Margin, SKTextAlign.Left, room: areas[figures.Count - 1][0].Left + Margin / 2);
    });

    /// <summary>The place in full, with its characters on the right and no word.</summary>
    public SKImage PaintPoster(SKImage background, IReadOnlyList<SKImage> figures) => Drawing.Paint(PosterWidth, PosterHeight, canvas =>
    {
        canvas.DrawImage(background, SKRect.Create(PosterWidth, PosterHeight), Sharp);
        canvas.Facet(PosterWidth * 0.7f, PosterHeight * 0.52f, PosterHeight * 0.56f, 0.34f);
        canvas.Polygon(Line(GoldLight.Faded(0.7f), 2.5f), Hexagon(PosterWidth * 0.7f, PosterHeight * 0.52f, PosterHeight * 0.6f));
        Glitter(canvas);
        using var halo = new SKPaint { ImageFilter = SKImageFilter.CreateDropShadow(0, 0, 10, 10, Light) };
        foreach (var (figure, area) in figures.Zip(posterAreas[figures.Count - 1]).Reverse())
            canvas.DrawImage(figure, area, Sharp, halo);
        canvas.Box(Fall(PosterHeight * 0.7f, PosterHeight, Deep.Faded(0), Deep.Faded(0.6f)), 0, 0, PosterWidth, PosterHeight);
    });

    public SKImage PaintLettering() =>
        Drawing.Paint(Width, Height, canvas => Letter(canvas, Width / 2f, SKTextAlign.Center, Width - 2 * Margin));

    static SKPaint Across(params SKColor[] colours) =>
        new() { Shader = SKShader.CreateLinearGradient(new(0, 0), new(Width, 0), colours, SKShaderTileMode.Clamp) };

    void Glitter(SKCanvas canvas)
    {
        var chance = new Random((int)(uint)Deep);
        for (var i = 0; i < 22; i++)
            canvas.Facet(chance.Next(Width), chance.Next(Height), chance.Next(3, 11), 0.2f + 0.4f * chance.NextSingle());
    }

    void Letter(SKCanvas canvas, float x, SKTextAlign align, float room)
    {
        using var font = Serif(LargestLetter);
        using var small = Serif(OverlineSize);
        float SizeOf(string line) => LargestLetter * MathF.Min(1, room / font.MeasureText(line));
        var sizes = Title.Select(SizeOf).ToList();
        var y = LetteringMiddle - sizes.Sum() * LineHeight / 2;

        using var gold = Flat(GoldLight);
        canvas.DrawText(string.Join(' ', Overline.ToCharArray()), x, y + 4, align, small, gold);
        using var edge = Line(Deep.Darker(0.55f), 8);
        edge.ImageFilter = SKImageFilter.CreateDropShadow(0, 3, 4, 4, SKColors.Black.Faded(0.4f));
        foreach (var (line, size) in Title.Zip(sizes))
        {
            font.Size = size;
            y += size * LineHeight;
            using var fill = Fall(y - size, y, SKColors.White, SKColors.White, GoldLight);
            canvas.DrawText(line, x, y, align, font, edge);
            canvas.DrawText(line, x, y, align, font, fill);
        }
    }
}
