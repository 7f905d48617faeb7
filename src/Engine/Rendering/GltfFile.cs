using System.Buffers.Binary;
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// A glTF 2 file with everything in one (.glb). It is read once for both the model and its clips. In glTF x points to
/// the left of an object that looks forwards, here to the right, so everything is mirrored.
/// </summary>
public sealed class GltfFile
{
    const int FileHead = 12, ChunkHead = 8, DeepestNode = 1000;

    readonly ReadOnlyMemory<byte> bytes;
    readonly int binary;
    readonly Dictionary<string, JsonElement> sections = [];
    readonly JsonElement[] images, textures, views;

    /// <param name="bytes">The file's content, which must not change while models are made from it.</param>
    public GltfFile(ReadOnlyMemory<byte> bytes, string name)
    {
        (Name, this.bytes) = (name, bytes);
        try
        {
            if (!bytes.Span.StartsWith("glTF"u8))
                throw new InvalidDataException("It does not begin like a .glb file.");
            var length = BinaryPrimitives.ReadInt32LittleEndian(bytes.Span[FileHead..]);
            binary = FileHead + ChunkHead + length + ChunkHead;
            var accessors = Describe(bytes.Span.Slice(FileHead + ChunkHead, length));
            views = Section("bufferViews");
            images = Section("images");
            textures = Section("textures");
            Nodes = Section("nodes");
            Meshes = Section("meshes");
            Skins = Section("skins");
            Materials = Section("materials");
            Numbers = new GltfNumbers(bytes, binary, accessors, views);
            Paths = FindPaths();
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            throw new InvalidDataException($"\"{name}\" is not a model that can be read: {error.Message}", error);
        }
    }

    public string Name { get; }

    internal JsonElement[] Nodes { get; }

    internal JsonElement[] Meshes { get; }

    internal JsonElement[] Skins { get; }

    internal JsonElement[] Materials { get; }

    internal GltfNumbers Numbers { get; }

    internal IReadOnlyList<GltfClips.Recording> Recordings { get; private set; } = [];

    /// <summary>For each node the path of names from the model's root, as <see cref="Scenode.Find"/> takes it.</summary>
    internal string[] Paths { get; }

    /// <summary>The main scene of the file.</summary>
    internal JsonElement Scene => Section("scenes")[sections.TryGetValue("scene", out var first) ? first.GetInt32() : 0];

    public static GltfFile Read(string path) => new(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path));

    internal string NameOf(int node) => Nodes[node].At("name")?.GetString() is { Length: > 0 } name ? name : $"node{node}";

    /// <summary>The index of a texture's picture; null if it has none.</summary>
    internal int? ImageOf(int texture) => textures[texture].At("source")?.GetInt32();

    /// <summary>The description of a picture, and the bytes of its own file.</summary>
    internal (JsonElement Description, ReadOnlyMemory<byte> Content) Image(int index)
    {
        var view = images[index].At("bufferView") is { } place ? views[place.GetInt32()]
            : throw new InvalidDataException($"The pictures of \"{Name}\" lie outside of it; export them into the file.");
        return (images[index],
            bytes.Slice(binary + (view.At("byteOffset")?.GetInt32() ?? 0), view.At("byteLength")!.Value.GetInt32()));
    }

    internal static IEnumerable<int> Children(JsonElement node, string name = "children") =>
        node.ListAt(name).Select(static child => child.GetInt32());

    internal static Vector3 Mirror(Vector3 v) => v with { X = -v.X };

    internal static Quaternion Mirror(Quaternion q) => q with { Y = -q.Y, Z = -q.Z };

    internal static Matrix4x4 Mirror(Matrix4x4 m) => m with
    {
        M12 = -m.M12, M13 = -m.M13, M14 = -m.M14,
        M21 = -m.M21, M31 = -m.M31, M41 = -m.M41
    };

    GltfNumbers.Accessor[] Describe(ReadOnlySpan<byte> description)
    {
        var accessors = Array.Empty<GltfNumbers.Accessor>();
        var json = new Utf8JsonReader(description);
        json.Read();
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            var section = json.GetString()!;
            json.Read();
            if (section == "accessors")
                accessors = GltfNumbers.Describe(ref json);
            else if (section == "animations")
                Recordings = GltfClips.Describe(ref json);
            else
                sections[section] = JsonElement.ParseValue(ref json);
        }
        return accessors;
    }

    JsonElement[] Section(string name) => sections.TryGetValue(name, out var list) ? [.. list.EnumerateArray()] : [];

    string[] FindPaths()
    {
        var above = new int?[Nodes.Length];
        for (var node = 0; node < Nodes.Length; node++)
            foreach (var child in Children(Nodes[node]))
            {
                if (above[child] is not null)
                    throw new InvalidDataException($"Its node {child} stands below two others.");
                above[child] = node;
            }
        var paths = new string?[Nodes.Length];
        return [.. Enumerable.Range(0, Nodes.Length).Select(node => PathTo(node, DeepestNode))];

        string PathTo(int node, int depthLeft)
        {
            if (depthLeft == 0)
                throw new InvalidDataException($"Its node {node} lies below itself, or too deep.");
            return paths[node] ??= above[node] is { } parent
                ? $"{PathTo(parent, depthLeft - 1)}/{NameOf(node)}"
                : NameOf(node);
        }
    }
}
