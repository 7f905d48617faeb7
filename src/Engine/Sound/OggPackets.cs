using System.Buffers.Binary;
using NVorbis;
using NVorbis.Contracts;

namespace Nerith.Engine;

/// <summary>
/// The packets of an Ogg file. A decoder that gets the headers and then the packets from the last one of a page on,
/// begins to sound exactly where that page ends. That is how places in the middle are found.
/// </summary>
sealed class OggPackets
{
    const int Headers = 3;

    /// <summary>
    /// The bytes of a page before the sizes of its segments. The last of them is the number of segments.
    /// </summary>
    const int PageHeader = 27;

    /// <param name="End">The number of frames up to the end of the packet; -1 where the file does not say.</param>
    readonly record struct Packet(ReadOnlyMemory<byte> Data, long End);

    readonly List<Packet> packets = [];

    public OggPackets(byte[] file)
    {
        var begun = Array.Empty<byte>();
        for (var at = 0; at < file.Length;)
        {
            if (file.Length < at + PageHeader || !file.AsSpan(at, 4).SequenceEqual("OggS"u8))
                throw new InvalidDataException($"there is no page of an Ogg file at byte {at}");
            var end = BinaryPrimitives.ReadInt64LittleEndian(file.AsSpan(at + 6));
            var segments = file.AsSpan(at + PageHeader, file[at + PageHeader - 1]);
            var start = at + PageHeader + segments.Length;
            at = start;
            foreach (var size in segments)
            {
                at += size;
                if (size == 255)
                    continue;
                var data = file.AsMemory(start, at - start);
                packets.Add(new Packet(begun.Length > 0 ? (byte[])[.. begun, .. data.Span] : data, -1));
                begun = [];
                start = at;
            }
            // A page gives the position of the last packet that ends on it.
            if (end >= 0 && packets.Count > 0)
                packets[^1] = packets[^1] with { End = end };
            begun = [.. begun, .. file.AsSpan(start, at - start)];
        }
        if (packets.Count <= Headers)
            throw new InvalidDataException("it holds no sound");
    }

    public int Frames => (int)packets[^1].End;

    public VorbisHeaders ReadHeaders() => new(packets[0].Data.Span, packets[1].Data.Span);

    /// <summary>Makes a decoder that begins at a frame or a little before it, and says by how many frames.</summary>
    public StreamDecoder Open(int frame, out int early)
    {
        var first = packets.FindLastIndex(packet => packet.End >= 0 && packet.End <= frame);
        early = first < Headers ? frame : frame - (int)packets[first].End;
        return new StreamDecoder(new Provider(this, Math.Max(first, Headers))) { ClipSamples = false };
    }

    sealed class Provider(OggPackets file, int first) : NVorbis.Contracts.IPacketProvider
    {
        int next;

        public bool CanSeek => false;

        public int StreamSerial => 1;

        public long GetGranuleCount() => file.Frames;

        public IPacket GetNextPacket()
        {
            var packet = PeekNextPacket();
            next = next == Headers - 1 ? first : next + 1;
            return packet;
        }

        public IPacket PeekNextPacket() =>
            next < file.packets.Count ? new Reader(file.packets[next], next == file.packets.Count - 1) : null!;

        public long SeekTo(long frame, int preRoll, GetPacketGranuleCount count) => throw new NotSupportedException();
    }

    sealed class Reader : DataPacket
    {
        readonly ReadOnlyMemory<byte> data;
        int at;

        public Reader(Packet packet, bool isLast)
        {
            data = packet.Data;
            IsEndOfStream = isLast;
            GranulePosition = packet.End >= 0 ? packet.End : null;
        }

        protected override int TotalBits => data.Length * 8;

        protected override int ReadNextByte() => at < data.Length ? data.Span[at++] : -1;

        public override void Reset()
        {
            at = 0;
            base.Reset();
        }
    }
}
