namespace Nerith.Engine;

/// <summary>How much room a thing wants along one axis: what it needs, what it likes, and its share of what is left.</summary>
public readonly record struct Wish(float Least, float Preferred, float Flexible = 0);

/// <summary>Tells layouts and fitters how large something wants to be. Axis 0 is the width, 1 the height.</summary>
public interface ILayoutElement
{
    Wish WishFor(int axis);
}
