/*
 * Pairs bone numbers with weights by position: X belongs to A, Y to B, and so on. Unused places
 * hold bone 0 with weight 0, which the methods here can treat like any other pair because it adds
 * nothing.
 */
using System.Numerics;

namespace Nerith.Makers.Models;

/// <summary>Up to four bones that move a vertex.</summary>
public struct Influences
{
    public Vector4 Weights;
    public (ushort A, ushort B, ushort C, ushort D) Bones;

    public static Influences Of(int bone) => new() { Weights = Vector4.UnitX, Bones = ((ushort)bone, 0, 0, 0) };

    /// <summary>The four strongest of any number of pairs, brought to a sum of one.</summary>
    public static Influences Of(IEnumerable<(int Bone, float Weight)> pairs)
    {
        // Repeated bones are summed before the strongest are picked, so Blend can simply join two
        // lists. Weights up to 0.01 are dropped before scaling: 2, 1 and 1 become 0.5, 0.25 and
        // 0.25. If none is left, all weights are zero.
        var best = pairs.GroupBy(pair => pair.Bone)
            .Select(group => (Bone: (ushort)group.Key, Weight: group.Sum(pair => pair.Weight)))
            .OrderByDescending(pair => pair.Weight).Take(4).Where(pair => pair.Weight > 0.01f).ToArray();
        var sum = best.Sum(pair => pair.Weight);
        (ushort Bone, float Weight) At(int index) => index < best.Length ? (best[index].Bone, best[index].Weight / sum) : default;
        return new()
        {
            Weights = new(At(0).Weight, At(1).Weight, At(2).Weight, At(3).Weight),
            Bones = (At(0).Bone, At(1).Bone, At(2).Bone, At(3).Bone),
        };
    }

    public static Influences Blend(Influences from, Influences to, float share) =>
        Of(from.Pairs.Select(pair => (pair.Bone, pair.Weight * (1 - share)))
            .Concat(to.Pairs.Select(pair => (pair.Bone, pair.Weight * share))));

    /// <summary>The share of the weight that lies on other bones, from 0 to 1.</summary>
    public static float Difference(Influences one, Influences other)
    {
        ReadOnlySpan<ushort> own = [one.Bones.A, one.Bones.B, one.Bones.C, one.Bones.D];
        ReadOnlySpan<ushort> theirs = [other.Bones.A, other.Bones.B, other.Bones.C, other.Bones.D];
        var shared = 0f;
        // Compares each own place with each of theirs. Half on bone 3 and half on 5, against all
        // on 3, share 0.5 and so differ by 0.5.
        for (var pair = 0; pair < 16; pair++)
            if (own[pair / 4] == theirs[pair % 4])
                shared += MathF.Min(one.Weights[pair / 4], other.Weights[pair % 4]);
        return 1 - shared;
    }

    public readonly IEnumerable<(int Bone, float Weight)> Pairs =>
        [(Bones.A, Weights.X), (Bones.B, Weights.Y), (Bones.C, Weights.Z), (Bones.D, Weights.W)];
}
