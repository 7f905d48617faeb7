using Gltf = SharpGLTF.Schema2;

namespace Nerith.Engine;

/// <summary>
/// A figure, a thing or a stage from a glTF file: a sleeping tree of nodes to make copies of. What the copies show
/// (meshes, textures) belongs to the model and ends with it.
/// </summary>
public sealed class Model : IDisposable
{
    readonly List<Mesh> meshes = [];
    readonly Texture[] pictures;
    readonly Dictionary<Gltf.Image, Texture> textures = [];
    readonly Dictionary<Gltf.Material, Material> materials = [];
    readonly Dictionary<Gltf.Node, Scenode> nodes = [];

    public Model(GltfFile file)
    {
        Template = new Scenode(file.Name, new Transform());
        var scene = file.Root.DefaultScene ?? file.Root.LogicalScenes[0];
        foreach (var node in scene.VisualChildren)
            Build(node, Template);
        foreach (var (node, made) in nodes)
            if (node.Mesh is { } mesh)
                Dress(made, node, mesh);
        if (scene.Extras?["moods"] is { } moods)
            Surround(moods.ToJsonString());
        Clips = GltfClips.Read(file);
        if (Clips.Count > 0)
            Template.Attach(new Animator
            {
                Controller = AnimatorController.Playing(Clips),
                OwnClips = Clips.DistinctBy(clip => clip.Name).ToDictionary(clip => clip.Name)
            });
        if (Template.AllBelow<MeshRenderer>().Any(FaceShapes.Suits))
            Template.Attach(new FigureFace());
        if (SpringBones.Suits(Template))
            Template.Attach(new SpringBones { Colliders = [.. nodes.Select(pair => ColliderOf(pair.Key, pair.Value)).OfType<SpringCollider>()] });
        // Their keys would keep the whole file in memory.
        pictures = [.. textures.Values];
        textures.Clear();
        materials.Clear();
        nodes.Clear();
    }

    /// <summary>The original; <see cref="Scenode.Instantiate"/> it. If the file has clips, an animator plays them by name.</summary>
    public Scenode Template { get; }

    /// <summary>The movements that the file holds, for copies of the template and for all that have the same bones.</summary>
    public IReadOnlyList<AnimationClip> Clips { get; }

    public static Model Load(byte[] bytes, string name) => new(new GltfFile(bytes, name));

    public static Model Load(string path) => new(GltfFile.Read(path));

    public void Dispose()
    {
        foreach (var mesh in meshes)
            mesh.Dispose();
        foreach (var texture in pictures)
            texture.Dispose();
    }

    /// <summary>A stage brings its own light and air.</summary>
    void Surround(string moods)
    {
        CloudBank.Prepare();
        var sun = new Scenode("Sun", new Transform());
        sun.Attach(Template);
        var light = new Light();
        sun.Attach(light);
        Template.Attach(new Atmosphere { Moods = Mood.Read(moods), Sun = light });
    }

    void Build(Gltf.Node node, Scenode parent)
    {
        var made = new Scenode(GltfFile.NameOf(node), new Transform());
        made.Attach(parent);
        var place = node.LocalTransform.GetDecomposed();
        made.Transform.LocalPose = new(GltfFile.Mirror(place.Translation), GltfFile.Mirror(place.Rotation), place.Scale);
        nodes[node] = made;
        foreach (var child in node.VisualChildren)
            Build(child, made);
    }

    /// <summary>The extras of a bone may say how thick the body is around it, up to the next bone.</summary>
    static SpringCollider? ColliderOf(Gltf.Node node, Scenode made) => node.Extras?["collider"]?.GetValue<float>() is { } radius
        ? new SpringCollider { From = made.Transform, To = made.Children.FirstOrDefault()?.Transform, Radius = radius }
        : null;

    void Dress(Scenode made, Gltf.Node node, Gltf.Mesh source)
    {
        var mesh = GltfMesh.Read(source, node.Skin);
        meshes.Add(mesh);
        var renderer = new MeshRenderer
        {
            Mesh = mesh,
            Materials = [.. source.Primitives.Select(part => MaterialOf(part.Material))],
            Bones = [.. node.Skin?.Joints.Select(joint => nodes[joint]) ?? []],
            Shadows = node.Extras?["shadow"]?.GetValue<bool>() == false ? ShadowCasting.Off : ShadowCasting.On
        };
        if (node.MorphWeights is { Count: > 0 } weights)
            renderer.Morphs = [.. weights];
        made.Attach(renderer);
    }

    Material MaterialOf(Gltf.Material? source)
    {
        if (source is null)
            return new Material("Toon");
        if (materials.TryGetValue(source, out var known))
            return known;
        return materials[source] = Looks.Read(source, image =>
        {
            if (!textures.TryGetValue(image, out var texture))
                textures[image] = texture = Texture.DecodeForSurfaces(image.Content.Content.Span, image.Name ?? "",
                    image.Extras?["halvings"]?.GetValue<int>() ?? Texture.AllHalvings);
            return texture;
        });
    }
}
