namespace Nerith.UI;

/// <summary>
/// Something that appears gradually on an animation screen. The first tap shows all of it, the second closes the
/// screen.
/// </summary>
public interface IArriving
{
    /// <summary>Shows everything at once. False if the player has had time to see it already.</summary>
    bool Hurry();
}
