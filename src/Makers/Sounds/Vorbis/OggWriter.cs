using System.Buffers.Binary;

namespace Nerith.Makers.Sounds;

/// <summary>Lays packets into the pages of an Ogg file with one stream.</summary>
sealed class OggWriter
{
    const int HeaderSize = 27, MaxSegments = 255, GoodPage = 6000;
    static readonly uint[] crcTable = [.. Enumerable.Range(0, 256).Select(Crc)];

    readonly MemoryStream file = new();
    readonly List<byte> segments = [];
    readonly MemoryStream body = new();
    uint pages;
    bool continues;
    long position = -1;

    /// <param name="granule">How many frames the stream holds once this packet is decoded.</param>
    /// <param name="endsPage">Whether what follows must begin a page of its own.</param>
    public void Add(ReadOnlySpan<byte> packet, long granule, bool endsPage = false, bool isLast = false)
    {
        // A length that is a multiple of 255 is closed by an empty segment.
        for (var at = 0; at <= packet.Length; at += 255)
        {
            if (segments.Count == MaxSegments)
            {
                EndPage(false);
                continues = at > 0;
            }
            var size = Math.Min(255, packet.Length - at);
            segments.Add((byte)size);
            body.Write(packet.Slice(at, size));
        }
        position = granule;
        if (endsPage || isLast || body.Length > GoodPage)
            EndPage(isLast);
    }

    public byte[] ToArray() => file.ToArray();

    void EndPage(bool isLast)
    {
        var page = new byte[HeaderSize + segments.Count + body.Length];
        "OggS"u8.CopyTo(page);
        page[5] = (byte)((continues ? 1 : 0) | (pages == 0 ? 2 : 0) | (isLast ? 4 : 0));
        BinaryPrimitives.WriteInt64LittleEndian(page.AsSpan(6), position);
        BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(14), 1);
        BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(18), pages++);
        page[26] = (byte)segments.Count;
        segments.CopyTo(page, HeaderSize);
        body.ToArray().CopyTo(page, HeaderSize + segments.Count);
        var crc = 0u;
        foreach (var value in page)
            crc = crc << 8 ^ crcTable[crc >> 24 ^ value];
        BinaryPrimitives.WriteUInt32LittleEndian(page.AsSpan(22), crc);
        file.Write(page);
        segments.Clear();
        body.SetLength(0);
        continues = false;
        position = -1;
    }

    static uint Crc(int value)
    {
        var crc = (uint)value << 24;
        for (var bit = 0; bit < 8; bit++)
            crc = crc << 1 ^ (crc >> 31) * 0x04C11DB7;
        return crc;
    }
}
