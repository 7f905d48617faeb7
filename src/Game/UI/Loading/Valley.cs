using SkiaSharp;

namespace Nerith.General;

/// <summary>
/// Draws a landscape of flat triangles: sky, sun, three mountain ranges and a lake. Because it is drawn by code, it is
/// available before anything is loaded.
/// </summary>
public sealed class Valley : Graphic
{
    public enum Mood { Dawn, Day, Dusk, Night }

    const int Ranges = 3, Stars = 110, Glints = 46, SkyRows = 7;

    /// <summary>The colours of each <see cref="Mood"/>.</summary>
    static readonly Palette[] palettes =
    [
        new(High: 0xFF1A3678, Middle: 0xFF4F8AD6, Low: 0xFFFFD2C4, Sun: 0xFFFFF2DC, Land: 0xFF1D3270, Starlight: 0.7f),
        new(High: 0xFF1F6DB5, Middle: 0xFF5DB2DC, Low: 0xFFDDF5F2, Sun: 0xFFFFFFFF, Land: 0xFF14566B, Starlight: 0),
        new(High: 0xFF262456, Middle: 0xFF8A5590, Low: 0xFFFFB48E, Sun: 0xFFFFE0B0, Land: 0xFF2A2348, Starlight: 0.6f),
        new(High: 0xFF0B1530, Middle: 0xFF17405F, Low: 0xFF4FB3B8, Sun: 0xFFC8FAF2, Land: 0xFF0C1A2E, Starlight: 1)
    ];

    [Authored] readonly Mood mood = Mood.Dawn;

    /// <summary>
    /// The position of the sun and the height at which the lake begins, in shares of the size from the upper left
    /// corner.
    /// </summary>
    [Authored] readonly Vector2 sun = new(0.5f, 0.6f);
    [Authored] readonly float horizon = 0.76f;

    sealed record Palette(SKColor High, SKColor Middle, SKColor Low, SKColor Sun, SKColor Land, float Starlight);

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.ClipRect(area);
        canvas.Translate(area.Left, area.Top);
        using var paint = new SKPaint { IsAntialias = true, IsDither = true };
        var sunPosition = new SKPoint(sun.X * area.Width, sun.Y * area.Height);
        var painter = new Painter(canvas, paint, palettes[(int)mood], area.Size, sunPosition, horizon * area.Height);
        painter.Sky();
        painter.Mountains();
        painter.Lake();
        canvas.Restore();
    }

    sealed class Painter(SKCanvas canvas, SKPaint paint, Palette colors, SKSize size, SKPoint sun, float shore)
    {
        public void Sky()
        {
            Fall(0, shore, colors.High, colors.Middle, colors.Low);
            canvas.DrawRect(0, 0, size.Width, shore + 1, paint);
            var chance = new Chance(1);
            SkyPlanes(chance);
            for (var i = 0; i < Stars; i++)
            {
                var height = chance.Value * chance.Value;
                Flat(SKColors.White.Faded(colors.Starlight * (1 - height) * chance.Range(0.2f, 0.9f)));
                canvas.DrawCircle(chance.Value * size.Width, height * shore, chance.Range(0.5f, 1.5f), paint);
            }
            Glow(size.Width * 0.45f, 0.6f);
            Glow(size.Width * 0.13f, 0.9f);
        }

        /// <summary>Draws the ranges from far to near. Near ones are darker, and all are lowest below the sun.</summary>
        public void Mountains()
        {
            var chance = new Chance(7);
            for (var range = 1; range <= Ranges; range++)
            {
                var nearness = (float)range / Ranges;
                for (var x = -chance.Value * 60; x < size.Width * 1.1f; x += size.Width * chance.Range(0.05f, 0.09f) * (1 + nearness / 2))
                {
                    var aside = MathF.Min(MathF.Abs(x - sun.X) / size.Width * 2, 1.1f);
                    // Near ranges are below the water in the middle and rise faster to the sides, so that the far ones
                    // stay visible.
                    var (inMiddle, climb) = (0.16f - 0.3f * nearness * nearness, 0.26f + 0.3f * nearness);
                    var height = shore * (inMiddle + aside * climb) * chance.Range(0.65f, 1.05f);
                    if (height > shore * 0.03f)
                        Peak(x, height, nearness, chance);
                }
            }
        }

        /// <summary>
        /// Draws the reflection of the mountains, and over it water that gets darker towards the viewer.
        /// </summary>
        public void Lake()
        {
            Flat(colors.Low);
            canvas.DrawRect(0, shore, size.Width, size.Height - shore, paint);
            canvas.Save();
            canvas.Scale(1, -0.6f, 0, shore);
            Mountains();
            canvas.Restore();
            var shallows = colors.Low.Towards(colors.Middle, 0.3f);
            Fall(shore, size.Height, shallows.Faded(0.45f), colors.Middle.Faded(0.7f), colors.High.Faded(0.95f));
            canvas.DrawRect(0, shore, size.Width, size.Height - shore, paint);
            var chance = new Chance(3);
            for (var i = 0; i < Glints; i++)
            {
                var depth = chance.Value * chance.Value;
                var x = sun.X + chance.Range(-1f, 1f) * size.Width * (0.05f + depth * 0.2f);
                var length = chance.Range(0.01f, 0.07f) * size.Width;
                Flat(colors.Sun.Faded((1 - depth) * 0.5f));
                canvas.DrawRect(x - length / 2, float.Lerp(shore + 2, size.Height, depth), length, 1.2f, paint);
            }
        }

        /// <summary>Draws faint triangles over the sky, like the planes of a gem.</summary>
        void SkyPlanes(Chance chance)
        {
            var high = MathF.Max(shore / SkyRows, 48);
            var half = high / MathF.Sqrt(3);
            for (var row = 0; row * high < shore; row++)
                for (var column = 0; (column - 1) * half < size.Width; column++)
                {
                    var (x, top) = (column * half, row * high);
                    var (tip, foot) = (row + column) % 2 == 0 ? (top, top + high) : (top + high, top);
                    Flat(colors.Sun.Faded(MathF.Pow(chance.Value, 3) * 0.085f));
                    canvas.Polygon(paint, new(x, tip), new(x + half, foot), new(x - half, foot));
                }
        }

        /// <summary>Draws a mountain with a dark and a sunlit side. Both fade into mist above the water.</summary>
        void Peak(float x, float height, float nearness, Chance chance)
        {
            var top = new SKPoint(x, shore - height);
            var toSun = MathF.CopySign(height * chance.Range(0.95f, 1.3f), sun.X - x);
            var shade = colors.Middle.Towards(colors.Low, 0.3f).Towards(colors.Land, nearness * nearness * 0.95f);
            var light = shade.Towards(colors.Low.Towards(colors.Sun, 0.3f), 0.85f - nearness * 0.58f);
            var mist = colors.Low.Towards(colors.Middle, nearness).Towards(colors.Land, nearness * nearness * 0.5f);
            SKPoint Ridge(float down, float aside) => new(x + toSun * aside * chance.Range(0.6f, 1.4f), top.Y + height * down);
            var (knee, foot) = (Ridge(0.55f, 0.14f), Ridge(1, -0.1f));
            Fall(top.Y, shore, shade, shade.Towards(mist, 0.7f));
            canvas.Polygon(paint, top, new(x + toSun, shore), new(x - toSun, shore));
            Fall(top.Y, shore, light, light.Towards(mist, 0.75f));
            canvas.Polygon(paint, top, new(x + toSun, shore), foot, knee, Ridge(0.3f, -0.07f));
            Flat(shade.Faded(0.28f));
            canvas.Polygon(paint, knee, Ridge(1, 0.55f), foot);
        }

        void Glow(float radius, float strength)
        {
            SKColor[] rings = [colors.Sun.Faded(strength), colors.Sun.Faded(strength * 0.3f), colors.Sun.Faded(0)];
            Shade(SKShader.CreateRadialGradient(sun, radius, rings, [0, 0.42f, 1], SKShaderTileMode.Clamp));
            canvas.DrawCircle(sun, radius, paint);
        }

        void Fall(float from, float to, params SKColor[] stops) =>
            Shade(SKShader.CreateLinearGradient(new(0, from), new(0, to), stops, SKShaderTileMode.Clamp));

        void Shade(SKShader shader)
        {
            using (shader)
            {
                paint.Color = SKColors.White;
                paint.Shader = shader;
            }
        }

        void Flat(SKColor color)
        {
            paint.Color = color;
            paint.Shader = null;
        }
    }
}
