using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;
using Silk.NET.OpenGL;
using static System.Runtime.Intrinsics.Vector256;

namespace Nerith.Engine;

/// <summary>
/// The last pass over a picture where there is no graphics card. It gives the same result as the shaders "Finish" and
/// "Smooth" for a quarter of the work: a driver smooths every pixel, while here the flat ones, which are most, are left
/// alone.
/// </summary>
static unsafe partial class CpuFinish
{
    /// <summary>Rows that one thread processes at a time.</summary>
    const int Band = 16;

    /// <summary>The difference of brightness from which on there is an edge, and the one that counts as noise.</summary>
    const float Contrast = 0.04f * 255, Noise = 0.06f * 255;

    /// <summary>The switches of "Finish" that only the shader supports. They belong to short effects.</summary>
    static readonly ShaderName[] rare = ["_Tones", "_Mapping", "_Curves", "_Aberration", "_Blocks", "_Lines"];

    static readonly ShaderName bloom = "_Bloom", bloomTint = "_BloomTint", grade = "_Grade",
        gradeRows = "_GradeRows", vignette = "_Vignette", vignetteColor = "_VignetteColor", smooths = "_Smooths";

    static readonly SharedWork bands = new(static band => Finish(band * Band, Math.Min((band + 1) * Band, height)));
    static uint[] source = [], result = [];
    static int width, height;
    static bool isSmoothed, isGraded;

    /// <summary>
    /// The strength of the bloom in each colour, and the share of each colour that the vignette leaves in the corners.
    /// </summary>
    static Vector4 shine, corner;
    static Vector4[] rows = [];

    /// <summary>Whether this code supports everything that the material asks for.</summary>
    public static bool CanRun(RenderTexture picture, Material finish)
    {
        if (Display.Current is not { IsSoftware: true }
            || picture is not { Kind: PixelKind.Color, Width: >= 64, Height: >= 64 })
            return false;
        foreach (var name in rare)
            if (finish.GetFloat(name) != 0)
                return false;
        return true;
    }

    /// <summary>Writes the finished picture into one of the same size, which may be the same.</summary>
    public static void Run(RenderTexture picture, RenderTexture target, Material finish)
    {
        width = picture.Width;
        height = picture.Height;
        Read(picture);
        if (result.Length < width * height)
            result = GC.AllocateUninitializedArray<uint>(width * height, pinned: true);
        isSmoothed = finish.GetFloat(smooths) != 0;
        Prepare(finish);
        bands.Run((height + Band - 1) / Band);

        var gl = Display.Current!.Gl;
        gl.BindTexture(TextureTarget.Texture2D, target.Id);
        gl.TexSubImage2D<uint>(
            TextureTarget.Texture2D, 0, 0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, result);
    }

    static void Read(RenderTexture picture)
    {
        // Reads between two pixels may go past the last ones, though nothing there counts.
        var room = width * (height + 1) + 1;
        if (source.Length < room)
            source = GC.AllocateArray<uint>(room, pinned: true);
        picture.BindForReading();
        Display.Current!.Gl.ReadPixels<uint>(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, source);
    }

    static void Prepare(Material finish)
    {
        SpreadLight(finish);
        shine = finish.GetVector(bloomTint) * finish.GetFloat(bloom) * 0.4f;
        corner = finish.GetFloat(vignette) == 0 ? Vector4.One : finish.GetVector(vignetteColor);
        isGraded = finish.GetFloat(grade) != 0;
        if (isGraded && finish.TryGet(gradeRows.Id, out var value))
            rows = (Vector4[])value.Object!;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Finish(int from, int to)
    {
        // The brightness of this row and the next, with one more pixel at either end; the corners below and above this
        // row.
        var length = width + 16;
        float* here = stackalloc float[length * 4], next = here + length, below = next + length, above = below + length;
        var edges = stackalloc int[length];
        var spilt = stackalloc float[hasLight ? light.RowLength : 0];
        fixed (uint* pixels = source, done = result)
        {
            if (isSmoothed)
            {
                Measure(pixels, from - 1, next);
                Measure(pixels, from, here);
                Join(next, here, below);
            }
            for (var y = from; y < to; y++)
            {
                var row = done + y * width;
                Unsafe.CopyBlock(row, pixels + y * width, (uint)width * sizeof(uint));
                if (isSmoothed)
                {
                    Measure(pixels, y + 1, next);
                    Join(here, next, above);
                    Smooth(pixels, row, y, below, above, edges, FindEdges(here + 1, below, above, edges));
                    Swap(ref here, ref next);
                    Swap(ref below, ref above);
                }
                if (hasLight)
                    light.Between((y + 0.5f) * light.Height / height - 0.5f, spilt);
                if (hasLight || isGraded)
                    Colour(row, spilt);
            }
        }
    }

    static void Swap(ref float* a, ref float* b)
    {
        var former = a;
        a = b;
        b = former;
    }

    /// <summary>The brightness of a row, from 0 to 255.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Measure(uint* pixels, int y, float* brightness)
    {
        var row = pixels + Math.Clamp(y, 0, height - 1) * width;
        for (var x = 0; x < width; x += 8)
        {
            x = Math.Min(x, width - 8);
            Brightness(Unpack(Load(row + x))).Store(brightness + 1 + x);
        }
        brightness[0] = brightness[1];
        brightness[width + 1] = brightness[width];
    }

    /// <summary>
    /// Computes each corner as the mean of the four pixels that meet there. The first lies left of the first pixel.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Join(float* lower, float* upper, float* corners)
    {
        for (var x = 0; x <= width; x += 8)
        {
            var sum = Load(lower + x) + Load(lower + x + 1) + Load(upper + x) + Load(upper + x + 1);
            (sum * 0.25f).Store(corners + x);
        }
    }

    /// <summary>
    /// Lists the pixels that are not flat, repeated up to a multiple of eight, and returns their number.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static int FindEdges(float* here, float* below, float* above, int* edges)
    {
        var count = 0;
        for (var x = 0; x < width; x += 8)
        {
            var (range, mean) = Spread(Load(above + x), Load(above + x + 1), Load(below + x), Load(below + x + 1));
            var isSpeck = GreaterThan(Abs(Load(here + x) - mean), (range + Create(Noise)) * 0.4f);
            var found = (GreaterThanOrEqual(range, Create(Contrast)) | isSpeck).ExtractMostSignificantBits();
            for (; found != 0; found &= found - 1)
            {
                var column = x + BitOperations.TrailingZeroCount(found);
                if (column >= width)
                    break;
                edges[count++] = column;
            }
        }
        for (var i = 0; i < 8; i++)
            edges[count + i] = count > 0 ? edges[count - 1] : 0;
        return count;
    }

    /// <summary>The difference between the brightest and the darkest of four corners, and their mean.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static (Vector256<float> Range, Vector256<float> Mean) Spread(
        Vector256<float> nw, Vector256<float> ne, Vector256<float> sw, Vector256<float> se) =>
        (Max(Max(nw, ne), Max(sw, se)) - Min(Min(nw, ne), Min(sw, se)), (nw + ne + sw + se) * 0.25f);

    /// <summary>Smooths the listed pixels of a row, eight at a time, as Smoothing.glsl does.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Smooth(uint* pixels, uint* row, int y, float* below, float* above, int* edges, int count)
    {
        var packed = stackalloc uint[8];
        var most = Create(6f);
        for (var i = 0; i < count; i += 8)
        {
            var column = Load(edges + i);
            var nw = Fetch(above, column);
            var ne = Fetch(above + 1, column);
            var sw = Fetch(below, column);
            var se = Fetch(below + 1, column);
            var (range, mean) = Spread(nw, ne, sw, se);
            var alongX = sw + se - nw - ne;
            var alongY = ne + se - nw - sw;
            var lesser = Max(Min(Abs(alongX), Abs(alongY)), Create(0.02f * 255));
            var scale = Vector256<float>.One / (lesser + Create(1e-4f * 255));
            alongX = Min(Max(alongX * scale, -most), most);
            alongY = Min(Max(alongY * scale, -most), most);

            var x = ConvertToSingle(column);
            var line = Create((float)y);
            var seen = Fetch(pixels + y * width, column);
            var close = Both(pixels, x, line, alongX * (1 / 6f), alongY * (1 / 6f));
            var wide = (close + Both(pixels, x, line, alongX * 0.5f, alongY * 0.5f)) * 0.5f;
            var mixed = Brightness(wide);
            var lowest = Min(Min(nw, ne), Min(sw, se));
            var smoothed = Colors.Choose(LessThan(mixed, lowest) | GreaterThan(mixed, lowest + range), close, wide);
            smoothed = Colors.Choose(GreaterThanOrEqual(range, Create(Contrast)), smoothed, Unpack(seen));

            // A line that is thinner than a pixel breaks up into specks, which have no edge to follow.
            var speck = Abs(Brightness(smoothed) - mean) / (range + Create(Noise)) - Create(0.4f);
            if (GreaterThanAny(speck, Vector256<float>.Zero))
            {
                var half = Create(0.5f);
                var around = (Both(pixels, x, line, half, half) + Both(pixels, x, line, half, -half)) * 0.5f;
                var share = Min(Max(speck, Vector256<float>.Zero), Vector256<float>.One);
                smoothed += (around - smoothed) * (share * share * (Create(3f) - share - share) * 0.8f);
            }
            Pack(smoothed, seen).Store(packed);
            for (var lane = 0; lane < 8; lane++)
                row[edges[i + lane]] = packed[lane];
        }
    }

    /// <summary>Applies light, grading and vignette to a row, eight pixels at a time.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Colour(uint* row, float* spilt)
    {
        // Light is added in proportion to what is missing to white, so that bright places keep their details.
        const float dimming = 0.85f / 255;
        var none = Vector256<float>.Zero;
        var one = Vector256<float>.One;
        var plane = light.Plane;
        var isLit = hasLight;
        var hasGrade = isGraded;
        var stretch = new Stretch(light.Width, width);
        var shineR = Create(shine.X);
        var shineG = Create(shine.Y);
        var shineB = Create(shine.Z);
        // The last eight pixels may overlap with those that have been changed by then, so they are read first.
        var end = Load(row + width - 8);
        for (var x = 0; x < width; x += 8)
        {
            x = Math.Min(x, width - 8);
            var seen = x == width - 8 ? end : Load(row + x);
            var r = Byte(seen, 0);
            var g = Byte(seen, 8);
            var b = Byte(seen, 16);
            var left = one;
            if (isLit)
            {
                var sample = stretch.At(x);
                r += sample.Read(spilt) * shineR * Max(one - r * dimming, none);
                g += sample.Read(spilt + plane) * shineG * Max(one - g * dimming, none);
                b += sample.Read(spilt + plane * 2) * shineB * Max(one - b * dimming, none);
                left = sample.Read(spilt + plane * 3);
            }
            if (hasGrade)
                (r, g, b) = (Grade(rows[0], r, g, b), Grade(rows[1], r, g, b), Grade(rows[2], r, g, b));
            if (isLit)
            {
                r *= left + (one - left) * corner.X;
                g *= left + (one - left) * corner.Y;
                b *= left + (one - left) * corner.Z;
            }
            Pack(new(r, g, b), seen).Store(row + x);
        }

        static Vector256<float> Grade(Vector4 row, Vector256<float> r, Vector256<float> g, Vector256<float> b) =>
            Max(Vector256<float>.Zero, r * row.X + g * row.Y + b * row.Z + Create(row.W * 255));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Byte(Vector256<uint> pixels, int shift) =>
        ConvertToSingle((pixels >> shift & Create(255u)).AsInt32());

    /// <summary>The mean of two points on either side of a pixel.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Colors Both(uint* pixels, Vector256<float> x, Vector256<float> y, Vector256<float> asideX, Vector256<float> asideY) =>
        (At(pixels, x + asideX, y + asideY) + At(pixels, x - asideX, y - asideY)) * 0.5f;

    /// <summary>Interpolates colours between the pixels, whose centres lie on whole numbers.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Colors At(uint* pixels, Vector256<float> x, Vector256<float> y)
    {
        x = Min(Max(x, Vector256<float>.Zero), Create(width - 1f));
        y = Min(Max(y, Vector256<float>.Zero), Create(height - 1f));
        var left = ConvertToInt32(x);
        var lower = ConvertToInt32(y);
        var across = x - ConvertToSingle(left);
        var upwards = y - ConvertToSingle(lower);
        var index = lower * width + left;
        Colors a = Unpack(Fetch(pixels, index)), b = Unpack(Fetch(pixels + 1, index));
        Colors c = Unpack(Fetch(pixels + width, index)), d = Unpack(Fetch(pixels + width + 1, index));
        Colors near = a + (b - a) * across, far = c + (d - c) * across;
        return near + (far - near) * upwards;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Fetch(uint* from, Vector256<int> indices) => Fetch((float*)from, indices).AsUInt32();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Fetch(float* from, Vector256<int> indices) => Avx2.IsSupported
        ? Avx2.GatherVector256(from, indices, sizeof(float))
        : Create(from[indices[0]], from[indices[1]], from[indices[2]], from[indices[3]],
            from[indices[4]], from[indices[5]], from[indices[6]], from[indices[7]]);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<float> Brightness(in Colors seen) => seen.R * 0.3f + seen.G * 0.59f + seen.B * 0.11f;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Colors Unpack(Vector256<uint> pixels) => new(Byte(pixels, 0), Byte(pixels, 8), Byte(pixels, 16));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Pack(in Colors seen, Vector256<uint> opacity) =>
        opacity & Create(0xFF000000) | Whole(seen.R) | Whole(seen.G) << 8 | Whole(seen.B) << 16;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector256<uint> Whole(Vector256<float> color) => ConvertToInt32(
        Min(Max(color, Vector256<float>.Zero), Create(255f)) + Create(0.5f)).AsUInt32();

    /// <summary>The colours of eight pixels, from 0 to 255.</summary>
    readonly record struct Colors(Vector256<float> R, Vector256<float> G, Vector256<float> B)
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public static Colors operator +(in Colors a, in Colors b) => new(a.R + b.R, a.G + b.G, a.B + b.B);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public static Colors operator -(in Colors a, in Colors b) => new(a.R - b.R, a.G - b.G, a.B - b.B);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public static Colors operator *(in Colors a, float b) => new(a.R * b, a.G * b, a.B * b);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public static Colors operator *(in Colors a, Vector256<float> b) => new(a.R * b, a.G * b, a.B * b);

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public static Colors Choose(Vector256<float> which, in Colors a, in Colors b) => new(
            ConditionalSelect(which, a.R, b.R), ConditionalSelect(which, a.G, b.G), ConditionalSelect(which, a.B, b.B));
    }
}
