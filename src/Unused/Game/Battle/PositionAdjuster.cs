namespace Nerith.Battle;

/// <summary>Places the children of its node at equal distances from left to right.</summary>
public sealed class PositionAdjuster : Component
{
    [Authored] public float Space { get; set; }

    protected override void OnCreate()
    {
        var middle = (Node.Children.Count - 1) / 2f;
        foreach (var (i, child) in Node.Children.Index())
            child.Transform.LocalPosition = child.Transform.LocalPosition with { X = Space * (i - middle) };
    }
}
