namespace Nerith.UI;

/// <summary>
/// A slot in the editor. It shows its unit, a plus if it is empty, or a lock with the stars that open it.
/// </summary>
public sealed class DeckSlotIcon : Component
{
    [Authored] readonly Scenode plus = null!, slotLock = null!;
    [Authored] readonly Text opensAtText = null!;

    [Authored] public ItemIcon Icon { get; } = null!;

    public Button Button => Icon.Button!;

    public InventoryData? Data { get; private set; }

    public bool IsLocked => slotLock.ActiveSelf;

    /// <param name="opensAt">The rarity that opens the slot; null if it is open.</param>
    public void Show(InventoryData? unit, int? opensAt, int specialRate)
    {
        Data = unit is { InventoryID: > 0 } ? unit : null;
        plus.ActiveSelf = Data is null && opensAt is null;
        slotLock.ActiveSelf = opensAt is not null;
        opensAtText.Value = $"★{opensAt}で解放";
        if (Data is null)
            Icon.Clear();
        else
            Icon.ShowUnit(Data);
        Icon.SetSpecialRate(specialRate, immediate: true);
    }
}
