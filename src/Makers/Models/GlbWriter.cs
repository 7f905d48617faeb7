/*
 * Builds a glTF scene in memory from a model: first the bones and their skin, then a node with a
 * mesh for each shape, each surface becoming a primitive with its own accessors and material.
 * GlbClips then serialises the finished scene and adds the animations, so nodes, skin and meshes
 * must all be in the root before it runs. What glTF has no field for, such as colliders, looks and
 * lighter triangle lists, travels in extras.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Transforms;
using SkiaSharp;

namespace Nerith.Makers.Models;

/// <summary>Writes a model as .glb. Baked shade goes to COLOR_0.rgb, the outline's width to COLOR_0.a.</summary>
static class GlbWriter
{
    /// <summary>
    /// Metres to which positions are rounded: far less than a pixel of a face that fills the picture and, on a stage, of what
    /// stands right before the camera.
    /// </summary>
    const float ModelGrain = 1f / 65536, StageGrain = 1f / 8192;

    /// <summary>Metres from its origin beyond which a model is a stage.</summary>
    const float StageSize = 16;

    /// <summary>The parts of a normal, of a texture's width and of the light from lamps that nobody sees.</summary>
    const float NormalGrain = 1f / 512, UvGrain = 1f / 16384, LampGrain = 1f / 1024;

    public static void Write(Model model, string path)
    {
        var root = ModelRoot.CreateModel();
        var scene = root.UseScene(model.Name);
        // One vertex beyond the limit puts the whole model on the coarser grain, morph offsets
        // included, so all its shapes share one grid.
        var grain = model.Meshes.Any(static mesh => mesh.Vertices.Exists(static vertex => vertex.Position.Length() > StageSize))
            ? StageGrain : ModelGrain;
        // The rig comes first because the shapes need its skin. A model with clips must have a
        // rig, as GlbClips reads the joints of the first skin; without a rig the locators are not
        // written either.
        var skin = model.Rig is { } rig ? AddRig(root, scene, rig, model.Locators) : null;
        scene.Extras = model.Extras;
        var image = model.Texture is null ? null : root.UseImage(new MemoryImage(PngOf(model.Texture)));
        image?.Name = model.Name;
        image?.Extras = new JsonObject { ["halvings"] = Atlas.Halvings };
        foreach (var shape in model.Shapes)
        {
            // GlbClips looks up a morphing shape's node by this name and takes the first match.
            // Roots, locators and bones are created earlier, so a shape that shares a name with
            // one of them would have its weights animated on the wrong node.
            var node = scene.CreateNode(shape.Name);
            node.Mesh = AddShape(root, shape, image, skin is not null, grain);
            node.Skin = skin;
            if (!shape.HasShadow)
                node.Extras = new JsonObject { ["shadow"] = false };
        }
        // Written beside its place first: a reader never meets half a file.
        var draft = path + ".part";
        File.WriteAllBytes(draft, GlbClips.Write(root, model));
        File.Move(draft, path, overwrite: true);
    }

    /// <summary>A texture is a third of a figure's bundle. Packed like this it takes a thirteenth less, and is read as fast.</summary>
    static byte[] PngOf(SKImage texture)
    {
        using var pixels = texture.PeekPixels();
        using var file = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, zLibLevel: 9));
        return file!.ToArray();
    }

    /// <summary>
    /// Roots form a chain, each inside the one before, and bones without a parent hang from the
    /// last. Locators hang from the first root, so a rig with locators needs at least one root.
    /// </summary>
    static Skin AddRig(ModelRoot root, Scene scene, Rig rig, List<(string Name, Vector3 Place)> locators)
    {
        IVisualNodeContainer above = scene;
        foreach (var name in rig.Roots)
            above = above.CreateNode(name);
        foreach (var (name, position) in locators)
            scene.VisualChildren.First().CreateNode(name).LocalTransform = At(position);
        var nodes = new List<Node>();
        foreach (var bone in rig.Bones)
        {
            // A parent is looked up among the nodes made so far, so it must precede its children
            // in rig.Bones.
            var node = (bone.Parent < 0 ? above : nodes[bone.Parent]).CreateNode(bone.Name);
            // Bone positions are measured from the model's origin, node transforms from the
            // parent: a bone at height 1.5 under a parent at height 1 is moved by 0.5.
            node.LocalTransform = At(bone.Parent < 0 ? bone.Position : bone.Position - rig.Bones[bone.Parent].Position);
            if (bone.Thickness > 0)
                node.Extras = new JsonObject { ["collider"] = bone.Thickness };
            nodes.Add(node);
        }
        var skin = root.CreateSkin();
        // Joints keep the order of rig.Bones, so the bone numbers in a vertex's influences can be
        // written unchanged. No node is turned or scaled at rest, hence the inverse bind matrix is
        // just the bone's position negated.
        skin.BindJoints([.. nodes.Select((node, index) => (node, Matrix4x4.CreateTranslation(-rig.Bones[index].Position)))]);
        return skin;
    }

    /// <summary>The format forbids a matrix on a node that clips move.</summary>
    static AffineTransform At(Vector3 position) => new(Vector3.One, Quaternion.Identity, position);

    static SharpGLTF.Schema2.Mesh AddShape(ModelRoot root, Shape shape, Image? image, bool isSkinned, float grain)
    {
        var mesh = root.CreateMesh(shape.Name);
        foreach (var surface in shape.Surfaces)
        {
            var vertices = surface.Mesh.Vertices;
            var part = mesh.CreatePrimitive();
            var uvGrain = image is null ? LampGrain : UvGrain;
            part.Material = AddMaterial(root, shape, surface, image);
            // Writes one value per vertex in the order of the list, which keeps the attributes
            // aligned with each other and with the indices.
            void Set<T>(string name, AttributeFormat format, Func<Vertex, T> value) where T : unmanaged =>
                part.SetVertexAccessor(name, Accessor(root, format, [.. vertices.Select(value)]));
            Set("POSITION", new(DimensionType.VEC3), vertex => vertex.Position.RoundTo(grain));
            Set("NORMAL", new(DimensionType.VEC3), vertex => vertex.Normal.RoundTo(NormalGrain));
            Set("TEXCOORD_0", new(DimensionType.VEC2), vertex => new Vector2(vertex.Uv.X.RoundTo(uvGrain), vertex.Uv.Y.RoundTo(uvGrain)));
            Set("COLOR_0", new(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE, true), ColourOf);
            if (isSkinned)
            {
                Set("JOINTS_0", new(DimensionType.VEC4, EncodingType.UNSIGNED_SHORT), vertex => vertex.Influences.Bones);
                Set("WEIGHTS_0", new(DimensionType.VEC4), vertex => vertex.Influences.Weights);
            }
            part.SetIndexAccessor(Triangles(root, surface.Mesh.Indices));
            // A ready-made lighter list wins; otherwise one is computed if the surface has a
            // tolerance, and with neither the extras stay unset. It is stored as an accessor of
            // its own, and the extras hold that accessor's index.
            if ((surface.Lighter ?? (surface.Tolerance > 0 ? Thinning.Of(surface.Mesh, surface.Tolerance) : null)) is { } lighter)
                part.Extras = new JsonObject { ["lighter"] = Triangles(root, lighter).LogicalIndex };
            // Each surface gets the shape's full list of offsets, so its vertices must match that
            // list in number and order.
            for (var morph = 0; morph < shape.Morphs.Count; morph++)
                part.SetMorphTargetAccessors(morph, new Dictionary<string, Accessor>
                {
                    ["POSITION"] = Accessor(root, new(DimensionType.VEC3),
                        Array.ConvertAll(shape.Morphs[morph].Offsets, offset => offset.RoundTo(grain)))
                });
        }
        if (shape.Morphs.Count > 0)
        {
            // All morphs rest at zero. Names follow the order of shape.Morphs, as do the weights
            // in GlbClips, so a place in one list means the same morph in the other.
            mesh.SetMorphWeights(new float[shape.Morphs.Count]);
            mesh.Extras = new JsonObject { ["targetNames"] = new JsonArray([.. shape.Morphs.Select(morph => (JsonNode)morph.Name)]) };
        }
        return mesh;
    }

    static Accessor Triangles(ModelRoot root, IReadOnlyList<int> indices)
    {
        // 65535 is left out because glTF reserves the highest value of an index type. A largest
        // index of 65534 still fits in 16 bits; 65535 switches the whole list to 32.
        var isShort = indices.All(index => index < ushort.MaxValue);
        var bytes = isShort
            ? MemoryMarshal.AsBytes<ushort>([.. indices.Select(index => (ushort)index)]).ToArray()
            : MemoryMarshal.AsBytes<int>([.. indices]).ToArray();
        var accessor = root.CreateAccessor();
        accessor.SetIndexData(root.UseBufferView(bytes, 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER), 0, indices.Count,
            isShort ? IndexEncodingType.UNSIGNED_SHORT : IndexEncodingType.UNSIGNED_INT);
        return accessor;
    }

    static Material AddMaterial(ModelRoot root, Shape shape, Surface surface, Image? image)
    {
        var material = root.CreateMaterial(surface.Name ?? $"{shape.Name} {surface.Look}");
        material.InitializePBRMetallicRoughness();
        material.DoubleSided = surface.IsTwoSided;
        if (image is not null)
            material.FindChannel("BaseColor")!.Value.SetTexture(0, image);
        if (surface.IsMixed)
            material.Alpha = AlphaMode.BLEND;
        var extras = new JsonObject { ["look"] = surface.Look };
        // Values are written after the look, so one named "look" would replace it.
        foreach (var (name, value) in surface.Values)
            extras[name] = value;
        material.Extras = extras;
        return material;
    }

    /// <summary>
    /// The values' bytes are copied as they lie in memory, tightly packed, so T must have exactly
    /// the layout that the format declares: four bytes for a VEC4 of UNSIGNED_BYTE, for instance.
    /// </summary>
    static Accessor Accessor<T>(ModelRoot root, AttributeFormat format, T[] values) where T : unmanaged
    {
        var accessor = root.CreateAccessor();
        accessor.SetVertexData(root.UseBufferView(MemoryMarshal.AsBytes<T>(values).ToArray(), 0, null, 0,
            BufferMode.ARRAY_BUFFER), 0,
            values.Length, format);
        return accessor;
    }

    /// <summary>
    /// A vertex without a tint counts as white, so its colour is the shade alone: 0.72 becomes 184
    /// in all three channels. The outline is not darkened by the shade.
    /// </summary>
    static (byte, byte, byte, byte) ColourOf(Vertex vertex)
    {
        var colour = (vertex.Tint ?? Vector3.One) * vertex.Shade;
        return (Byte(colour.X), Byte(colour.Y), Byte(colour.Z), Byte(vertex.Outline));
    }

    /// <summary>
    /// The added half makes the cast round to the nearest: 0.5 gives 128. Shares outside 0 to 1 end
    /// at 0 or 255 instead of wrapping round.
    /// </summary>
    static byte Byte(float share) => (byte)Math.Clamp(share * 255 + 0.5f, 0, 255);
}
