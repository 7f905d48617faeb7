using System.Buffers.Binary;
using System.Text;

namespace Nerith.Studio.Icons;

/// <summary>Puts pictures of one icon in several sizes, each a PNG, into the files that systems read.</summary>
static class IconFile
{
    public static byte[] ForWindows(IReadOnlyDictionary<int, byte[]> pictures)
    {
        const int headerSize = 6, entrySize = 16;
        const short icon = 1, planes = 1, bitsPerPixel = 32;
        const int largest = 256;
        var fitting = pictures.Where(static picture => picture.Key <= largest).ToList();
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write((short)0);
        writer.Write(icon);
        writer.Write((short)fitting.Count);
        var offset = headerSize + entrySize * fitting.Count;
        foreach (var (size, picture) in fitting)
        {
            // 256 does not fit into a byte and is written as 0.
            writer.Write((byte)size);
            writer.Write((byte)size);
            writer.Write((short)0);
            writer.Write(planes);
            writer.Write(bitsPerPixel);
            writer.Write(picture.Length);
            writer.Write(offset);
            offset += picture.Length;
        }
        foreach (var (_, picture) in fitting)
            writer.Write(picture);
        return file.ToArray();
    }

    public static byte[] ForMac(IReadOnlyDictionary<int, byte[]> pictures)
    {
        (string Type, int Size)[] types = [("icp4", 16), ("icp5", 32), ("icp6", 64), ("ic07", 128), ("ic08", 256),
            ("ic09", 512)];
        byte[] entries = [.. types.SelectMany(type => Entry(type.Type, pictures[type.Size]))];
        return Entry("icns", entries);

        static byte[] Entry(string type, byte[] body)
        {
            const int headerSize = 8;
            var length = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(length, headerSize + body.Length);
            return [.. Encoding.ASCII.GetBytes(type), .. length, .. body];
        }
    }
}
