using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Paints the clouds around the horizon as a strip without a seam. Red is how much sun the heaped clouds catch, green how much they
/// cover. Blue is how much the long streaks cover that hang in the sky at both ends of a day.
/// </summary>
static class CloudBank
{
    const int Width = 2048, Height = 384;

    // The place and size of each cloud in pixels; the base is counted from the horizon. Large ones have small ones beside them, and gaps.
    static readonly (float X, float Base, float Width, float Height)[] heaps =
    [
        (1730, 22, 620, 290), (1395, 30, 260, 105), (2030, 26, 330, 130),
        (390, 24, 430, 170), (640, 34, 240, 84), (170, 44, 190, 58),
        (1010, 26, 380, 136), (1235, 44, 170, 50), (830, 40, 120, 40),
    ];

    // The shreds that drift above them, by their middles.
    static readonly (float X, float Y, float Width, float Height)[] shreds =
    [
        (800, 214, 330, 42), (1150, 236, 220, 26), (200, 262, 330, 40), (470, 300, 160, 20), (1460, 306, 240, 24),
    ];

    // From where the painted sun shines: from the upper left, and a little from the front.
    static readonly Vector3 toSun = Vector3.Normalize(new(-0.5f, -0.72f, 0.48f));

    /// <summary>As a file, which takes a fiftieth of the memory of its pixels.</summary>
    static readonly Lazy<byte[]> painted = new(Paint);

    /// <summary>Starts to paint the clouds in the background, so that the first sky need not wait for them.</summary>
    public static void Prepare() => Task.Run(static () => painted.Value);

    /// <summary>A texture that belongs to the caller. The sky never asks for a smaller size of it.</summary>
    public static Texture Picture() => Texture.DecodeForSurfaces(painted.Value, "clouds", halvings: 0);

    static byte[] Paint()
    {
        var canvas = new Canvas();
        var chance = new Chance(23);
        foreach (var heap in heaps)
            canvas.Heap(heap.X, Height - heap.Base, heap.Width, heap.Height, chance);
        foreach (var shred in shreds)
            canvas.Shred(shred.X, Height - shred.Y, shred.Width, shred.Height);
        canvas.Soften();
        return canvas.Finish();
    }

    /// <summary>A smooth noise from 0 to 1 that has as many cells around the strip as its period says.</summary>
    static float Noise(float x, float y, int period)
    {
        int left = (int)MathF.Floor(x), top = (int)MathF.Floor(y);
        float alongX = Soften(x - left), alongY = Soften(y - top);
        return float.Lerp(float.Lerp(Cell(left, top), Cell(left + 1, top), alongX),
            float.Lerp(Cell(left, top + 1), Cell(left + 1, top + 1), alongX), alongY);

        float Cell(int column, int row)
        {
            var mixed = (uint)((column % period + period) % period * 374761393 + row * 668265263 + period * 974711);
            mixed = (mixed ^ (mixed >> 13)) * 1274126177;
            return ((mixed ^ (mixed >> 16)) & 0xFFFF) / 65535f;
        }
    }

    /// <summary>Noise in three sizes, the larger the stronger.</summary>
    static float Drift(float x, float y, int period) =>
        0.55f * Noise(x, y, period) + 0.3f * Noise(x * 2, y * 2 + 7, period * 2) + 0.15f * Noise(x * 4, y * 4 + 3, period * 4);

    static float Soften(float share) => share * share * (3 - 2 * share);

    static float Rise(float from, float to, float value) => Soften(Math.Clamp((value - from) / (to - from), 0, 1));

    sealed class Canvas
    {
        readonly float[] light = new float[Width * Height], cover = new float[Width * Height], front = new float[Width * Height];
        readonly (Half X, Half Y)[] frayed = new (Half, Half)[Width * Height];
        float foot, height;

        /// <summary>How far aside of a place the shape of a billow is looked up, which frays its round edge.</summary>
        Vector2 Frayed(int x, int y)
        {
            ref var known = ref frayed[y * Width + x];
            if (known == default)
            {
                float u = x / 32f, v = y / 32f;
                var wide = new Vector2(Noise(u, v, 64), Noise(u, v + 40, 64)) - new Vector2(0.5f);
                var fine = new Vector2(Noise(u * 3, v * 3, 192), Noise(u * 3, v * 3 + 90, 192)) - new Vector2(0.5f);
                var aside = wide * 15 + fine * 7;
                known = ((Half)aside.X, (Half)aside.Y);
            }
            return new((float)known.X, (float)known.Y);
        }

        /// <summary>A heap of billows on a level base, each with smaller ones around its crown.</summary>
        public void Heap(float middle, float foot, float width, float height, Chance chance)
        {
            Array.Fill(front, float.MinValue);
            (this.foot, this.height) = (foot, height);
            var most = height * 0.34f;
            for (var i = 0; i < 15; i++)
            {
                // High in the middle, low at the ends.
                var aside = (i + chance.Range(-0.4f, 0.4f)) / 7 - 1;
                var top = (1 - 0.9f * MathF.Abs(aside)) * chance.Range(0.62f, 1f);
                var radius = MathF.Min(most, most * (0.5f + 0.6f * top) * chance.Range(0.75f, 1.1f));
                for (var rest = height * top - radius; ; rest -= radius * 0.9f)
                {
                    var at = new Vector3(middle + aside * width * 0.46f + chance.Range(-0.3f, 0.3f) * radius,
                        foot - MathF.Max(rest, radius * 0.3f), chance.Range(-0.4f, 0.4f) * radius);
                    Billow(at, radius, chance);
                    if (rest <= radius * 0.3f)
                        break;
                }
            }
        }

        void Billow(Vector3 at, float radius, Chance chance)
        {
            Puff(at, radius, at, radius);
            var count = Math.Clamp((int)(radius / 5), 3, 11);
            for (var i = 0; i < count; i++)
            {
                var turn = MathF.PI * (1.12f - 1.24f * (i + chance.Value) / count);
                var own = radius * chance.Range(0.3f, 0.55f);
                var beside = at + new Vector3(MathF.Cos(turn), -MathF.Sin(turn), chance.Range(0, 0.7f)) * (radius * 0.82f);
                Puff(beside, own, at, radius);
                for (var j = 0; own > 10 && j < 6; j++)
                {
                    var around = MathF.PI * (1.1f - 1.2f * (j + chance.Value) / 6);
                    Puff(beside + new Vector3(MathF.Cos(around), -MathF.Sin(around), chance.Range(0, 0.6f)) * (own * 0.86f),
                        own * chance.Range(0.25f, 0.48f), at, radius);
                }
            }
        }

        /// <summary>A ball that is lit as a part of the billow to which it belongs.</summary>
        void Puff(Vector3 at, float radius, Vector3 billow, float billowRadius)
        {
            var reach = radius + 12;
            for (var y = Math.Max(0, (int)(at.Y - reach)); y < Math.Min(Height, at.Y + reach); y++)
                for (var x = (int)(at.X - reach); x < at.X + reach; x++)
                {
                    var column = (x + Width) % Width;
                    var index = y * Width + column;
                    var from = new Vector2(x - at.X, (y - at.Y) * 1.12f) + Frayed(column, y) * MathF.Min(1, radius / 22);
                    var inside = radius * radius - from.LengthSquared();
                    if (inside <= 0)
                        continue;
                    var edge = MathF.Min(1, (radius - from.Length()) / 2.5f);
                    cover[index] = MathF.Max(cover[index], edge);
                    var depth = MathF.Sqrt(inside);
                    if (at.Z + depth <= front[index])
                        continue;
                    front[index] = at.Z + depth;
                    var own = new Vector3(from, depth) / radius;
                    var whole = new Vector3(x - billow.X, y - billow.Y, billowRadius * 0.6f) / billowRadius;
                    // Crowns stand in the sun, and what lies below them in their shade.
                    var raised = Math.Clamp((foot - y) / height, 0, 1);
                    var lit = Vector3.Dot(Vector3.Normalize(own * 0.45f + whole), toSun);
                    light[index] = Math.Clamp(0.02f + 0.55f * lit + 0.42f * raised, 0, 1);
                }
        }

        /// <summary>A thin cloud that the wind pulls apart: lit above, torn at its ends and below.</summary>
        public void Shred(float middle, float level, float width, float height)
        {
            for (var y = (int)(level - height); y < level + height; y++)
                for (var x = (int)(middle - width / 2); x < middle + width / 2; x++)
                {
                    float aside = (x - middle) / width * 2, below = (y - level) / height;
                    // Its upper edge is arched, its lower one level.
                    var shape = 1 - aside * aside - (below < 0 ? below * below * 1.1f : below * 2.4f);
                    var torn = Drift(x / 46f, y / 17f + middle, 1 << 20);
                    var share = Rise(0.56f, 0.84f, shape * 0.42f + torn * 0.86f);
                    var index = y * Width + (x + Width) % Width;
                    if (share <= cover[index])
                        continue;
                    cover[index] = share;
                    light[index] = Math.Clamp(0.55f - below * 0.7f + (torn - 0.5f) * 0.5f, 0, 1);
                }
        }

        /// <summary>Lets the tones of neighbouring billows flow into each other, as under a wide brush; outlines stay sharp.</summary>
        public void Soften()
        {
            // First along the rows, then along the columns. What held the depths is free by now.
            Blur(light, front, column: 1, row: 0);
            Blur(front, light, column: 0, row: 1);
        }

        void Blur(float[] from, float[] to, int column, int row) => Parallel.For(0, Height, y =>
        {
            const int reach = 4;
            for (var x = 0; x < Width; x++)
            {
                var index = y * Width + x;
                if (cover[index] == 0)
                    continue;
                float sum = 0, weight = 0;
                for (var i = -reach; i <= reach; i++)
                {
                    var beside = Math.Clamp(y + i * row, 0, Height - 1) * Width + (x + i * column + Width) % Width;
                    sum += from[beside] * cover[beside];
                    weight += cover[beside];
                }
                to[index] = float.Lerp(from[index], sum / weight, 0.8f);
            }
        });

        public byte[] Finish()
        {
            var pixels = new byte[Width * Height * 4];
            Parallel.For(0, Height, y =>
            {
                // Streaks are so long that every eighth pixel is enough; those between are mixed.
                const int stride = 8;
                float last = 0, next = Streak(0, y);
                for (var x = 0; x < Width; x++)
                {
                    if (x % stride == 0)
                    {
                        last = next;
                        next = Streak(x + stride, y);
                    }
                    var index = y * Width + x;
                    pixels[index * 4] = (byte)(255 * light[index] * cover[index]);
                    pixels[index * 4 + 1] = (byte)(255 * cover[index]);
                    pixels[index * 4 + 2] = (byte)(255 * float.Lerp(last, next, x % stride / (float)stride));
                    pixels[index * 4 + 3] = 255;
                }
            });
            using var picture = SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque), pixels);
            using var seen = picture.PeekPixels();
            // Packing it tighter would take as long as the painting.
            using var file = seen.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 3))!;
            return file.ToArray();
        }

        /// <summary>How much a long bar covers here. They lie closer together towards the horizon.</summary>
        static float Streak(int x, int y)
        {
            float around = x / (float)Width, raised = 1 - y / (float)Height;
            var row = 15 * MathF.Log2(0.14f + raised) + 1.8f * Noise(around * 5, raised * 2, 5);
            var drawn = 0.75f * Drift(around * 7, row * 0.6f, 7) + 0.25f * Drift(around * 40, row * 1.6f, 40);
            var most = Noise(around * 4, raised * 2.2f + 11, 4);
            return Rise(0.52f, 0.86f, drawn + 0.4f * (most - 0.5f));
        }
    }
}
