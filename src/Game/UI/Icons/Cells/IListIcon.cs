namespace Nerith.UI;

/// <summary>A cell of a list of units, whatever kind of unit it shows.</summary>
public interface IListIcon : IDisposable
{
    int InventoryID { get; }

    Scenode Scenode { get; }

    /// <summary>Says what a tap does, in place of what it did before.</summary>
    void OnAwake(Action? action);

    /// <summary>The place that takes a unit off.</summary>
    void SetDetach();

    /// <summary>A unit that is not unlocked yet, with what it takes.</summary>
    void SetUnRelease(int value);

    void SetEmpty();

    /// <summary>The place that adds a unit.</summary>
    void SetPlus();

    /// <summary>Shows or hides all of its parts.</summary>
    void SetActive(bool active);

    /// <summary>Follows the marks of an entry from now on.</summary>
    void InitState(IState state);

    void ReplaceState(IState state);

    IState GetState();
}
