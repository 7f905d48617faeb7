using System.Buffers;
using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>
/// Memory for bytes that are needed for a moment. The system has it back as soon as the buffer is disposed, while a large array
/// takes memory until the runtime next looks through all objects.
/// </summary>
sealed unsafe class NativeBuffer(int length) : MemoryManager<byte>
{
    byte* bytes = (byte*)NativeMemory.Alloc((nuint)length);

    /// <summary>The bytes, whose content is undefined at first.</summary>
    public override Span<byte> GetSpan()
    {
        ObjectDisposedException.ThrowIf(bytes is null, this);
        return new(bytes, length);
    }

    /// <summary>Reads that many bytes of a stream.</summary>
    public static NativeBuffer Read(Stream stream, int length)
    {
        var buffer = new NativeBuffer(length);
        try
        {
            stream.ReadExactly(buffer.GetSpan());
            return buffer;
        }
        catch
        {
            buffer.Dispose(true);
            throw;
        }
    }

    public override MemoryHandle Pin(int elementIndex = 0) => new(bytes + elementIndex);

    public override void Unpin() { }

    protected override void Dispose(bool disposing)
    {
        NativeMemory.Free(bytes);
        bytes = null;
    }
}
