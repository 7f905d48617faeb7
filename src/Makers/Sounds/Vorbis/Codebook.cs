namespace Nerith.Makers.Sounds;

/// <summary>
/// A list of entries whose code words are as short as they are frequent. The file is written twice: first only to count
/// what each book is used for, so that every file carries the books that suit it best.
/// </summary>
sealed class Codebook
{
    const int MaxLength = 24;
    readonly int dimensions;
    readonly int steps;
    readonly int stepSize;
    readonly long[] counts;
    readonly int[] lengths;
    readonly uint[] words;

    /// <summary>A book of plain numbers below the limit.</summary>
    public Codebook(int limit, int dimensions = 1)
    {
        this.dimensions = dimensions;
        counts = new long[limit];
        lengths = new int[limit];
        words = new uint[limit];
    }

    /// <summary>A book of groups of neighbouring values, each value from -reach to reach steps.</summary>
    public Codebook(int reach, int dimensions, int stepSize) : this((int)Math.Pow(2 * reach + 1, dimensions), dimensions) =>
        (steps, this.stepSize) = (2 * reach + 1, stepSize);

    /// <summary>Counts the entry, or writes its word if there is a writer.</summary>
    public void Put(int entry, BitWriter? writer)
    {
        if (writer is null)
            counts[entry]++;
        else
            writer.Write(words[entry], lengths[entry]);
    }

    /// <summary>
    /// Writes the entry that is nearest to each group of values, and leaves the difference in
    /// <paramref name="values"/>.
    /// </summary>
    public void Put(Span<int> values, BitWriter? writer)
    {
        var reach = steps / 2;
        for (var start = 0; start < values.Length; start += dimensions)
        {
            var entry = 0;
            for (var i = dimensions - 1; i >= 0; i--)
            {
                ref var value = ref values[start + i];
                var step = Math.Clamp(stepSize == 1
                    ? value : (value + Math.Sign(value) * (stepSize / 2)) / stepSize, -reach, reach);
                value -= step * stepSize;
                entry = entry * steps + step + reach;
            }
            Put(entry, writer);
        }
    }

    /// <summary>Assigns a code word to every entry that was counted.</summary>
    public void Settle()
    {
        // A tree needs two leaves.
        for (var i = 0; counts.Count(count => count > 0) < 2; i++)
            counts[i] = Math.Max(1, counts[i]);
        while (Measure() > MaxLength)
            for (var i = 0; i < counts.Length; i++)
                counts[i] = (counts[i] + 1) / 2;
        AssignWords();
    }

    public void WriteTo(BitWriter writer)
    {
        writer.Write(0x564342, 24);
        writer.Write((uint)dimensions, 16);
        writer.Write((uint)counts.Length, 24);
        var isSparse = lengths.Contains(0);
        writer.Write(false);
        writer.Write(isSparse);
        foreach (var length in lengths)
        {
            if (isSparse)
                writer.Write(length > 0);
            if (length > 0)
                writer.Write((uint)length - 1, 5);
        }
        writer.Write(steps > 0 ? 1u : 0, 4);
        if (steps == 0)
            return;
        const int valueBits = 6;
        writer.Write(Packed(-(steps / 2) * stepSize), 32);
        writer.Write(Packed(stepSize), 32);
        writer.Write(valueBits - 1, 4);
        writer.Write(false);
        for (var i = 0u; i < steps; i++)
            writer.Write(i, valueBits);
    }

    /// <summary>
    /// Sets each word's length by joining the two rarest branches until one tree is left; gives the longest.
    /// </summary>
    int Measure()
    {
        var parents = new List<int>();
        var branches = new PriorityQueue<int, (long, int)>();
        for (var i = 0; i < counts.Length; i++)
        {
            parents.Add(0);
            if (counts[i] > 0)
                branches.Enqueue(i, (counts[i], i));
        }
        while (branches.Count > 1)
        {
            branches.TryDequeue(out var a, out var first);
            branches.TryDequeue(out var b, out var second);
            var joined = parents.Count;
            parents[a] = parents[b] = joined;
            parents.Add(0);
            branches.Enqueue(joined, (first.Item1 + second.Item1, joined));
        }
        for (var i = 0; i < counts.Length; i++)
        {
            lengths[i] = 0;
            for (var branch = counts[i] > 0 ? parents[i] : 0; branch > 0; branch = parents[branch])
                lengths[i]++;
        }
        return lengths.Max();
    }

    /// <summary>Each entry in turn takes the lowest free word of its length, as decoders expect it.</summary>
    void AssignWords()
    {
        // The free part of the tree below each depth: at most one branch of every length.
        var free = new uint?[MaxLength + 1];
        free[0] = 0;
        for (var i = 0; i < lengths.Length; i++)
        {
            if (lengths[i] == 0)
                continue;
            var depth = lengths[i];
            while (free[depth] is null)
                depth--;
            var word = free[depth]!.Value;
            free[depth] = null;
            while (depth < lengths[i])
            {
                word <<= 1;
                free[++depth] = word | 1;
            }
            words[i] = Reverse(word, depth);
        }
    }

    static uint Reverse(uint word, int length)
    {
        var reversed = 0u;
        for (var i = 0; i < length; i++)
            reversed |= (word >> i & 1) << (length - 1 - i);
        return reversed;
    }

    /// <summary>A whole number in Vorbis's own floating-point form.</summary>
    static uint Packed(int value) => (value < 0 ? 0x80000000 : 0) | 788u << 21 | (uint)Math.Abs(value);
}
