namespace Nerith.Engine;

/// <summary>
/// Tells layouts and fitters which size a component wants. Axis 0 is the width, 1 the height, which is asked for once
/// the width is known. When the answer changes, the component calls <see cref="Quadnode.InvalidateLayout"/>.
/// </summary>
public interface ILayoutElement
{
    /// <summary>The wanted size along an axis; null if any is right.</summary>
    DesiredSize? DesiredSizeFor(int axis);
}

/// <summary>
/// The room that something wants along one axis: the least, the preferred, and its share of what is left over.
/// </summary>
public readonly record struct DesiredSize(float Least, float Preferred, float Flexible = 0);
