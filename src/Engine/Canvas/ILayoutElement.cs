namespace Nerith.Engine;

/// <summary>
/// Tells layouts and fitters how large something wants to be. Axis 0 is the width, 1 the height, which is asked for
/// when the width stands. What changes its mind calls <see cref="Quadnode.MarkWish"/>.
/// </summary>
public interface ILayoutElement
{
    /// <summary>Null for a thing to which any size is right.</summary>
    Wish? WishFor(int axis);
}

/// <summary>How much room a thing wants along one axis: what it needs, what it likes, and its share of what is left.</summary>
public readonly record struct Wish(float Least, float Preferred, float Flexible = 0);
