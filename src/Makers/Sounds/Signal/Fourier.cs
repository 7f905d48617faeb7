using System.Numerics;
using System.Runtime.InteropServices;

namespace Nerith.Makers.Sounds;

/// <summary>
/// The fast Fourier transform of a length that is a power of two. With real and imaginary part exchanged it runs
/// backwards.
/// </summary>
sealed class Fourier
{
    readonly int[] order;
    // The turns of all passes, one after the other, so that each pass reads its own in a row.
    readonly float[] cosines;
    readonly float[] sines;

    public Fourier(int size)
    {
        order = new int[size];
        cosines = new float[size];
        sines = new float[size];
        for (var i = 1; i < size; i++)
            order[i] = order[i / 2] / 2 + (i & 1) * size / 2;
        for (var half = 1; half < size; half *= 2)
            for (var i = 0; i < half; i++)
                (sines[half + i], cosines[half + i]) = MathF.SinCos(-MathF.PI * i / half);
    }

    public int Size => order.Length;

    /// <summary>Transforms in place, without scaling.</summary>
    public void Transform(Span<float> real, Span<float> imaginary)
    {
        for (var i = 0; i < order.Length; i++)
        {
            var j = order[i];
            if (j <= i)
                continue;
            (real[i], real[j]) = (real[j], real[i]);
            (imaginary[i], imaginary[j]) = (imaginary[j], imaginary[i]);
        }
        var half = 1;
        for (; half < Math.Min(order.Length, Vector<float>.Count); half *= 2)
            for (var start = 0; start < order.Length; start += 2 * half)
                for (var i = 0; i < half; i++)
                {
                    var a = start + i;
                    var b = start + i + half;
                    var turn = half + i;
                    var re = real[b] * cosines[turn] - imaginary[b] * sines[turn];
                    var im = real[b] * sines[turn] + imaginary[b] * cosines[turn];
                    (real[a], real[b]) = (real[a] + re, real[a] - re);
                    (imaginary[a], imaginary[b]) = (imaginary[a] + im, imaginary[a] - im);
                }
        if (half < order.Length)
            TransformWide(Wide(real), Wide(imaginary), Wide(cosines), Wide(sines), half / Vector<float>.Count);
    }

    /// <summary>The passes in which several neighbours go the same way at once.</summary>
    static void TransformWide(
        Span<Vector<float>> real, Span<Vector<float>> imaginary, Span<Vector<float>> cosines, Span<Vector<float>> sines, int half)
    {
        for (; half < real.Length; half *= 2)
            for (var start = 0; start < real.Length; start += 2 * half)
                for (var i = 0; i < half; i++)
                {
                    var a = start + i;
                    var b = start + i + half;
                    var turn = half + i;
                    var re = real[b] * cosines[turn] - imaginary[b] * sines[turn];
                    var im = real[b] * sines[turn] + imaginary[b] * cosines[turn];
                    (real[a], real[b]) = (real[a] + re, real[a] - re);
                    (imaginary[a], imaginary[b]) = (imaginary[a] + im, imaginary[a] - im);
                }
    }

    static Span<Vector<float>> Wide(Span<float> values) => MemoryMarshal.Cast<float, Vector<float>>(values);
}
