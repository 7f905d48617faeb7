namespace Nerith.UI;

/// <summary>
/// Arranges its children evenly on a circle as wide as the element. Inactive children keep their place.
/// </summary>
public sealed class RotateLayoutGroup : Layout
{
    public enum OrderRuleType { Clockwise, AntiClockwise }

    [Authored] public OrderRuleType OrderRule { get; set => Set(ref field, value); }

    /// <summary>
    /// The angle of the first child in degrees, from the right and in the direction of the order. A change turns the
    /// ring.
    /// </summary>
    [Authored] public float EulerAngle { get; set => Set(ref field, value); } = 100;

    /// <summary>Whether each child has its own distance from the centre.</summary>
    [Authored] public bool UseChildRadius { get; set => Set(ref field, value); }

    float Direction => OrderRule == OrderRuleType.Clockwise ? -1 : 1;

    public float GetArcAngle() => Node.Children.Count == 0 ? 0 : Direction * MathF.Tau / Node.Children.Count;

    public float GetStartAngle() => Direction * float.DegreesToRadians(EulerAngle);

    public float GetRadius() => Quad.Width / 2;

    public void Locate()
    {
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (Node.Children[i].Transform is not Quadnode child)
                continue;
            var element = child.Node.Get<RotateLayoutElement>()
                ?? (RotateLayoutElement)child.Node.Add(new RotateLayoutElement { Radius = GetRadius() });
            var (sine, cosine) = MathF.SinCos(GetStartAngle() + GetArcAngle() * i);
            element.EulerAngle = EulerAngle + 360f * i / Node.Children.Count;
            child.AnchoredPosition = new Vector2(cosine, sine) * (UseChildRadius ? element.Radius : GetRadius());
        }
    }

    protected override void SetLayoutVertical() => Locate();

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Node is { IsAwake: true })
            Locate();
    }
}

/// <summary>The place of a child on the circle.</summary>
public sealed class RotateLayoutElement : LayoutElement
{
    [Authored] public float Radius { get; set; }

    /// <summary>The angle in degrees from 0 to 360, in the direction of the order.</summary>
    [Authored] public float EulerAngle { get; set => field = Euler.Normalize(value); }
}
