/*
 * Multiplies a picture with a cover whose opacity grows place by place. Draw handles an empty
 * range, a full one and the even fade by itself. For the other rules, Find supplies the time at
 * which each place begins, and Paint turns these times, the range and the colour into an image.
 * Find keeps the times of each rule until the size or the texture changes; they come from Turn for
 * computed patterns and from Read for a texture.
 */
using System.Runtime.InteropServices;
using SkiaSharp;
using static Nerith.Transition.RuleTextureVariantKeyWord;
using Values = Nerith.Transition.RuleTransitionAnimation;

namespace Nerith.Transition;

/// <summary>
/// A cover that grows over the picture. For each place, a rule says when it is covered. These times are computed once,
/// and each frame only compares them: a shader would cost a processor a hundred times as much.
/// </summary>
sealed class RuleTransitionShader() : GraphicShader(Values.ShaderName)
{
    public static readonly RuleTransitionShader Instance = new();

    /// <summary>Units of the interface for one pixel of the cover, which is smoothed as it is drawn.</summary>
    const int Grain = 2;

    /// <summary>
    /// Holds one entry for each rule, so a new size or texture replaces the times that were kept
    /// for it.
    /// </summary>
    readonly Dictionary<RuleTextureVariantKeyWord, Turns> known = [];

    /// <param name="Begins">From 0 to 1, row by row from the upper left corner.</param>
    sealed record Turns(int Width, int Height, Texture? Texture, float[] Begins);

    protected override void Draw(SKCanvas canvas, SKPicture content, SKRect area, GraphicMaterial material)
    {
        var range = Math.Clamp(material.Get(Values.Range).X, 0, 1);
        var color = material.Get(Values.MainColor);
        var rule = (RuleTextureVariantKeyWord)material.Get(Values.Rule).X;
        if (range <= 0)
            return;
        canvas.Save();
        canvas.ClipRect(area);
        // The layer keeps the multiplication to this content; without it, Modulate would also
        // darken what lies on the canvas already. The first Restore merges the layer, the second
        // drops the clip.
        canvas.SaveLayer();
        canvas.DrawPicture(content);
        // The comparison relies on the even fade being the last member of the enum. At a full
        // range every rule ends in the same plain cover, so no times are needed.
        if (range >= 1 || rule >= __RULEKEY_NORMAL_FADE__)
            canvas.DrawColor(new SKColorF(color.X, color.Y, color.Z, color.W * range), SKBlendMode.Modulate);
        else
        {
            var turns = Find(rule, area, material.GetTexture(Values.RuleTex));
            using var cover =
                Paint(turns, LengthOf(rule), range, isInverse: material.Get(Values.InverseFlag).X > 0.5f, color);
            using var multiplying = new SKPaint { BlendMode = SKBlendMode.Modulate };
            canvas.DrawImage(cover, area, new SKSamplingOptions(SKFilterMode.Linear), multiplying);
        }
        canvas.Restore();
        canvas.Restore();
    }

    static SKImage Paint(Turns turns, float length, float range, bool isInverse, Vector4 color)
    {
        // All that a pixel can be, from bare to covered.
        const int steps = 255;
        Span<uint> shades = stackalloc uint[steps + 1];
        // The smoothstep and the colour are worked out for 256 levels only, so that a pixel costs
        // one lookup. Colours are multiplied by the opacity because the bitmap is premultiplied,
        // and red goes into the lowest byte to match Rgba8888.
        for (var i = 0; i <= steps; i++)
        {
            var share = (float)i / steps;
            var opacity = share * share * (3 - 2 * share) * color.W;
            shades[i] = Byte(color.X * opacity) | Byte(color.Y * opacity) << 8 | Byte(color.Z * opacity) << 16
                | Byte(opacity) << 24;
        }
        using var pixels = new SKBitmap(turns.Width, turns.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var row = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        // Covered is what began before now, fully when its time is over.
        var scale = steps * (1 - length) / length;
        // The index below is 255 * (range - begin * (1 - length)) / length. With a length of 0.4,
        // a place that begins at 0.5 starts at range 0.3, has index 127 at 0.5 and is covered at
        // 0.7. Even a begin of 1 is thus done when the range is 1. The length must not be 0.
        var shift = steps * range / length;
        // Puts 1 - begin in place of begin without touching the kept times. Both right sides read
        // the old scale, so the two assignments must stay one tuple.
        if (isInverse)
            (scale, shift) = (-scale, shift - scale);
        for (var i = 0; i < row.Length; i++)
            row[i] = shades[(int)Math.Clamp(shift - turns.Begins[i] * scale, 0, steps)];
        // An immutable bitmap can share its pixels with the image instead of having them copied.
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);

        static uint Byte(float share) => (uint)(share * 255 + 0.5f);
    }

    Turns Find(RuleTextureVariantKeyWord rule, SKRect area, Texture? texture)
    {
        var width = Math.Max((int)area.Width / Grain, 1);
        var height = Math.Max((int)area.Height / Grain, 1);
        // Other rules ignore the texture, so one left in the material must not make their kept
        // times look outdated.
        if (rule != __RULEKEY_TEX__)
            texture = null;
        if (known.GetValueOrDefault(rule) is { } turns
            && (turns.Width, turns.Height, turns.Texture) == (width, height, texture))
            return turns;
        turns = new(width, height, texture, new float[width * height]);
        if (rule == __RULEKEY_TEX__)
            Read(texture, turns);
        else
            Parallel.For(0, height, y =>
            {
                for (var x = 0; x < width; x++)
                {
                    // Takes the middle of a cover pixel in units of the area: pixel 0 lies at 1,
                    // pixel 1 at 3. Each row writes only its own part of the array, so the rows
                    // can run in parallel.
                    var turn = Turn(rule, new Vector2(x + 0.5f, y + 0.5f) * Grain, new(area.Width, area.Height));
                    turns.Begins[y * width + x] = Math.Clamp(turn, 0, 1);
                }
            });
        return known[rule] = turns;
    }

    static void Read(Texture? texture, Turns turns)
    {
        if (texture is null)
        {
            // Without a texture all places begin last and together: with the length of 0.08, the
            // cover appears between range 0.92 and 1, or from 0 to 0.08 if inverted.
            Array.Fill(turns.Begins, 1);
            return;
        }
        using var pixels = new SKBitmap(turns.Width, turns.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        texture.Image.ScalePixels(pixels.PeekPixels(), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        var bytes = pixels.GetPixelSpan();
        // Only the red channel counts: 0 begins first, 255 last.
        for (var i = 0; i < turns.Begins.Length; i++)
            turns.Begins[i] = bytes[i * 4] / 255f;
    }

    /// <summary>How long it takes to cover one place, as a share of the whole.</summary>
    static float LengthOf(RuleTextureVariantKeyWord rule) => rule switch
    {
        __RULEKEY_ONE__ => 0.003f,
        __RULEKEY_TWO__ => 0.4f,
        __RULEKEY_THREE__ => 0.004f,
        __RULEKEY_FOUR__ or __RULEKEY_FIVE__ => 0.012f,
        __RULEKEY_SIX__ => 0.06f,
        __RULEKEY_SEVEN__ => 0.15f,
        __RULEKEY_EIGHT__ => 0.16f,
        __RULEKEY_NINE__ => 0.12f,
        _ => 0.08f
    };

    /// <summary>
    /// Gives the time at which a place begins. Results may leave 0 to 1, as Find clamps them. The
    /// last case, for instance, gives 0 in the corners, 0.25 in the middle of the upper edge and 1
    /// in the centre, so the lids meet there.
    /// </summary>
    static float Turn(RuleTextureVariantKeyWord rule, Vector2 position, Vector2 size)
    {
        var at = position / size;
        var from = position - size / 2;
        var far = position / size.Y;
        return rule switch
        {
            __RULEKEY_ONE__ => Sweep(position, size),
            __RULEKEY_TWO__ => at.Y,
            __RULEKEY_THREE__ => Inwards(position, size),
            __RULEKEY_FOUR__ => Hexagons(position, size),
            __RULEKEY_FIVE__ => Mix(Sweep(position, size), MathF.Abs(Fraction(Sweep(position, size) * 14) * 2 - 1), 0.5f),
            __RULEKEY_SIX__ => Fraction(MathF.Atan2(from.Y, from.X) / (MathF.Tau / 6) + Inwards(position, size) * 0.8f),
            __RULEKEY_SEVEN__ => Shards(position, size),
            __RULEKEY_EIGHT__ => Noise(far * 3) * 0.6f + Noise(far * 7) * 0.27f + Noise(far * 17) * 0.13f,
            _ => 1 - MathF.Abs(at.Y * 2 - 1) * 0.75f - (at.X - 0.5f) * (at.X - 0.5f)
        };
    }

    /// <summary>60 degrees, as everything in the theme is cut.</summary>
    const float Slant = 0.57735f;

    /// <summary>
    /// When a pixel is covered by a wipe from corner to corner: from 0 in the upper left corner to 1 in the lower
    /// right.
    /// </summary>
    static float Sweep(Vector2 position, Vector2 size) => (position.X + position.Y * Slant) / (size.X + size.Y * Slant);

    /// <summary>
    /// When a pixel is covered by a wipe towards the middle: from 0 in the corners to 1 in the middle.
    /// </summary>
    static float Inwards(Vector2 position, Vector2 size) => 1 - (position - size / 2).Length() / (size / 2).Length();

    static float Hexagons(Vector2 position, Vector2 size)
    {
        var period = new Vector2(1.7320508f, 1) * size.Y / 8;
        Vector2 even = Within(position, period), odd = Within(position - period / 2, period);
        // Two grids of rectangles, shifted by half a period, hold the centres of the hexagons; the
        // nearer centre owns the pixel. Position minus inside is that centre, so a whole hexagon
        // shares one sweep time, while reach grows from 0 at its centre to 1 at its edge.
        var inside = even.LengthSquared() < odd.LengthSquared() ? even : odd;
        var reach =
            MathF.Max(MathF.Abs(inside.Y), Vector2.Dot(Vector2.Abs(inside), new(0.8660254f, 0.5f))) * 2 / period.Y;
        return Mix(Sweep(position - inside, size), reach, 0.35f) * 0.95f;

        static Vector2 Within(Vector2 position, Vector2 period) => Fraction(position / period) * period - period / 2;
    }

    static float Shards(Vector2 position, Vector2 size)
    {
        var side = size.Y / 6;
        // Skews the plane so that equilateral triangles become halves of unit squares. The larger
        // part tells which half a pixel is in, and cell becomes the centroid of that half; middle
        // undoes the skew. All pixels of a shard therefore get the same time.
        var skewed = new Vector2(position.X + position.Y * Slant, position.Y * 2 * Slant) / side;
        var part = Fraction(skewed);
        var cell = skewed - part + (part.X > part.Y ? new Vector2(0.667f, 0.333f) : new(0.333f, 0.667f));
        var middle = new Vector2(cell.X - cell.Y / 2, cell.Y / (2 * Slant)) * side;
        // Cell times 3 ends near .999 or .001, so Floor gives whole numbers that differ for the
        // two halves of a square and withstand rounding.
        return Mix(Inwards(middle, size), Chance(Floor(cell * 3)), 0.3f) * 1.15f;
    }

    static float Noise(Vector2 at)
    {
        var cell = Floor(at);
        var share = Fraction(at);
        // Smooths the share so that the slope is 0 at the cell borders. Neighbouring cells share
        // their corner values, so no seams show.
        share *= share * (new Vector2(3) - 2 * share);
        return Mix(Mix(Chance(cell), Chance(cell + Vector2.UnitX), share.X),
            Mix(Chance(cell + Vector2.UnitY), Chance(cell + Vector2.One), share.X), share.Y);
    }

    /// <summary>
    /// Scatters cells over 0 to 1 without state: the same cell gives the same number, which keeps a
    /// pattern still when its times are computed again.
    /// </summary>
    static float Chance(Vector2 cell) => Fraction(MathF.Sin(Vector2.Dot(cell, new(12.9898f, 78.233f))) * 43758.5453f);

    static float Mix(float a, float b, float share) => a + (b - a) * share;

    /// <summary>
    /// Floor keeps the result at 0 or above for negative values too: -0.25 gives 0.75. The blades
    /// and the hexagons rely on this.
    /// </summary>
    static float Fraction(float value) => value - MathF.Floor(value);

    static Vector2 Fraction(Vector2 value) => value - Floor(value);

    static Vector2 Floor(Vector2 value) => new(MathF.Floor(value.X), MathF.Floor(value.Y));
}
