namespace Nerith.Makers.Sounds;

/// <summary>Packs numbers of any width, lowest bit first.</summary>
sealed class BitWriter
{
    readonly List<byte> bytes = [];
    ulong pending;
    int count;

    public void Write(uint value, int bits)
    {
        pending |= (ulong)value << count;
        for (count += bits; count >= 8; count -= 8, pending >>= 8)
            bytes.Add((byte)pending);
    }

    public void Write(bool flag) => Write(flag ? 1u : 0, 1);

    public void Write(ReadOnlySpan<byte> text)
    {
        foreach (var value in text)
            Write(value, 8);
    }

    /// <summary>Ends the packet, and begins a new one.</summary>
    public byte[] Take()
    {
        if (count > 0)
            bytes.Add((byte)pending);
        byte[] packet = [.. bytes];
        bytes.Clear();
        pending = 0;
        count = 0;
        return packet;
    }
}
