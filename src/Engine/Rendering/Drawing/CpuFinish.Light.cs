using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using static System.Runtime.Intrinsics.Vector256;

namespace Nerith.Engine;

/// <summary>
/// The light around bright places, computed by the processor as the shader "Bloom" would. Software OpenGL is slow at
/// it: it needs eight small pictures, and each has to wait for the one before.
/// </summary>
static unsafe partial class CpuFinish
{
    /// <summary>The weights of the blur for a pixel and its neighbours up to the fourth.</summary>
    static readonly float[] shares = [0.23f, 0.186f, 0.124f, 0.0525f, 0.0225f];

    static readonly ShaderName threshold = "_Threshold", vignetteSmooth = "_VignetteSmooth";

    /// <summary>
    /// The light at a quarter of the picture's size, blurred along one axis and along both; the same at a sixteenth;
    /// and their sum.
    /// </summary>
    static readonly LightPicture across = new(), narrow = new(), wideAcross = new(), wide = new(), light = new();

    static readonly SharedWork gathering = new(GatherBright), joining = new(JoinLight),
        blurring = new(static y => BlurUpwards(across, narrow, y));

    /// <summary>The values for which the vignette in the fourth plane was computed.</summary>
    static (int Width, int Height, float Reach, float Power) vignetted;
    static float dimmest;
    static bool hasLight, blooms, isVignetteNew;

    static void SpreadLight(Material finish)
    {
        blooms = finish.GetFloat(bloom) != 0;
        hasLight = blooms || finish.GetFloat(vignette) != 0;
        if (!hasLight)
            return;
        light.Resize(width / 4, height / 4);
        // The factors are those of Vignette.glsl.
        var wanted = (light.Width, light.Height, finish.GetFloat(vignette) * 1.6f, finish.GetFloat(vignetteSmooth) * 5);
        isVignetteNew = vignetted != wanted;
        vignetted = wanted;
        if (blooms)
        {
            dimmest = (finish.GetFloat(threshold) - 0.05f) * 255;
            across.Resize(light.Width, light.Height);
            narrow.Resize(light.Width, light.Height);
            gathering.Run(light.Height);
            blurring.Run(light.Height);
            Widen();
        }
        joining.Run(light.Height);
    }

    /// <summary>Reads the bright pixels for a row, and blurs them along the row.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void GatherBright(int y)
    {
        var room = stackalloc float[across.RowLength + LightPicture.Margin];
        var row = room + LightPicture.Margin;
        var stride = (float)width / across.Width;
        var line = Create((y + 0.5f) * height / across.Height - 0.5f);
        var columns = Vector256<float>.Indices * stride + Create(stride / 2 - 0.5f);
        fixed (uint* pixels = source)
            for (var x = 0; x < across.Width; x += 8)
            {
                var seen = At(pixels, columns + Create(x * stride), line);
                var excess = (Max(Max(seen.R, seen.G), seen.B) - Create(dimmest)) * (1 / (0.3f * 255));
                var share = Min(Max(excess, Vector256<float>.Zero), Vector256<float>.One);
                seen *= share * share * (Create(3f) - share - share);
                seen.R.Store(row + x);
                seen.G.Store(row + across.Plane + x);
                seen.B.Store(row + across.Plane * 2 + x);
            }
        BlurAlong(row, across, y);
    }

    /// <summary>Blurs a row along itself, after its ends have been repeated into the margins.</summary>
    static void BlurAlong(float* row, LightPicture result, int y)
    {
        result.Continue(row);
        var near = stackalloc float*[9];
        for (var i = 0; i < 9; i++)
            near[i] = row + i - 4;
        Mix(near, result.Row(y), result.Plane * 3 - LightPicture.Margin);
    }

    static void BlurUpwards(LightPicture from, LightPicture result, int y)
    {
        var near = stackalloc float*[9];
        for (var i = 0; i < 9; i++)
            near[i] = from.Row(y + i - 4);
        Mix(near, result.Row(y), result.Plane * 3 - LightPicture.Margin);
        result.Continue(result.Row(y));
    }

    /// <summary>Mixes nine rows, of which the middle one counts most.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Mix(float** rows, float* result, int length)
    {
        var a = Create(shares[0]);
        var b = Create(shares[1]);
        var c = Create(shares[2]);
        var d = Create(shares[3]);
        var e = Create(shares[4]);
        for (var x = 0; x < length; x += 8)
            (Load(rows[4] + x) * a + (Load(rows[3] + x) + Load(rows[5] + x)) * b + (Load(rows[2] + x) + Load(rows[6] + x)) * c
                + (Load(rows[1] + x) + Load(rows[7] + x)) * d
                + (Load(rows[0] + x) + Load(rows[8] + x)) * e).Store(result + x);
    }

    /// <summary>Blurs the narrow light again at a quarter of its size. That is too little work to share.</summary>
    static void Widen()
    {
        wide.Resize(narrow.Width / 4, narrow.Height / 4);
        wideAcross.Resize(wide.Width, wide.Height);
        var room = stackalloc float[wide.RowLength + LightPicture.Margin];
        var row = room + LightPicture.Margin;
        var strideX = (float)narrow.Width / wide.Width;
        var strideY = (float)narrow.Height / wide.Height;
        for (var y = 0; y < wide.Height; y++)
        {
            var lower = (int)((y + 0.5f) * strideY - 0.5f);
            float* a = narrow.Row(lower), b = narrow.Row(lower + 1);
            for (var plane = 0; plane < 3; plane++)
                for (var x = 0; x < wide.Width; x++)
                {
                    var left = (int)((x + 0.5f) * strideX - 0.5f) + plane * narrow.Plane;
                    row[plane * wide.Plane + x] = (a[left] + a[left + 1] + b[left] + b[left + 1]) * 0.25f;
                }
            BlurAlong(row, wideAcross, y);
        }
        for (var y = 0; y < wide.Height; y++)
            BlurUpwards(wideAcross, wide, y);
    }

    /// <summary>Adds the wide light to the narrow one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void JoinLight(int y)
    {
        var row = light.Row(y);
        if (isVignetteNew)
            Vignette(row + light.Plane * 3, y);
        if (blooms)
        {
            var far = stackalloc float[wide.RowLength];
            wide.Between((y + 0.5f) * wide.Height / light.Height - 0.5f, far);
            var near = narrow.Row(y);
            var stretch = new Stretch(wide.Width, light.Width);
            for (var x = 0; x < light.Width; x += 8)
            {
                var sample = stretch.At(x);
                for (var plane = 0; plane < 3; plane++)
                {
                    var at = plane * light.Plane + x;
                    Min(Load(near + at) + sample.Read(far + plane * wide.Plane), Create(255f)).Store(row + at);
                }
            }
        }
        else
            new Span<float>(row, light.Plane * 3 - LightPicture.Margin).Clear();
        light.Continue(row);
    }

    /// <summary>Computes the share of light that the vignette leaves in a row, as Vignette.glsl does.</summary>
    static void Vignette(float* row, int y)
    {
        var up = MathF.Abs((y + 0.5f) / light.Height - 0.5f) * vignetted.Reach;
        for (var x = 0; x < light.Width; x++)
        {
            var aside = MathF.Abs((x + 0.5f) / light.Width - 0.5f) * vignetted.Reach;
            row[x] = MathF.Pow(Math.Clamp(1 - aside * aside - up * up, 0, 1), vignetted.Power);
        }
    }

    /// <summary>
    /// Maps the columns of a row to those of a narrower one, eight at a time. They lie between four columns at most.
    /// </summary>
    readonly struct Stretch(int from, int to)
    {
        readonly float stride = (float)from / to, last = from - 1;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Samples At(int x)
        {
            var at = Min(Max((Vector256<float>.Indices + Create(x + 0.5f)) * stride - Create(0.5f), Vector256<float>.Zero), Create(last));
            var column = ConvertToInt32(at);
            return new(column.ToScalar(), column - Create(column.ToScalar()), at - ConvertToSingle(column));
        }
    }

    readonly record struct Samples(int First, Vector256<int> Columns, Vector256<float> Shares)
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public Vector256<float> Read(float* row)
        {
            var columns = Load(row + First);
            var left = ShuffleNative(columns, Columns);
            return left + (ShuffleNative(columns, Columns + Vector256<int>.One) - left) * Shares;
        }
    }

    /// <summary>
    /// A picture whose rows hold the reds, the greens, the blues and the vignette one after the other, with a margin
    /// around each.
    /// </summary>
    sealed class LightPicture
    {
        /// <summary>
        /// The numbers around each colour of a row, so that reads past its ends or of eight numbers at once stay within
        /// the row.
        /// </summary>
        public const int Margin = 8;

        float[] numbers = [];

        public int Width { get; private set; }

        public int Height { get; private set; }

        /// <summary>The distance from a number of one colour to that of the next.</summary>
        public int Plane { get; private set; }

        public int RowLength => Plane * 4;

        public void Resize(int width, int height)
        {
            Width = width;
            Height = height;
            Plane = (width + 7) / 8 * 8 + 2 * Margin;
            if (numbers.Length < RowLength * height + 2 * Margin)
                numbers = GC.AllocateArray<float>(RowLength * height + 2 * Margin, pinned: true);
        }

        public float* Row(int y) =>
            (float*)Unsafe.AsPointer(ref numbers[0]) + Margin + Math.Clamp(y, 0, Height - 1) * RowLength;

        /// <summary>Repeats the first and the last number of each colour in its margins.</summary>
        public void Continue(float* row)
        {
            for (var plane = row; plane < row + RowLength; plane += Plane)
                for (var i = 0; i < 4; i++)
                {
                    plane[-1 - i] = plane[0];
                    plane[Width + i] = plane[Width - 1];
                }
        }

        /// <summary>Interpolates between two rows.</summary>
        [MethodImpl(MethodImplOptions.AggressiveOptimization)]
        public void Between(float at, float* result)
        {
            at = Math.Clamp(at, 0, Height - 1);
            var lower = (int)at;
            var share = at - (int)at;
            float* a = Row(lower), b = Row(lower + 1);
            for (var x = 0; x < RowLength - Margin; x += 8)
                (Load(a + x) + (Load(b + x) - Load(a + x)) * share).Store(result + x);
        }
    }
}
