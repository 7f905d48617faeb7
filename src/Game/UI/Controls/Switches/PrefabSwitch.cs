namespace Nerith.UI;

/// <summary>
/// Switches a list of objects on and off by their numbers. Without a list, the children of the node are used.
/// </summary>
public sealed class PrefabSwitch : Component
{
    /// <summary>
    /// Whether elements are switched independently, or the last one is switched off when another is switched on
    /// (Dependence).
    /// </summary>
    public enum ActiveType { Independence, Dependence }

    [Authored] readonly Scenode?[]? prefabs = null;

    int activeElement;

    [Authored] public ActiveType Type { get; set; } = ActiveType.Dependence;

    IReadOnlyList<Scenode?> Elements => (IReadOnlyList<Scenode?>?)prefabs ?? Node.Children;

    /// <summary>Leaves only the first element on.</summary>
    public void Init()
    {
        if (prefabs is null && Node.Children.Count == 0)
            Log.Info("Null Reference : prefab");
        else
            ShowOnly(0);
    }

    public void Init(int activeindex)
    {
        if (At(activeindex) is null)
            Log.Info("Null Reference : prefab[ activeindex ]");
        else
            ShowOnly(activeindex);
    }

    /// <summary>Only tests call this.</summary>
    public void TurnOnElement(int arrayIndex)
    {
        if (Type == ActiveType.Dependence && At(arrayIndex) is not null)
        {
            At(activeElement)?.ActiveSelf = false;
            activeElement = arrayIndex;
        }
        TurnOn(arrayIndex, "arrayIndex");
    }

    /// <summary>Switches exactly these elements on. Does nothing unless the type is Independence.</summary>
    public void TurnOnElements(IEnumerable<int> arrayIndexList) => TurnOnOnly(arrayIndexList, "arrayIndex");

    /// <summary>Switches the first elements on, as many as given. Does nothing unless the type is Independence.</summary>
    public void TurnOnElements(int index) => TurnOnOnly(Enumerable.Range(0, Math.Max(index, 0)), "i");

    Scenode? At(int index) => index >= 0 && index < Elements.Count ? Elements[index].Alive() : null;

    void ShowOnly(int index)
    {
        activeElement = index;
        for (var i = 0; i < Elements.Count; i++)
            At(i)?.ActiveSelf = i == index;
    }

    void TurnOnOnly(IEnumerable<int> indices, string what)
    {
        if (Type != ActiveType.Independence)
            return;
        for (var i = 0; i < Elements.Count; i++)
            At(i)?.ActiveSelf = false;
        foreach (var index in indices)
            TurnOn(index, what);
    }

    void TurnOn(int index, string what)
    {
        if (At(index) is { } element)
            element.ActiveSelf = true;
        else
            Log.Info($"Out of Bounds or Null Reference ; {what} is invaild");
    }
}
