/*
 * Builds a small skinned model in memory for tests to load. Make sets up two joints, a mesh of two
 * boxes, a skin and one animation, and File keeps the resulting bytes, made once and shared by its
 * readers. Part adds a box as a primitive with its own material, and Accessor packs a list into a
 * buffer the file can refer to. The mesh has to be complete with its morph target before the
 * animation of that target makes sense.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;

namespace Nerith.Engine.Tests;

/// <summary>
/// A glTF file made on the spot: a red pillar two metres high that bends in the middle, with a green arm on its left
/// side.
/// </summary>
static class Doll
{
    public static byte[] File { get; } = Make();

    static byte[] Make()
    {
        var root = ModelRoot.CreateModel();
        var scene = root.UseScene("doll");
        var hips = scene.CreateNode("hips");
        var chest = hips.CreateNode("chest");
        chest.LocalTransform = Matrix4x4.CreateTranslation(0, 1, 0);
        var mesh = root.CreateMesh("body");
        Part("red", new(1, 0.2f, 0.2f, 1), new(-0.25f, 0, -0.25f), new(0.25f, 2, 0.25f));
        Part("green", new(0.2f, 1, 0.2f, 1), new(0.25f, 1.4f, -0.1f), new(1, 1.6f, 0.1f));
        // glTF has no field for the names of morph targets; by custom they stand in the extras of
        // the mesh, in the order of the targets. "tall" names target 0, which Part fills.
        mesh.Extras = new JsonObject { ["targetNames"] = new JsonArray("tall") };
        var skin = root.CreateSkin("doll");
        // Each matrix leads from the model to the joint at rest. The chest stands at height 1, so
        // its matrix moves down by 1; otherwise the doll would be deformed even at rest.
        skin.BindJoints([(hips, Matrix4x4.Identity), (chest, Matrix4x4.CreateTranslation(0, -1, 0))]);
        var body = scene.CreateNode("body");
        body.Mesh = mesh;
        body.Skin = skin;
        var bow = root.CreateAnimation("bow");
        bow.Extras = new JsonObject { ["loop"] = true };
        // Within one second the chest turns a quarter about Z, which takes up to -X, while "tall"
        // grows from 0 to 1. At the end the middle of the top, raised from 2 to 3, lies at (-2, 1,
        // 0).
        bow.CreateRotationChannel(chest, new Dictionary<float, Quaternion> { [0] = Quaternion.Identity,
            [1] = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2) });
        bow.CreateMorphChannel(body, new Dictionary<float, float[]> { [0] = [0], [1] = [1] }, 1);
        return root.WriteGLB().ToArray();

        void Part(string name, Vector4 color, Vector3 from, Vector3 to)
        {
            List<Vector3> positions = [], normals = [], tall = [];
            List<Vector4> grips = [], shares = [];
            List<uint> indices = [];
            for (var side = 0; side < 6; side++)
            {
                // side / 2 picks the axis and side % 2 the sign: side 3 gives (0, 1, 0), side 0
                // gives (-1, 0, 0).
                var normal = new Vector3(side / 2 == 0 ? 1 : 0, side / 2 == 1 ? 1 : 0, side / 2 == 2 ? 1 : 0)
                    * (side % 2 * 2 - 1);
                // Shifting the components gives a vector at right angles to an axis. With up as
                // normal × across, the corners below run counterclockwise seen from outside, which
                // glTF takes as the front.
                var across = new Vector3(normal.Y, normal.Z, normal.X);
                var up = Vector3.Cross(normal, across);
                var start = (uint)positions.Count;
                foreach (var (a, b) in ((float, float)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
                {
                    // The corner, with -1 or 1 in each component, is scaled by half the size of
                    // the box and moved to its middle.
                    var position = (from + to) / 2 + (normal + across * a + up * b) * (to - from) / 2;
                    positions.Add(position);
                    normals.Add(normal);
                    // Offsets, not positions: only the top of the red pillar, at 2, rises by 1, as
                    // the arm ends at 1.6.
                    tall.Add(position.Y > 1.9f ? Vector3.UnitY : default);
                    // X is the index of the joint in the skin. Corners above 1 hang wholly on the
                    // chest, the others on the hips, so the pillar bends between them.
                    grips.Add(position.Y > 1 ? Vector4.UnitX : default);
                    shares.Add(Vector4.UnitX);
                }
                // Two triangles for each face; start shifts them past the corners of the faces
                // before.
                indices.AddRange([start, start + 1, start + 2, start, start + 2, start + 3]);
            }
            var material = root.CreateMaterial(name).WithColor(color);
            var part = mesh.CreatePrimitive();
            part.Material = material;
            part.SetVertexAccessor("POSITION", Accessor<Vector3>(positions, DimensionType.VEC3));
            part.SetVertexAccessor("NORMAL", Accessor<Vector3>(normals, DimensionType.VEC3));
            // Only the arm has a second set of texture coordinates, the same point at each corner.
            if (name == "green")
                part.SetVertexAccessor("TEXCOORD_1",
                    Accessor<Vector2>([.. positions.Select(_ => new Vector2(0.5f, 0.25f))], DimensionType.VEC2));
            part.SetVertexAccessor("JOINTS_0", Accessor<(ushort, ushort, ushort, ushort)>([.. grips.Select(grip =>
                ((ushort)grip.X, (ushort)0, (ushort)0, (ushort)0))], DimensionType.VEC4, EncodingType.UNSIGNED_SHORT));
            part.SetVertexAccessor("WEIGHTS_0", Accessor<Vector4>(shares, DimensionType.VEC4));
            part.SetMorphTargetAccessors(0,
                new Dictionary<string, Accessor> { ["POSITION"] = Accessor<Vector3>(tall, DimensionType.VEC3) });
            var order = root.CreateAccessor();
            order.SetIndexData(root.UseBufferView(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(indices)).ToArray(), 0, null, 0,
                BufferMode.ELEMENT_ARRAY_BUFFER), 0, indices.Count, IndexEncodingType.UNSIGNED_INT);
            part.SetIndexAccessor(order);
        }

        // T must be as large as size and encoding say, since the bytes are taken as they lie: four
        // ushorts for a joint entry are 8 bytes. Joints cannot keep the default, as glTF wants
        // whole numbers there.
        Accessor Accessor<T>(List<T> values, DimensionType size, EncodingType encoding = EncodingType.FLOAT) where T : struct
        {
            var accessor = root.CreateAccessor();
            accessor.SetVertexData(root.UseBufferView(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(values)).ToArray(), 0, null, 0,
                BufferMode.ARRAY_BUFFER), 0, values.Count, new AttributeFormat(size, encoding, false));
            return accessor;
        }
    }

    static SharpGLTF.Schema2.Material WithColor(this SharpGLTF.Schema2.Material material, Vector4 color)
    {
        material.InitializePBRMetallicRoughness();
        // The channel is a struct, so it needs a variable before its colour can be set; the setter
        // writes through to the material.
        var surface = material.FindChannel("BaseColor")!.Value;
        surface.Color = color;
        return material;
    }
}
