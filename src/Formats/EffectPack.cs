namespace Nerith.Formats;

/// <summary>
/// The pictures of one particle effect, side by side in a PNG. Its red says how much a pixel covers, its green how far
/// the colour gives way to the core's, its blue how long the pixel lasts while the particle burns away.
/// </summary>
/// <param name="Cells">Cells of the same name are the frames of a flipbook, in their order.</param>
public sealed record EffectPack(IReadOnlyList<EffectPack.Cell> Cells, byte[] Png)
{
    /// <summary>Where a picture lies, in pixels from the upper left corner.</summary>
    public readonly record struct Cell(string Name, int X, int Y, int Width, int Height);

    public static EffectPack Read(Stream stream)
    {
        using var reader = new BinaryReader(stream);
        var cells = new Cell[reader.ReadUInt16()];
        for (var i = 0; i < cells.Length; i++)
            cells[i] = new Cell(reader.ReadString(), reader.ReadUInt16(), reader.ReadUInt16(), reader.ReadUInt16(),
                reader.ReadUInt16());
        return new EffectPack(cells, reader.ReadBytes(reader.ReadInt32()));
    }

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream);
        writer.Write((ushort)Cells.Count);
        foreach (var cell in Cells)
        {
            writer.Write(cell.Name);
            foreach (var number in new[] { cell.X, cell.Y, cell.Width, cell.Height })
                writer.Write((ushort)number);
        }
        writer.Write(Png.Length);
        writer.Write(Png);
    }
}
