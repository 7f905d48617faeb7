using System.Text;

namespace Nerith.Makers.Sounds;

/// <summary>
/// Writes sound as Ogg Vorbis. Everything is analysed first and written after, so that the code books can be made for
/// this very sound.
/// </summary>
public sealed class VorbisEncoder
{
    const int LongBits = 11, ShortBits = 8, Long = 1 << LongBits, Short = 1 << ShortBits;
    const int Shorts = Long / Short;

    /// <summary>
    /// Frames from one block to the next. What repeats after a whole number of them is written alike, its noise
    /// included.
    /// </summary>
    public const int Hop = Long / 2;

    readonly float[][] channels;
    readonly int rate;
    readonly float ease;
    readonly List<Codebook> books = [];
    readonly BlockSize[] sizes;
    readonly List<Block> blocks = [];

    VorbisEncoder(float[][] channels, int rate, float ease)
    {
        (this.channels, this.rate, this.ease) = (channels, rate, ease);
        sizes = [new(Short, 12, this), new(Long, 28, this)];
    }

    /// <summary>A piece of the sound that gets a spectrum of its own.</summary>
    /// <param name="Floors">For each channel; none where it is silent.</param>
    /// <param name="Numbers">The channels' lines in turn.</param>
    sealed record Block(bool IsLong, bool AfterLong, bool BeforeLong, int Center, int[]?[] Floors, short[] Numbers);

    /// <summary>The parts of the encoder for blocks of one size.</summary>
    sealed class BlockSize(int size, int posts, VorbisEncoder owner)
    {
        public readonly Mdct Mdct = new(size);
        public readonly MaskingModel MaskingModel = new(size / 2, (float)owner.rate / size);
        public readonly Floor Floor = new(size / 2, posts, (float)owner.rate / size, owner.books);
        public readonly Residue Residue = new(size / 2, owner.channels.Length, owner.books);
        public readonly float[] Slope = [.. Enumerable.Range(0, size / 2).Select(i =>
            (float)Math.Sin(Math.PI / 2 * Math.Pow(Math.Sin((i + 0.5) / size * Math.PI), 2)))];
    }

    /// <param name="channels">One or two of equal length, each value from -1 to 1.</param>
    /// <param name="ease">Decibels of error beyond what the ear is taken to miss: higher means smaller files.</param>
    public static byte[] Encode(float[][] channels, int rate, float ease = 1,
        params IEnumerable<(string Key, string Value)> comments)
    {
        var encoder = new VorbisEncoder(channels, rate, ease);
        encoder.Analyse();
        foreach (var block in encoder.blocks)
            encoder.Put(block, null);
        encoder.books.ForEach(book => book.Settle());
        return encoder.Write(comments);
    }

    int Length => channels[0].Length;

    void Analyse()
    {
        // Where a sound sets in, eight short blocks take the place of a long one, so that its noise does not run ahead
        // of it.
        var isShort = Onsets();
        for (var i = 0; i < isShort.Length; i++)
        {
            if (!isShort[i])
            {
                blocks.Add(Analyse(true, i == 0 || !isShort[i - 1], i == isShort.Length - 1 || !isShort[i + 1], i * Hop));
                continue;
            }
            for (var j = 0; j < Shorts; j++)
                blocks.Add(Analyse(false, false, false, i * Hop + (2 * j + 1 - Shorts) * Short / 4));
        }
    }

    /// <summary>Tells for each long block whether a sound sets in there.</summary>
    bool[] Onsets()
    {
        var onsets = new bool[(Length + Hop - 1) / Hop + 1];
        const int step = Short / 2;
        float past = 0, before = 0;
        for (var start = 0; start < Length; start += step)
        {
            var energy = 1e-7f;
            for (var i = start; i < Math.Min(start + step, Length); i++)
            {
                // High frequencies tell best when something is struck.
                var value = channels[0][i] + channels[^1][i];
                energy += (value - before) * (value - before);
                before = value;
            }
            if (energy > past * 10 && start > 0)
                onsets[(start + step / 2 + Hop / 2) / Hop] = true;
            past = MathF.Max(energy, past * 0.7f);
        }
        // The stream begins in the middle of its first block, which therefore is a long one.
        onsets[0] = onsets[^1] = false;
        return onsets;
    }

    Block Analyse(bool isLong, bool afterLong, bool beforeLong, int center)
    {
        var size = sizes[isLong ? 1 : 0];
        var lines = (isLong ? Long : Short) / 2;
        Span<float> piece = stackalloc float[lines * 2];
        Span<float> spectrum = stackalloc float[lines];
        Span<float> steps = stackalloc float[lines];
        Span<float> curve = stackalloc float[lines];
        var floors = new int[]?[channels.Length];
        var numbers = new short[lines * channels.Length];
        for (var i = 0; i < channels.Length; i++)
        {
            Cut(channels[i], center, sizes[afterLong ? 1 : 0].Slope, sizes[beforeLong ? 1 : 0].Slope, piece);
            size.Mdct.Transform(piece, spectrum);
            size.MaskingModel.Allow(spectrum, ease, steps);
            floors[i] = size.Floor.Fit(steps, curve);
            for (var line = 0; line < lines; line++)
                numbers[line * channels.Length + i] = (short)Math.Clamp(MathF.Round(spectrum[line] / curve[line]), -272, 272);
        }
        if (channels.Length == 2)
            Couple(numbers);
        return new Block(isLong, afterLong, beforeLong, center,
            numbers.AsSpan().ContainsAnyExcept((short)0) ? floors : new int[]?[channels.Length], numbers);
    }

    /// <summary>
    /// Fades a piece in and out so that it adds up with its neighbours; a slope shorter than half the piece lies in the
    /// half's middle.
    /// </summary>
    static void Cut(float[] channel, int center, float[] rise, float[] fall, Span<float> piece)
    {
        var half = piece.Length / 2;
        var before = (half - rise.Length) / 2;
        var after = (half - fall.Length) / 2;
        for (var i = 0; i < half; i++)
        {
            piece[i] = At(center - half + i) * SlopeAt(rise, i - before);
            piece[half + i] = At(center + i) * SlopeAt(fall, fall.Length - 1 - (i - after));
        }

        float At(int i) => i >= 0 && i < channel.Length ? channel[i] : 0;

        // A slope rises from 0 before its beginning to 1 after its end.
        static float SlopeAt(float[] slope, int i)
        {
            if (i < 0)
                return 0;
            return i < slope.Length ? slope[i] : 1;
        }
    }

    /// <summary>
    /// Replaces left and right by the larger of them and their difference, which is little where they are alike.
    /// </summary>
    static void Couple(short[] numbers)
    {
        for (var i = 0; i < numbers.Length; i += 2)
        {
            var left = numbers[i];
            var right = numbers[i + 1];
            var larger = Math.Abs(left) > Math.Abs(right) ? left : right;
            numbers[i] = larger;
            numbers[i + 1] = (short)(larger > 0 ? left - right : right - left);
        }
    }

    void Put(Block block, BitWriter? writer)
    {
        writer?.Write(false);
        writer?.Write(block.IsLong);
        if (block.IsLong)
        {
            writer?.Write(block.AfterLong);
            writer?.Write(block.BeforeLong);
        }
        var size = sizes[block.IsLong ? 1 : 0];
        foreach (var floor in block.Floors)
            size.Floor.Put(floor, writer);
        if (block.Floors[0] is not null)
            size.Residue.Put(block.Numbers, writer);
    }

    byte[] Write(IEnumerable<(string Key, string Value)> comments)
    {
        var file = new OggWriter();
        var bits = new BitWriter();
        WriteFormat(bits);
        file.Add(bits.Take(), 0, endsPage: true);
        WriteComments(bits, [.. comments.Select(comment => $"{comment.Key}={comment.Value}")]);
        file.Add(bits.Take(), 0);
        WriteSetup(bits);
        file.Add(bits.Take(), 0, endsPage: true);
        foreach (var block in blocks)
        {
            Put(block, bits);
            file.Add(bits.Take(), Math.Min(block.Center, Length), isLast: block == blocks[^1]);
        }
        return file.ToArray();
    }

    void WriteFormat(BitWriter bits)
    {
        bits.Write("\x01vorbis"u8);
        bits.Write(0, 32);
        bits.Write((uint)channels.Length, 8);
        bits.Write((uint)rate, 32);
        for (var i = 0; i < 3; i++)
            bits.Write(0, 32);
        bits.Write(ShortBits, 4);
        bits.Write(LongBits, 4);
        bits.Write(true);
    }

    static void WriteComments(BitWriter bits, string[] comments)
    {
        bits.Write("\x03vorbis"u8);
        Text("Miravale");
        bits.Write((uint)comments.Length, 32);
        foreach (var comment in comments)
            Text(comment);
        bits.Write(true);

        void Text(string text)
        {
            var bytes = Encoding.UTF8.GetBytes(text);
            bits.Write((uint)bytes.Length, 32);
            bits.Write(bytes);
        }
    }

    void WriteSetup(BitWriter bits)
    {
        bits.Write("\x05vorbis"u8);
        bits.Write((uint)books.Count - 1, 8);
        books.ForEach(book => book.WriteTo(bits));
        // A place in the format that is not used.
        bits.Write(0, 6);
        bits.Write(0, 16);
        // One floor, residue, mapping and mode for each size of blocks.
        bits.Write(1, 6);
        foreach (var size in sizes)
            size.Floor.WriteTo(bits);
        bits.Write(1, 6);
        foreach (var size in sizes)
            size.Residue.WriteTo(bits);
        bits.Write(1, 6);
        for (var i = 0u; i < 2; i++)
        {
            bits.Write(0, 16);
            bits.Write(false);
            bits.Write(channels.Length == 2);
            if (channels.Length == 2)
            {
                bits.Write(0, 8);
                bits.Write(0, 1);
                bits.Write(1, 1);
            }
            bits.Write(0, 2);
            bits.Write(0, 8);
            bits.Write(i, 8);
            bits.Write(i, 8);
        }
        bits.Write(1, 6);
        for (var i = 0u; i < 2; i++)
        {
            bits.Write(i, 1);
            bits.Write(0, 32);
            bits.Write(i, 8);
        }
        bits.Write(true);
    }
}
