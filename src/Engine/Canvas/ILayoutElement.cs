namespace Nerith.Engine;

/// <summary>
/// Tells layouts and fitters how large something wants to be. Axis 0 is the width, 1 the height, which is asked for
/// once the width is known. Whoever wants another size from now on calls <see cref="Quadnode.InvalidateLayout"/>.
/// </summary>
public interface ILayoutElement
{
    /// <summary>Null for a thing to which any size is right.</summary>
    DesiredSize? DesiredSizeFor(int axis);
}

/// <summary>How much room something wants along one axis: the least, the preferred, and its share of what is left over.</summary>
public readonly record struct DesiredSize(float Least, float Preferred, float Flexible = 0);
