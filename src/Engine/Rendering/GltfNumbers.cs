using System.Runtime.InteropServices;
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// The lists of numbers in a glTF file, which its description calls accessors and counts from 0. They stay in the
/// file's bytes until they are needed.
/// </summary>
sealed class GltfNumbers
{
    const int SignedByte = 5120, Byte = 5121, Short = 5122, UnsignedShort = 5123, UnsignedInt = 5125, Float = 5126;

    readonly ReadOnlyMemory<byte> bytes;
    readonly int start;
    readonly Accessor[] accessors;

    GltfNumbers(ReadOnlyMemory<byte> bytes, int start, Accessor[] accessors) =>
        (this.bytes, this.start, this.accessors) = (bytes, start, accessors);

    /// <param name="binary">The offset of the file's binary half.</param>
    public GltfNumbers(ReadOnlyMemory<byte> file, int binary, Accessor[] described, JsonElement[] views) : this(file, 0, described)
    {
        for (var i = 0; i < accessors.Length; i++)
            if (accessors[i].View >= 0)
            {
                var view = views[accessors[i].View];
                accessors[i].Start += binary + (view.At("byteOffset")?.GetInt32() ?? 0);
                accessors[i].Stride = view.At("byteStride")?.GetInt32() ?? accessors[i].Size;
            }
    }

    /// <summary>
    /// Reads the descriptions of the lists token by token, as for the clips. A figure has five thousand lists and seven
    /// thousand channels; as objects, these would take most of the time and memory that loading it needs.
    /// </summary>
    public static Accessor[] Describe(ref Utf8JsonReader json)
    {
        var accessors = new List<Accessor>();
        while (json.Read() && json.TokenType == JsonTokenType.StartObject)
        {
            var accessor = new Accessor { View = -1 };
            while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
                if (json.ValueTextEquals("bufferView"u8))
                    accessor.View = json.NextInt();
                else if (json.ValueTextEquals("byteOffset"u8))
                    accessor.Start = json.NextInt();
                else if (json.ValueTextEquals("componentType"u8))
                    accessor.Kind = json.NextInt();
                else if (json.ValueTextEquals("count"u8))
                    accessor.Count = json.NextInt();
                else if (json.ValueTextEquals("normalized"u8))
                    accessor.IsShare = json.Read() && json.GetBoolean();
                else if (json.ValueTextEquals("type"u8))
                    accessor.Width = json.Read() ? WidthOf(ref json) : 0;
                else if (json.ValueTextEquals("sparse"u8))
                    throw new InvalidDataException("It holds sparse numbers; export them in full.");
                else
                    json.Skip();
            accessors.Add(accessor);
        }
        return [.. accessors];

        static int WidthOf(ref Utf8JsonReader json)
        {
            if (json.ValueTextEquals("SCALAR"u8))
                return 1;
            if (json.ValueTextEquals("MAT4"u8))
                return 16;
            if (json.ValueSpan is [(byte)'V', (byte)'E', (byte)'C', var digit])
                return digit - '0';
            throw new InvalidDataException($"It holds numbers of the unknown shape {json.GetString()}.");
        }
    }

    /// <summary>The same lists, with a copy of only those bytes of the file that some of them need.</summary>
    public GltfNumbers Only(IReadOnlyCollection<int> indices)
    {
        if (indices.Count == 0)
            return new(default, 0, []);
        var from = indices.Min(index => accessors[index].Start);
        return new(bytes[from..indices.Max(index => accessors[index].End)].ToArray(), from, accessors);
    }

    public int CountOf(int index) => accessors[index].Count;

    /// <summary>The last number of a list.</summary>
    public float Last(int index)
    {
        var list = accessors[index];
        return list.Count > 0 ? At(BytesOf(list), list, list.Count - 1, list.Width - 1) : 0;
    }

    /// <summary>A list of vectors, colours or single numbers, each as wide as the type.</summary>
    public ReadOnlySpan<T> Of<T>(int index) where T : unmanaged
    {
        var list = accessors[index];
        var width = Marshal.SizeOf<T>() / sizeof(float);
        if (list.Width != width)
            throw new InvalidDataException($"It gives {list.Width} numbers where {width} are needed.");
        return MemoryMarshal.Cast<float, T>(Of(index));
    }

    /// <summary>A list of colours. Their opacity may be missing.</summary>
    public ReadOnlySpan<Vector4> Colors(int index)
    {
        if (accessors[index].Width == 4)
            return Of<Vector4>(index);
        var colors = new Vector4[accessors[index].Count];
        foreach (var (i, color) in Of<Vector3>(index).ToArray().Index())
            colors[i] = new(color, 1);
        return colors;
    }

    /// <summary>All numbers of a list, one element after the other.</summary>
    public ReadOnlySpan<float> Of(int index)
    {
        var list = accessors[index];
        var from = BytesOf(list);
        if (list.Kind == Float && list.Stride == list.Size)
            return MemoryMarshal.Cast<byte, float>(from[..(list.Count * list.Size)]);
        var numbers = new float[list.Count * list.Width];
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = At(from, list, i / list.Width, i % list.Width);
        return numbers;
    }

    /// <summary>A list of the indices of vertices.</summary>
    public int[] Indices(int index)
    {
        var list = accessors[index];
        var from = BytesOf(list);
        var indices = new int[list.Count];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = list.Kind switch
            {
                UnsignedInt => MemoryMarshal.Read<int>(from[(i * list.Stride)..]),
                UnsignedShort => MemoryMarshal.Read<ushort>(from[(i * list.Stride)..]),
                _ => from[i * list.Stride]
            };
        return indices;
    }

    /// <summary>The file from the beginning of a list on.</summary>
    ReadOnlySpan<byte> BytesOf(Accessor list) => bytes.Span[(list.Start - start)..];

    static float At(ReadOnlySpan<byte> bytes, in Accessor list, int element, int part)
    {
        var at = bytes[(element * list.Stride + part * (list.Size / list.Width))..];
        var (number, most) = list.Kind switch
        {
            Float => (MemoryMarshal.Read<float>(at), 1),
            Short => (MemoryMarshal.Read<short>(at), short.MaxValue),
            UnsignedShort => (MemoryMarshal.Read<ushort>(at), ushort.MaxValue),
            SignedByte => ((sbyte)at[0], sbyte.MaxValue),
            Byte => (at[0], byte.MaxValue),
            _ => throw new InvalidDataException($"It holds numbers of the unknown kind {list.Kind}.")
        };
        return list.IsShare ? MathF.Max(number / most, -1) : number;
    }

    public struct Accessor
    {
        public int View, Start, Stride, Kind, Width, Count;

        /// <summary>Whether whole numbers stand for shares of 1.</summary>
        public bool IsShare;

        public readonly int Size => Width * Kind switch { Float or UnsignedInt => 4, Short or UnsignedShort => 2, _ => 1 };

        public readonly int End => Start + Math.Max(Count - 1, 0) * Stride + Size;
    }
}
