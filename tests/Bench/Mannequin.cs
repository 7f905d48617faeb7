/*
 * Builds simple figures and a floor to draw without any game content. Make computes the skinned
 * tube once, and all figures share that mesh and one material. Stand gives each figure its own
 * chain of bones and returns their transforms, so that the caller can move it.
 */
using System.Numerics;

namespace Nerith.Bench;

/// <summary>A stand-in for a heroine: 9,000 triangles on 60 bones, standing 1.7 metres high.</summary>
static class Mannequin
{
    /// <summary>
    /// 150 bands of 30 sides with two triangles each make the 9,000.
    /// </summary>
    const int Rings = 150, Sides = 30, BoneCount = 60;
    static readonly Mesh body = Make();
    static readonly Material material = new("Toon");

    public static IEnumerable<Transform> Stand(Vector3 place)
    {
        var root = new Scenode("Mannequin");
        root.Transform.LocalPosition = place;
        var bones = new List<Scenode>();
        for (var i = 0; i < BoneCount; i++)
        {
            // Each bone hangs on the one below, so turning one carries along all above it. The
            // steps are 1.7 / 60, about 0.028 metres.
            var bone = new Scenode($"bone{i}", i == 0 ? root : bones[i - 1]);
            bone.Transform.LocalPosition = new(0, i == 0 ? 0 : 1.7f / BoneCount, 0);
            bones.Add(bone);
        }
        var renderer = new Scenode("body", root).Add<MeshRenderer>();
        renderer.Mesh = body;
        renderer.Bones = bones;
        renderer.Materials = [material];
        return bones.Select(bone => bone.Transform);
    }

    public static void Floor()
    {
        var renderer = new Scenode("floor").Add<MeshRenderer>();
        MeshPoint Corner(float x, float z) => new(new(x, 0, z), Vector3.UnitY, Vector3.UnitY);
        renderer.Mesh = new Mesh("floor", [Corner(-20, -20), Corner(-20, 60), Corner(20, 60), Corner(20, -20)],
            [.. Enumerable.Repeat(new MeshPaint(default, uint.MaxValue), 4)], [0, 2, 1, 0, 3, 2]);
        renderer.Materials = [new Material("Toon")];
    }

    static Mesh Make()
    {
        var points = new List<MeshPoint>();
        var grips = new List<MeshGrip>();
        var indices = new List<uint>();
        // One ring more than there are bands, so 151 rings of 30 points. The last only closes the
        // band below it and adds no triangles.
        for (var ring = 0; ring <= Rings; ring++)
            for (var side = 0; side < Sides; side++)
            {
                var height = (float)ring / Rings;
                var out_ = new Vector3(MathF.Cos(side * MathF.Tau / Sides), 0, MathF.Sin(side * MathF.Tau / Sides));
                var width = 0.12f + 0.1f * MathF.Abs(MathF.Sin(height * 9)) * (1.2f - height);
                points.Add(new(out_ * width + new Vector3(0, height * 1.7f, 0), out_, out_));
                // Stays below 59, so that bone + 1 is still a bone. Half way up, at ring 75, it is
                // 30 with share 0; at the top it is 58.999, nearly all on bone 59.
                var bone = Math.Min(height * BoneCount, BoneCount - 1.001f);
                var share = bone - (int)bone;
                grips.Add(new((ushort)bone, (ushort)(bone + 1), 0, 0, new(1 - share, share, 0, 0)));
                if (ring == Rings)
                    continue;
                // The remainder joins side 29 to side 0 and closes the tube.
                uint a = (uint)(ring * Sides + side), b = (uint)(ring * Sides + (side + 1) % Sides);
                indices.AddRange([a, a + Sides, b, b, a + Sides, b + Sides]);
            }
        // Undoes each bone's place at rest, which is i * 1.7 / 60 high: for bone 30 it moves down
        // by 0.85. It must match the steps in Stand, or the body is distorted at rest.
        var toBone = Enumerable.Range(0, BoneCount).Select(i => Matrix4x4.CreateTranslation(0, i * -1.7f / BoneCount, 0));
        return new("mannequin", [.. points], [.. points.Select(_ => new MeshPaint(default, uint.MaxValue))], [.. indices])
        {
            Skin = new([.. grips], [.. toBone]) { Reach = 0.4f }
        };
    }
}
