using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>
/// The colours, sizes and random numbers with which one picture of a scenery is painted.
/// </summary>
sealed class Easel(Scenery scenery, Random random, SKPoint head)
{
    public const float Width = Illustration.Width, Height = Illustration.Height, Horizon = 520;

    /// <summary>The backdrop is painted smaller and blurred, as a lens would show what lies behind a figure.</summary>
    const float Scale = 0.6f, Blur = 1.1f;

    public SKColor Top { get; } = SKColor.Parse(scenery.Sky[0]);
    public SKColor Middle { get; } = SKColor.Parse(scenery.Sky[1]);
    public SKColor Low { get; } = SKColor.Parse(scenery.Sky[^1]);
    public SKColor Sun { get; } = SKColor.Parse(scenery.Sun);
    public SKColor Land { get; } = SKColor.Parse(scenery.Land);
    public SKColor Accent { get; } = SKColor.Parse(scenery.Accent);
    public SKPoint SunPlace { get; } = new(scenery.SunPlace[0] * Width, scenery.SunPlace[1] * Height);
    public Mote Motes => scenery.Motes;

    /// <summary>Where the figure's head is: nothing may cover it.</summary>
    public SKPoint Head => head;

    /// <summary>The x, in pixels, of the middle of the side on which no figure stands.</summary>
    public float Free => head.X > Width / 2 ? Width * 0.22f : Width * 0.78f;

    public float Any(float from, float to) => float.Lerp(from, to, random.NextSingle());

    /// <summary>The land's colour through the air, from near (0) to the horizon (1).</summary>
    public SKColor Distant(float far) => Land.Towards(Middle.Towards(Low, far * 0.6f), far);

    public SKImage Backdrop()
    {
        var across = (int)(Width * Scale);
        var down = (int)(Height * Scale);
        using var crisp = Drawing.Paint(across, down, canvas =>
        {
            canvas.Scale(Scale);
            canvas.Box(Drawing.Fall(0, Horizon, Top, Middle, Low), 0, 0, Width, Height);
            canvas.Glow(SunPlace.X, SunPlace.Y, 560, 400, Sun, 0.5f);
            canvas.Glow(SunPlace.X, SunPlace.Y, 130, 130, Sun.Lighter(0.7f), 0.9f);
            foreach (var layer in scenery.Layers)
                PainterOf(layer)(canvas, this);
        });
        using var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(Blur, Blur, SKShaderTileMode.Clamp) };
        return Drawing.Paint(across, down, canvas =>
        {
            canvas.DrawImage(crisp, 0, 0, Drawing.Smooth);
            canvas.DrawImage(crisp, 0, 0, Drawing.Smooth, blur);
        });
    }

    static Action<SKCanvas, Easel> PainterOf(Layer layer) => layer switch
    {
        Layer.Stars => Heavens.Stars,
        Layer.Moon => Heavens.Moon,
        Layer.Clouds => Heavens.Clouds,
        Layer.Rays => Heavens.Rays,
        Layer.Sigil => Heavens.Sigil,
        Layer.Peaks => Nature.Peaks,
        Layer.Hills => Nature.Hills,
        Layer.Water => Nature.Water,
        Layer.Trees => Nature.Trees,
        Layer.Boughs => Nature.Boughs,
        Layer.Meadow => Nature.Meadow,
        Layer.Crystals => Nature.Crystals,
        Layer.Castle => Buildings.Castle,
        Layer.Arches => Buildings.Arches,
        Layer.Shelves => Buildings.Shelves,
        _ => Buildings.Lanterns,
    };
}
