using System.Numerics;

namespace Nerith.Makers.Sounds;

/// <summary>
/// The rough shape of a spectrum: lines between a few posts, in steps of half a decibel. Each post is written as its
/// distance from the line between the posts around it that were written before.
/// </summary>
sealed class Floor
{
    const int Multiplier = 4, Range = 256 / Multiplier, PartitionSize = 4;

    /// <summary>The amplitudes that a curve's heights stand for.</summary>
    public static readonly float[] Values = [.. Enumerable.Range(0, 256).Select(height => MathF.Pow(10, Decibels(height) / 20))];

    readonly int size;
    readonly int firstBook;
    readonly int[] posts;
    readonly int[] sorted;
    readonly (int Left, int Right)[] neighbours;
    readonly Codebook[] books;

    /// <param name="size">Lines of the spectrum; a power of two.</param>
    /// <param name="inner">How many posts stand between the first and the last: a multiple of four.</param>
    public Floor(int size, int inner, float lineWidth, List<Codebook> allBooks)
    {
        this.size = size;
        // The posts are spaced evenly on the ear's own scale of pitch.
        var positions = new int[inner + 1];
        var whole = MaskingModel.Bark(size * lineWidth);
        for (var i = 1; i <= inner; i++)
            for (positions[i] = positions[i - 1] + 1; MaskingModel.Bark(positions[i] * lineWidth) < whole * i / (inner + 1);)
                positions[i]++;
        // Coarse steps come first, so that each post finds neighbours to lean on.
        posts = [0, size, .. Enumerable.Range(1, inner).OrderByDescending(i => BitOperations.TrailingZeroCount(i))
            .Select(i => positions[i])];
        sorted = [.. Enumerable.Range(0, posts.Length).OrderBy(i => posts[i])];
        neighbours = [.. posts.Select((post, i) =>
        {
            var before = Enumerable.Range(0, i).ToList();
            return i < 2 ? default : (before.Where(other => posts[other] < post).MaxBy(other => posts[other]),
                                      before.Where(other => posts[other] > post).MinBy(other => posts[other]));
        })];
        firstBook = allBooks.Count;
        books = [.. Enumerable.Range(0, inner / PartitionSize).Select(_ => new Codebook(Range))];
        allBooks.AddRange(books);
    }

    public static float Decibels(float height) => (height + 1) * 140 / 256 - 140;

    /// <summary>
    /// Finds the posts' codes for a wanted curve, given in decibels, and draws the curve that decoders will see.
    /// </summary>
    public int[] Fit(ReadOnlySpan<float> wanted, Span<float> curve)
    {
        var codes = new int[posts.Length];
        var heights = new int[posts.Length];
        var isBend = new bool[posts.Length];
        for (var i = 0; i < posts.Length; i++)
        {
            heights[i] = HeightNear(i, wanted);
            if (i < 2)
            {
                codes[i] = heights[i];
                isBend[i] = true;
                continue;
            }
            var (left, right) = neighbours[i];
            var line = Line(posts[left], heights[left], posts[right], heights[right], posts[i]);
            codes[i] = Encode(heights[i], line);
            if (codes[i] != 0)
                isBend[left] = isBend[right] = isBend[i] = true;
        }
        Draw(heights, isBend, curve);
        return codes;
    }

    /// <summary>Writes a fitted curve, or that there is none.</summary>
    public void Put(int[]? codes, BitWriter? writer)
    {
        writer?.Write(codes is not null);
        if (codes is null)
            return;
        writer?.Write((uint)codes[0], BitOperations.Log2(Range));
        writer?.Write((uint)codes[1], BitOperations.Log2(Range));
        for (var i = 2; i < codes.Length; i++)
            books[(i - 2) / PartitionSize].Put(codes[i], writer);
    }

    public void WriteTo(BitWriter writer)
    {
        writer.Write(1, 16);
        writer.Write((uint)books.Length, 5);
        for (var i = 0u; i < books.Length; i++)
            writer.Write(i, 4);
        for (var i = 0; i < books.Length; i++)
        {
            writer.Write(PartitionSize - 1, 3);
            writer.Write(0, 2);
            writer.Write((uint)(firstBook + i + 1), 8);
        }
        writer.Write(Multiplier - 1, 2);
        var bits = BitOperations.Log2((uint)size);
        writer.Write((uint)bits, 4);
        foreach (var post in posts.AsSpan(2))
            writer.Write((uint)post, bits);
    }

    int HeightNear(int post, ReadOnlySpan<float> wanted)
    {
        var index = Array.IndexOf(sorted, post);
        var from = index == 0 ? 0 : (posts[sorted[index - 1]] + posts[post] + 1) / 2;
        var to = index == posts.Length - 1 ? size : (posts[post] + posts[sorted[index + 1]] + 1) / 2;
        var sum = 0f;
        foreach (var level in wanted[from..to])
            sum += level;
        return Math.Clamp((int)MathF.Round(((sum / (to - from) + 140) * 256 / 140 - 1) / Multiplier), 0, Range - 1);
    }

    /// <summary>
    /// Numbers the distance from the line: small ones up and down in turn, then on in the direction that has room left.
    /// </summary>
    static int Encode(int height, int line)
    {
        var distance = height - line;
        var above = Range - line;
        var below = line;
        var room = Math.Min(above, below);
        if (distance >= room)
            return distance + below;
        if (distance < -room)
            return above - 1 - distance;
        return distance < 0 ? -2 * distance - 1 : 2 * distance;
    }

    static int Line(int x0, int y0, int x1, int y1, int x)
    {
        var rise = Math.Abs(y1 - y0) * (x - x0) / (x1 - x0);
        return y1 < y0 ? y0 - rise : y0 + rise;
    }

    void Draw(int[] heights, bool[] isBend, Span<float> curve)
    {
        var from = 0;
        foreach (var to in sorted.AsSpan(1))
        {
            if (!isBend[to])
                continue;
            for (var x = posts[from]; x < posts[to]; x++)
                curve[x] = Values[Line(posts[from], heights[from] * Multiplier, posts[to], heights[to] * Multiplier, x)];
            from = to;
        }
    }
}
