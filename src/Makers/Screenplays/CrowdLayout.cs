using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>Where people of a crowd stand, and whom they face. As in <see cref="CastLayout"/>, the player is at +z and sees +x on the left.</summary>
static class CrowdLayout
{
    /// <param name="Goal">Where somebody goes who only passes by.</param>
    /// <param name="Thing">What she carries.</param>
    public readonly record struct Place(Vector3 Mark, float Facing, Vector3? Goal = null, string? Thing = null);

    /// <summary>
    /// The places of a market, of which the first ones are taken: two who talk, two more further back, one at a stall with her back to
    /// us, one who walks across with a basket, three in the distance, and some at the edges of the picture. Each looks at a point.
    /// </summary>
    static readonly (Vector3 Mark, Vector3 At, Vector3? Goal, string? Thing)[] busy =
    [
        (new(1.8f, 0, -2.25f), new(2.5f, 0, -2.5f), null, null),
        (new(2.47f, 0, -2.6f), new(1.7f, 0, -2), null, null),
        (new(-2.3f, 0, -3.3f), new(-1.7f, 0, -3.5f), null, null),
        (new(-1.7f, 0, -3.62f), new(-2.5f, 0, -2.9f), null, null),
        (new(-3.3f, 0, -1.7f), new(-5.2f, 0, -3.4f), null, "basket"),
        (new(3.9f, 0, -4.3f), new(-6, 0, -5), new(-5.4f, 0, -4.9f), null),
        (new(0.5f, 0, -5.35f), new(1.1f, 0, -5.5f), null, null),
        (new(1.1f, 0, -5.6f), new(0.4f, 0, -5), null, null),
        (new(3.6f, 0, -1), new(5, 0, -2.6f), null, "basket"),
        (new(-0.75f, 0, -6), new(-2, 0, -9), null, null),
        (new(3.3f, 0, -5.3f), new(2.2f, 0, -8), null, null),
        (new(-3.8f, 0, -5.6f), new(-3.1f, 0, -5), null, null),
    ];

    public static Place Busy(int index, int people)
    {
        var (mark, at, goal, thing) = busy[index % busy.Length];
        // Beyond the twelfth, a second row stands behind the first.
        mark -= Vector3.UnitZ * (index / busy.Length * 1.4f);
        // Who would talk to nobody looks at a stall.
        var isAlone = index == people - 1 && index is 0 or 2 or 6;
        return new(mark, CastLayout.Yaw(mark, isAlone ? mark + new Vector3(MathF.Sign(mark.X), 0, -1.4f) : at), goal, thing);
    }

    /// <summary>A place in the bow of those who watch a cast: near and far ones beside each other, some closer together.</summary>
    public static Place Watching(int index, int people)
    {
        const float Bow = 124, Nearest = 2.9f, Depth = 2.1f, Loose = 0.36f;
        var step = Bow / Math.Max(1, people - 1);
        var angle = people > 1 ? index * step - Bow / 2 + step * Loose * (index * 3 % 5 / 2f - 1) : 0;
        var mark = Vector3.UnitZ * 1.1f - CastLayout.Direction(angle) * (Nearest + index * 4 % 7 / 6f * Depth);
        return new(mark, ToCast(mark, index));
    }

    /// <summary>The direction from which somebody watches the cast: not quite straight on, and each her own way.</summary>
    public static float ToCast(Vector3 mark, int index) => CastLayout.Yaw(mark, new(0, 0, 0.4f)) + (index * 37 % 41 - 20);
}
