using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A mixture of several clips, controlled by parameters: along a line (<see cref="X"/>), on a plane (<see cref="X"/>
/// and <see cref="Y"/>), or each by a weight of its own. They play in step.
/// </summary>
[AuthoredRecord]
public sealed class StateBlend
{
    [Authored] public string? X { get; set; }
    [Authored] public string? Y { get; set; }
    [Authored] public List<BlendPoint> Points { get; set; } = [];

    /// <summary>Writes the blend weight of each point of the blend tree. The weights add up to 1.</summary>
    internal void Weigh(Animator animator, Span<float> shares)
    {
        var position = new Vector2(X is null ? 0 : animator.GetFloat(X), Y is null ? 0 : animator.GetFloat(Y));
        var sum = 0f;
        for (var i = 0; i < shares.Length; i++)
        {
            shares[i] = X is null ? MathF.Max(animator.GetFloat(Points[i].Weight ?? ""), 0) : Near(position, i);
            sum += shares[i];
        }
        // Without any weight, the first clip plays alone.
        if (sum <= 0 && shares.Length > 0)
        {
            shares[0] = 1;
            sum = 1;
        }
        foreach (ref var share in shares)
            share /= sum;
    }

    /// <summary>The weight of a point: 1 at its own place, falling to 0 at each of the others.</summary>
    float Near(Vector2 position, int point)
    {
        var own = Points[point].Position;
        var share = 1f;
        for (var i = 0; i < Points.Count; i++)
        {
            var offset = Points[i].Position - own;
            if (offset != Vector2.Zero)
                share = MathF.Min(share, 1 - Vector2.Dot(position - own, offset) / offset.LengthSquared());
        }
        return MathF.Max(share, 0);
    }
}

/// <summary>A clip of a blend, with its place.</summary>
[AuthoredRecord]
public sealed class BlendPoint
{
    [Authored] public string Clip { get; set; } = "";
    [Authored, DefaultValue(0f)] public float X { get; set; }
    [Authored, DefaultValue(0f)] public float Y { get; set; }

    /// <summary>The parameter that gives the clip's weight, in a blend without places.</summary>
    [Authored] public string? Weight { get; set; }

    internal Vector2 Position => new(X, Y);
}
