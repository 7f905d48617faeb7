namespace Nerith.UI;

/// <summary>A cell in a list of units of any kind.</summary>
public interface IListIcon : IDisposable
{
    int InventoryID { get; }

    Scenode Scenode { get; }

    /// <summary>Sets the action for a tap.</summary>
    void OnAwake(Action? action);

    /// <summary>Shows the button that removes a unit.</summary>
    void SetDetach();

    /// <summary>Shows a unit that is still locked, and the value that unlocks it.</summary>
    void SetUnRelease(int value);

    void SetEmpty();

    /// <summary>Shows the button that adds a unit.</summary>
    void SetPlus();

    /// <summary>Shows or hides all parts of the cell.</summary>
    void SetActive(bool active);

    /// <summary>Shows the marks of a state, and follows their changes.</summary>
    void InitState(IState state);

    void ReplaceState(IState state);

    IState GetState();
}
