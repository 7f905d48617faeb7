namespace Nerith.UI;

/// <summary>Something on an animation screen that comes bit by bit. A tap brings the rest of it before the next one closes the screen.</summary>
public interface IArriving
{
    /// <summary>Brings all that is still to come at once. False when all was there.</summary>
    bool Hurry();
}
