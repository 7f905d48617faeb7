using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Nerith.Engine;

/// <summary>
/// A glTF 2 file, read once for all who take something from it: the model, its clips. There x points to the left of
/// what looks forwards, here to the right, so everything is mirrored on the way.
/// </summary>
public sealed class GltfFile
{
    public GltfFile(byte[] bytes, string name)
    {
        Name = name;
        try
        {
            Chunks = new GlbChunks(bytes);
            Root = ModelRoot.ParseGLB(Chunks.WithoutClips(), new ReadSettings { Validation = ValidationMode.Skip });
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            throw new InvalidDataException($"\"{name}\" is not a model that can be read: {error.Message}", error);
        }
    }

    public string Name { get; }

    /// <summary>All but the clips.</summary>
    public ModelRoot Root { get; }

    internal GlbChunks Chunks { get; }

    public static GltfFile Read(string path) => new(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path));

    /// <summary>The names that lead from the model's root to a node, as <see cref="Scenode.Find"/> takes them.</summary>
    public static string PathTo(Node node) => node.VisualParent is { } parent ? $"{PathTo(parent)}/{NameOf(node)}" : NameOf(node);

    public static string NameOf(Node node) => string.IsNullOrEmpty(node.Name) ? $"node{node.LogicalIndex}" : node.Name;

    public static Vector3 Mirror(Vector3 v) => v with { X = -v.X };

    public static Quaternion Mirror(Quaternion q) => q with { Y = -q.Y, Z = -q.Z };

    public static Matrix4x4 Mirror(Matrix4x4 m) => m with
    {
        M12 = -m.M12, M13 = -m.M13, M14 = -m.M14,
        M21 = -m.M21, M31 = -m.M31, M41 = -m.M41
    };
}
