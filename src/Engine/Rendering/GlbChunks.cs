using System.Buffers;
using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// The two halves of a .glb file: its description and its numbers. Nine tenths of a figure's description are her clips,
/// which are read from here; as objects of the glTF library they would take most of the time that she needs to load.
/// </summary>
sealed class GlbChunks
{
    const int FileHead = 12, ChunkHead = 8;
    const int SignedByte = 5120, Byte = 5121, Short = 5122, UnsignedShort = 5123, Float = 5126;

    readonly byte[] file;
    readonly int jsonEnd;
    readonly JsonElement[] accessors, views;

    public GlbChunks(byte[] file)
    {
        this.file = file;
        if (!file.AsSpan().StartsWith("glTF"u8))
            throw new InvalidDataException("It does not begin like a .glb file.");
        jsonEnd = FileHead + ChunkHead + BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(FileHead));
        Json = JsonDocument.Parse(file.AsMemory((FileHead + ChunkHead)..jsonEnd)).RootElement;
        accessors = ListOf(Json, "accessors");
        views = ListOf(Json, "bufferViews");
    }

    public JsonElement Json { get; }

    public static JsonElement[] ListOf(JsonElement owner, string name) =>
        owner.TryGetProperty(name, out var list) ? [.. list.EnumerateArray()] : [];

    /// <summary>The same file without its clips, and without the accessors at the end of the list that only they use.</summary>
    public byte[] WithoutClips()
    {
        var keys = ListOf(Json, "animations").SelectMany(static clip => ListOf(clip, "samplers"))
            .SelectMany(static sampler => (int[])[sampler.GetProperty("input").GetInt32(),
                sampler.GetProperty("output").GetInt32()])
            .ToHashSet();
        if (keys.Count == 0)
            return file;
        var kept = accessors.Length;
        while (keys.Contains(kept - 1))
            kept--;
        var json = Description(kept);
        byte[] slim = [.. file.AsSpan(0, FileHead + ChunkHead), .. json, .. "   "u8[..(-json.Length & 3)],
            .. file.AsSpan(jsonEnd)];
        BinaryPrimitives.WriteInt32LittleEndian(slim.AsSpan(FileHead - sizeof(int)), slim.Length);
        BinaryPrimitives.WriteInt32LittleEndian(slim.AsSpan(FileHead),
            slim.Length - (file.Length - jsonEnd) - FileHead - ChunkHead);
        return slim;
    }

    /// <summary>All numbers of a clip's accessor, one element after the other. Whole ones stand for shares of 1.</summary>
    public float[] Numbers(int index)
    {
        var accessor = accessors[index];
        if (accessor.TryGetProperty("sparse", out _))
            throw new InvalidDataException("The keys of its clips are sparse; export them in full.");
        var width = accessor.GetProperty("type").GetString() switch { "VEC4" => 4, "VEC3" => 3, _ => 1 };
        var numbers = new float[accessor.GetProperty("count").GetInt32() * width];
        var view = views[accessor.GetProperty("bufferView").GetInt32()];
        var bytes = file.AsSpan(jsonEnd + ChunkHead + OffsetOf(view) + OffsetOf(accessor));
        var kind = accessor.GetProperty("componentType").GetInt32();
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = kind switch
            {
                Float => MemoryMarshal.Read<float>(bytes[(i * 4)..]),
                Short => MathF.Max(MemoryMarshal.Read<short>(bytes[(i * 2)..]) / (float)short.MaxValue, -1),
                UnsignedShort => MemoryMarshal.Read<ushort>(bytes[(i * 2)..]) / (float)ushort.MaxValue,
                SignedByte => MathF.Max((sbyte)bytes[i] / (float)sbyte.MaxValue, -1),
                Byte => bytes[i] / (float)byte.MaxValue,
                _ => throw new InvalidDataException($"The keys of its clips are numbers of the unknown kind {kind}.")
            };
        return numbers;
    }

    static int OffsetOf(JsonElement owner) => owner.TryGetProperty("byteOffset", out var offset) ? offset.GetInt32() : 0;

    ReadOnlySpan<byte> Description(int accessorCount)
    {
        var text = new ArrayBufferWriter<byte>();
        using var writer = new Utf8JsonWriter(text);
        writer.WriteStartObject();
        foreach (var entry in Json.EnumerateObject().Where(static entry => entry.Name is not ("animations" or "accessors")))
            entry.WriteTo(writer);
        writer.WriteStartArray("accessors");
        foreach (var accessor in accessors.Take(accessorCount))
            accessor.WriteTo(writer);
        writer.WriteEndArray();
        writer.WriteEndObject();
        writer.Flush();
        return text.WrittenSpan;
    }
}
