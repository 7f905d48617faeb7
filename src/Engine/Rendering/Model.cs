using System.Runtime.InteropServices;
using System.Text.Json;

namespace Nerith.Engine;

/// <summary>
/// A figure, an object or a stage from a glTF file: a sleeping tree of nodes to copy. The meshes and textures of the
/// copies belong to the model and end with it.
/// </summary>
public sealed class Model : IDisposable
{
    readonly List<Mesh> meshes = [];
    readonly List<Texture> pictures = [];
    readonly bool isRounded;

    /// <param name="isRounded">Whether forms become rounder than in the file, for which a graphics card should draw them.</param>
    public Model(GltfFile file, bool isRounded = false)
    {
        this.isRounded = isRounded;
        Template = new Scenode(file.Name, new Transform());
        var scene = file.Scene;
        var nodes = new Scenode?[file.Nodes.Length];
        foreach (var node in GltfFile.Children(scene, "nodes"))
            Build(file, node, Template, nodes);
        Dress(file, nodes);
        if (scene.Extra("moods") is { } moods)
            Surround(moods.GetRawText());
        Clips = GltfClips.Read(file);
        if (Clips.Count > 0)
            Template.Attach(new Animator
            {
                Controller = AnimatorController.Playing(Clips),
                OwnClips = Clips.DistinctBy(clip => clip.Name).ToDictionary(clip => clip.Name)
            });
        if (Template.AllBelow<MeshRenderer>().FirstOrDefault(FaceShapes.IsFace) is { Mesh: { } face })
        {
            FaceShapes.Prepare(face);
            Template.Attach(new FigureFace());
        }
        if (SpringBones.HasSprings(Template))
            Template.Attach(new SpringBones
            {
                Colliders = [.. nodes.Zip(file.Nodes, ColliderOf).OfType<SpringCollider>()]
            });
        if (BentJoints.HasAny(Template))
            Template.Attach(new BentJoints());
        if (CapeBones.HasAny(Template))
            Template.Attach(new CapeBones());
    }

    /// <summary>
    /// The nodes to copy with <see cref="Scenode.Instantiate"/>. If the file has clips, an animator plays them by name.
    /// </summary>
    public Scenode Template { get; }

    /// <summary>
    /// The animations of the file, for copies of the template and for everything else that has the same bones.
    /// </summary>
    public IReadOnlyList<AnimationClip> Clips { get; }

    public static Model Load(ReadOnlyMemory<byte> bytes, string name) => new(new GltfFile(bytes, name));

    public static Model Load(string path) => new(GltfFile.Read(path));

    internal static Model Load(AssetFile file)
    {
        using var content = file.ReadBriefly();
        return new(new GltfFile(content.Memory, file.Name), isRounded: RenderQuality.IsHigh);
    }

    public void Dispose()
    {
        foreach (var mesh in meshes)
            mesh.Dispose();
        foreach (var texture in pictures)
            texture.Dispose();
    }

    /// <summary>Adds the sun and the atmosphere that belong to the model of a stage.</summary>
    void Surround(string moods)
    {
        CloudBank.Prepare();
        var sun = new Scenode("Sun", new Transform());
        sun.Attach(Template);
        var light = new Light();
        sun.Attach(light);
        Template.Attach(new Atmosphere { Moods = Mood.Read(moods), Sun = light });
    }

    static void Build(GltfFile file, int node, Scenode parent, Scenode?[] nodes)
    {
        var source = file.Nodes[node];
        var made = new Scenode(file.NameOf(node), new Transform());
        made.Attach(parent);
        made.Transform.LocalPose = PoseOf(source);
        nodes[node] = made;
        foreach (var child in GltfFile.Children(source))
            Build(file, child, made, nodes);
    }

    static Pose PoseOf(JsonElement node)
    {
        var position = Vector3.Zero;
        var turn = Quaternion.Identity;
        var scale = Vector3.One;
        if (node.NumbersAt("matrix") is { Length: 16 } matrix)
            Matrix4x4.Decompose(MemoryMarshal.Read<Matrix4x4>(MemoryMarshal.AsBytes<float>(matrix)), out scale,
                out turn, out position);
        if (node.NumbersAt("translation") is [var x, var y, var z])
            position = new(x, y, z);
        if (node.NumbersAt("rotation") is [var i, var j, var k, var w])
            turn = new(i, j, k, w);
        if (node.NumbersAt("scale") is [var wide, var high, var deep])
            scale = new(wide, high, deep);
        return new(GltfFile.Mirror(position), GltfFile.Mirror(turn), scale);
    }

    /// <summary>Makes a collider if a bone's extras say how thick the body is around it, up to the next bone.</summary>
    static SpringCollider? ColliderOf(Scenode? made, JsonElement node)
    {
        if (made is null || node.Extra("collider") is not { } radius)
            return null;
        return new SpringCollider
        {
            From = made.Transform, To = made.Children.FirstOrDefault()?.Transform, Radius = radius.GetSingle()
        };
    }

    void Dress(GltfFile file, Scenode?[] nodes)
    {
        var textures = new Dictionary<int, Texture>();
        var materials = new Dictionary<int, Material>();
        foreach (var (node, source) in nodes.Zip(file.Nodes))
            if (node is not null && source.At("mesh")?.GetInt32() is { } mesh)
                DressNode(node, source, file.Meshes[mesh]);
        pictures.AddRange(textures.Values);

        void DressNode(Scenode node, JsonElement source, JsonElement shape)
        {
            JsonElement? skin = source.At("skin") is { } number ? file.Skins[number.GetInt32()] : null;
            var hasShadow = source.Extra("shadow") is not { ValueKind: JsonValueKind.False };
            var mesh = GltfMesh.Read(file, shape, skin);
            // The ground stays where feet and houses stand on it.
            if (isRounded && node.Name != "ground")
                mesh = Subdivision.Of(mesh, [.. shape.ListAt("primitives").Select(CanBeRounded)]);
            meshes.Add(mesh);
            var renderer = new MeshRenderer
            {
                Mesh = mesh,
                Materials = [.. shape.ListAt("primitives").Select(MaterialOf)],
                Bones = skin is { } bones ? [.. GltfFile.Children(bones, "joints").Select(joint => nodes[joint]!)] : [],
                Shadows = hasShadow ? ShadowCasting.On : ShadowCasting.Off
            };
            if ((source.NumbersAt("weights") ?? shape.NumbersAt("weights")) is { Length: > 0 } weights)
                renderer.Morphs = weights;
            node.Attach(renderer);
        }

        bool CanBeRounded(JsonElement surface) =>
            surface.At("material")?.GetInt32() is { } index && Looks.CanBeRounded(file.Materials[index]);

        Material MaterialOf(JsonElement surface)
        {
            if (surface.At("material")?.GetInt32() is not { } index)
                return new Material("Toon");
            if (!materials.TryGetValue(index, out var material))
            {
                material = Looks.Read(file.Materials[index],
                    texture => file.ImageOf(texture) is { } image ? TextureOf(image) : null);
                materials[index] = material;
            }
            return material;
        }

        Texture TextureOf(int index)
        {
            if (textures.TryGetValue(index, out var known))
                return known;
            var (image, content) = file.Image(index);
            return textures[index] = Texture.DecodeForSurfaces(content.Span, image.At("name")?.GetString() ?? "",
                image.Extra("halvings")?.GetInt32() ?? Texture.AllHalvings);
        }
    }
}
