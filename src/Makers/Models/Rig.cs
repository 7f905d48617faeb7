using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>
/// The bones of a model. Each stands upright at its joint in the rest pose, so that a turn reads the same everywhere.
/// </summary>
public sealed class Rig
{
    /// <summary>
    /// The nodes above the bones of every heroine and monster. Scenes move these nodes, animation clips never do.
    /// </summary>
    public static readonly IReadOnlyList<string> OfFigures = ["Top_Null", "SK_ALL", "SK_Skeleton"];

    readonly List<Bone> bones = [];
    readonly Dictionary<string, int> byName = [];

    /// <summary>Nodes at the origin, each inside the one before; the first bone hangs in the last.</summary>
    public IReadOnlyList<string> Roots { get; init; } = [];

    public IReadOnlyList<Bone> Bones => bones;

    public int this[string name] =>
        byName.TryGetValue(name, out var index) ? index : throw new KeyNotFoundException($"The rig has no bone \"{name}\".");

    public bool Has(string name) => byName.ContainsKey(name);

    public int Add(string name, string? parent, Vector3 position, float thickness = 0)
    {
        byName.Add(name, bones.Count);
        bones.Add(new(name, parent is null ? -1 : this[parent], position, thickness));
        return bones.Count - 1;
    }

    public void Move(Func<Vector3, Vector3> to)
    {
        for (var index = 0; index < bones.Count; index++)
            bones[index] = bones[index] with { Position = to(bones[index].Position) };
    }

    public void Scale(float factor)
    {
        for (var index = 0; index < bones.Count; index++)
            bones[index] = bones[index] with { Position = bones[index].Position * factor, Thickness = bones[index].Thickness * factor };
    }
}

/// <param name="Parent">Its index; parents come before their children. −1 for the root.</param>
/// <param name="Position">The joint in the rest pose, in the model's space.</param>
/// <param name="Thickness">The radius of the body around it, as far as its first child; hair and cloth keep out of
/// that.</param>
public sealed record Bone(string Name, int Parent, Vector3 Position, float Thickness = 0);
