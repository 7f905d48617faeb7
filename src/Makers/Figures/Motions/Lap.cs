using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Motions;

/// <summary>What lies over the thighs of a figure that sits or kneels: a skirt, an apron, trousers. Hands rest on it.</summary>
sealed class Lap
{
    /// <summary>How far behind the middle of the figure cloth still lies on the thighs.</summary>
    const float Behind = 0.02f;

    /// <summary>The least share of a triangle's normal that points up, for a hand to rest on it.</summary>
    const float Flattest = 0.35f;

    readonly Vertex[] vertices;
    readonly int[] indices;
    readonly int[] bones;

    public Lap(Mesh clothes, Rig rig)
    {
        var isLap = rig.Bones.Select(static bone => bone.Name.StartsWith("springSkirt") || bone.Name.EndsWith("UpperLeg")).ToArray();
        var triangles = clothes.Indices.Select(index => (int)index).Chunk(3).Where(triangle => triangle.All(IsLap)).ToList();
        int[] used = [.. triangles.SelectMany(static triangle => triangle).Distinct()];
        var places = used.Index().ToDictionary(static pair => pair.Item, static pair => pair.Index);
        vertices = [.. used.Select(index => clothes.Vertices[index])];
        indices = [.. triangles.SelectMany(static triangle => triangle).Select(index => places[index])];
        bones = [.. vertices.SelectMany(static vertex => vertex.Influences.Pairs).Select(static pair => pair.Bone).Distinct()];

        bool IsLap(int index)
        {
            var vertex = clothes.Vertices[index];
            return vertex.Position.Z > -Behind
                && vertex.Influences.Pairs.Sum(pair => isLap[pair.Bone] ? pair.Weight : 0) > 0.5f;
        }
    }

    /// <summary>The corners of all triangles in a pose on which something can lie, three for each.</summary>
    public Vector3[] Pose(Skeleton pose)
    {
        var moved = new Matrix4x4[pose.Rig.Bones.Count];
        foreach (var bone in bones)
            moved[bone] = Matrix4x4.CreateTranslation(-pose.Rig.Bones[bone].Position)
                * Matrix4x4.CreateFromQuaternion(pose.World(bone)) * Matrix4x4.CreateTranslation(pose.PositionOf(bone));
        var places = new Vector3[vertices.Length];
        for (var index = 0; index < places.Length; index++)
        {
            var ((a, b, c, d), weights) = (vertices[index].Influences.Bones, vertices[index].Influences.Weights);
            places[index] = Vector3.Transform(vertices[index].Position,
                moved[a] * weights.X + moved[b] * weights.Y + moved[c] * weights.Z + moved[d] * weights.W);
        }
        var corners = new List<Vector3>(indices.Length);
        for (var index = 0; index < indices.Length; index += 3)
        {
            var (first, second, third) = (places[indices[index]], places[indices[index + 1]], places[indices[index + 2]]);
            var normal = Vector3.Cross(second - first, third - first);
            if (MathF.Abs(normal.Y) > Flattest * normal.Length())
                corners.AddRange([first, second, third]);
        }
        return [.. corners];
    }

    /// <summary>The height of the topmost cloth above or below a place; far below everything where there is none.</summary>
    public static float HeightAt(Vector3[] corners, Vector3 place)
    {
        var height = float.MinValue;
        for (var index = 0; index < corners.Length; index += 3)
        {
            var (first, second, third) = (corners[index], corners[index + 1], corners[index + 2]);
            var whole = Area(first, second, third);
            var (a, b, c) = (Area(place, second, third) / whole, Area(first, place, third) / whole, Area(first, second, place) / whole);
            if (a >= 0 && b >= 0 && c >= 0)
                height = MathF.Max(height, a * first.Y + b * second.Y + c * third.Y);
        }
        return height;
    }

    /// <summary>Twice the area of a triangle that is seen from above.</summary>
    static float Area(Vector3 first, Vector3 second, Vector3 third) =>
        (second.X - first.X) * (third.Z - first.Z) - (third.X - first.X) * (second.Z - first.Z);
}
