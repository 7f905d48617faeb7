using Nerith.Studio.Pictures;
using Nerith.Makers.Figures;
using SkiaSharp;
using static Nerith.Studio.Pictures.Drawing;

namespace Nerith.Studio.Movies;

/// <summary>
/// The opening movie at any moment: a gem wakes in the night, each heroine comes out of a facet on her beat, and all of
/// them gather below the game's name. Places are in the interface's units.
/// </summary>
sealed class Opening(IReadOnlyList<(Heroine Heroine, Texture Picture)> cast) : IDisposable
{
    public const float Width = 1334, Height = 750;

    /// <summary>Seconds: a bar of the music for the prologue, half a bar for each heroine.</summary>
    public const float Prologue = 2.5f;

    const float Turn = 1.25f, Finale = 4, Wipe = 0.5f;

    const float MiddleX = Width / 2, MiddleY = Height / 2;

    /// <summary>Where the illustrations have their faces.</summary>
    static readonly SKPoint face = new(0.54f * Width, 0.27f * Height);

    static readonly SKColor night = new(0xFF101A33), dusk = new(0xFF2F5C8F), gold = GoldLight, vale = new(0xFF3FD0CB);

    readonly SKTypeface serif = SerifFace;

    public float Length => Prologue + cast.Count * Turn + Finale;

    public void Draw(SKCanvas canvas, float time)
    {
        var shot = Math.Min((int)MathF.Floor((time - Prologue) / Turn), cast.Count);
        var opened = shot < 0 ? 1 : (time - StartOf(shot)) / Wipe;
        if (opened < 1)
            DrawThroughFacet(canvas, shot, time, 60 + 900 * opened * (0.4f + 0.6f * opened));
        else
            DrawShot(canvas, Math.Max(shot, -1), time);
        canvas.Box(Flat(SKColors.Black.Faded(MathF.Max(1 - time / 0.5f, 1 - (Length - time) / 0.6f))), 0, 0, Width, Height);
    }

    public void Dispose()
    {
        foreach (var (_, picture) in cast)
            picture.Dispose();
    }

    static float StartOf(int shot) => shot < 0 ? 0 : Prologue + shot * Turn;

    /// <summary>Goes from 0 to 1 between two moments, fast at first.</summary>
    static float Rise(float time, float from, float to) => 1 - MathF.Pow(1 - Math.Clamp((time - from) / (to - from), 0, 1), 3);

    void DrawThroughFacet(SKCanvas canvas, int shot, float time, float radius)
    {
        DrawShot(canvas, shot - 1, time);
        using var window = Outline(Hexagon(MiddleX, MiddleY - 60, radius));
        canvas.Save();
        canvas.ClipPath(window, antialias: true);
        DrawShot(canvas, shot, time);
        canvas.Restore();
        canvas.Polygon(Line(gold, 6), Hexagon(MiddleX, MiddleY - 60, radius));
        canvas.Polygon(Line(SKColors.White.Faded(0.5f), 2), Hexagon(MiddleX, MiddleY - 60, radius * 1.12f));
    }

    void DrawShot(SKCanvas canvas, int shot, float time)
    {
        if (shot < 0)
            DrawPrologue(canvas, time);
        else if (shot < cast.Count)
            DrawHeroine(canvas, shot, time - StartOf(shot));
        else
            DrawFinale(canvas, time - StartOf(shot));
    }

    void DrawPrologue(SKCanvas canvas, float time)
    {
        const float gemY = MiddleY - 60;
        DrawNight(canvas, time);
        var woken = Rise(time, 0.1f, 1.6f);
        canvas.Glow(MiddleX, gemY, 420 * woken + 1, 420 * woken + 1, vale, 0.45f);
        for (var ring = 0; ring < 3; ring++)
        {
            var spread = (time * 0.3f + ring / 3f) % 1;
            canvas.Polygon(Line(gold.Faded(0.6f * woken * (1 - spread)), 2), Hexagon(MiddleX, gemY, 60 + 380 * spread));
        }
        DrawGem(canvas, MiddleX, gemY, 60 * woken);
        Write(canvas, "光の眠る谷で、八つの想いがめぐり逢う。", new(MiddleX, 510), 36, SKColors.White.Faded(Rise(time, 0.4f, 1.4f)));
    }

    void DrawHeroine(SKCanvas canvas, int shot, float time)
    {
        var (heroine, picture) = cast[shot];
        var zoom = 1.03f + 0.16f * (1 - Rise(time, 0, 2.4f));
        canvas.Save();
        canvas.Scale(zoom, zoom, face.X, face.Y);
        canvas.DrawImage(picture.Image, new SKRect(0, 0, Width, Height), Smooth);
        canvas.Restore();

        var shown = Rise(time, 0.15f, 0.6f);
        var left = -120 * (1 - shown);
        var tip = 470 - 120 * (1 - shown);
        SKPoint[] plate = [new(0, 356), new(tip, 356), new(tip + 46, 436), new(tip, 516), new(0, 516)];
        canvas.Polygon(Flat(night.Faded(0.78f * shown)), plate);
        canvas.Box(Flat(SKColor.Parse(heroine.Theme).Faded(shown)), 0, 512, tip, 5);
        Write(canvas, heroine.Title, new(left + 84, 408), 28, gold.Faded(shown), SKTextAlign.Left);
        Write(canvas, heroine.Name, new(left + 80, 488), 72, SKColors.White.Faded(shown), SKTextAlign.Left);
    }

    void DrawFinale(SKCanvas canvas, float time)
    {
        const float baseline = 270, size = 150, spacing = 138, radius = 82;
        DrawNight(canvas, time);
        canvas.Glow(MiddleX, baseline - 40, 760, 340, new SKColor(0xFF4F8DFF), 0.5f * Rise(time, 0.2f, 1.4f));
        foreach (var (index, (_, picture)) in cast.Index())
            DrawPortrait(canvas, picture, new(MiddleX + (index - (cast.Count - 1) / 2f) * spacing, 440 + index % 2 * 76),
                radius * Rise(time, 0.3f + index * 0.08f, 0.9f + index * 0.08f));

        using var font = new SKFont(serif, size);
        using var gilding = Fall(baseline - size * 0.75f, baseline, SKColors.White, SKColors.White, gold, new(0xFFF0CE88));
        gilding.Color = SKColors.White.Faded(Rise(time, 0.2f, 1));
        canvas.DrawText("Miravale", MiddleX, baseline, SKTextAlign.Center, font, gilding);
        var dot = MiddleX - font.MeasureText("Miravale") / 2 + font.MeasureText("M") + font.MeasureText("i") / 2;
        DrawGem(canvas, dot, baseline - size * 0.72f, 21 * Rise(time, 0.2f, 0.7f));
        Write(canvas, "ミ　ラ　ヴ　ェ　イ　ル", new(MiddleX, baseline + 52), 22, SKColors.White.Faded(Rise(time, 0.8f, 1.6f)));
    }

    static void DrawPortrait(SKCanvas canvas, Texture picture, SKPoint at, float radius)
    {
        const float reach = 150;
        using var frame = Outline(Hexagon(at.X, at.Y, radius));
        canvas.Save();
        canvas.ClipPath(frame, antialias: true);
        canvas.DrawImage(picture.Image, SKRect.Create(face.X - reach, face.Y - reach, 2 * reach, 2 * reach),
            SKRect.Create(at.X - radius, at.Y - radius, 2 * radius, 2 * radius), Sharp);
        canvas.Restore();
        canvas.Polygon(Line(gold.Faded(radius / 40), 3), Hexagon(at.X, at.Y, radius));
    }

    static void DrawGem(SKCanvas canvas, float x, float y, float radius)
    {
        canvas.Polygon(Flat(vale), Hexagon(x, y, radius));
        canvas.Facet(x, y, radius, 0.55f);
    }

    /// <summary>Motes of light drift up through the dark, the same ones in every frame.</summary>
    static void DrawNight(SKCanvas canvas, float time)
    {
        canvas.Box(Fall(0, Height, night, night, dusk), 0, 0, Width, Height);
        var chance = new Random(7);
        for (var mote = 0; mote < 90; mote++)
        {
            var x = chance.NextSingle() * Width;
            var y = chance.NextSingle() * Height;
            var nearness = chance.NextSingle();
            var radius = 1 + 2.5f * nearness * nearness;
            canvas.Oval(Flat(gold.Faded(0.55f + 0.4f * MathF.Sin(time * 3 + mote))), x, y - time * 26 * nearness, radius, radius);
        }
    }

    void Write(SKCanvas canvas, string text, SKPoint at, float size, SKColor colour, SKTextAlign align = SKTextAlign.Center)
    {
        using var font = new SKFont(serif, size) { Subpixel = true };
        using var ink = Flat(colour);
        canvas.DrawText(text, at, align, font, ink);
    }
}
