using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>The choice of something for one slot of a deck's row: the candidates, the one pick, and what deciding on it does.</summary>
public abstract class FormationChangeModel
{
    /// <param name="Unit">None for the entry that empties the slot.</param>
    public sealed record Entry(InventoryData? Unit, ChangeFilterType FilterType);

    /// <param name="row">The live row of the player's mirror.</param>
    protected FormationChangeModel(Deck row, DeckSlot slot, ListManager.DisplayType type)
    {
        (Row, Slot, Type) = (row, slot, type);
        BaseList.AddRange(OwnedUnitLists.Of(type));
    }

    public Deck Row { get; }

    public ListManager.DisplayType Type { get; }

    /// <summary>All that the player owns of the kind.</summary>
    public List<InventoryData> BaseList { get; } = [];

    /// <summary>The same after her sort setting.</summary>
    public List<InventoryData> SortList { get; } = [];

    /// <summary>What the slot holds.</summary>
    public InventoryData? Equipped => Find(Slot.Get(Row));

    /// <summary>What deciding puts into the slot; at first what is there.</summary>
    public InventoryData? Picked => Find(PickedId);

    public IReadOnlyList<Deck> Rows => LocalUser.Instance.GetDeckCharactersByNumber(Row.DeckNo);

    /// <summary>Under which the sort setting is saved.</summary>
    public abstract string BaseKey { get; }

    /// <summary>What the player is told after the change.</summary>
    public abstract string DoneText { get; }

    /// <summary>Why the pick cannot go into the slot; none if it can.</summary>
    public virtual string? Refusal => null;

    protected DeckSlot Slot { get; }

    /// <summary>As the row would hold it; none until the player has picked.</summary>
    protected int? Choice { get; private set; }

    protected int PickedId => Choice ?? Slot.Get(Row);

    /// <summary>The marked entries follow the free ones in these groups.</summary>
    protected abstract ChangeFilterType[] GroupOrder { get; }

    public void Pick(InventoryData? unit) => Choice = unit is null ? 0 : IdOf(unit);

    public virtual bool IsShownAsPicked(InventoryData? unit) => (unit is null ? 0 : IdOf(unit)) == PickedId;

    /// <summary>Reads the inventory anew. A pick that has left it gives way to what the slot holds.</summary>
    public void SetBaseList()
    {
        BaseList.Clear();
        BaseList.AddRange(OwnedUnitLists.Of(Type));
        if (Choice > 0 && Picked is null)
            Choice = null;
    }

    /// <summary>The list as it is shown.</summary>
    public List<Entry> GetLabeledList()
    {
        var order = GroupOrder;
        var entries = SortList.Select(unit => new Entry(unit, FilterTypeOf(unit))).OrderBy(entry => order.IndexOf(entry.FilterType));
        return Slot != DeckSlot.Main && Slot.Get(Row) > 0 ? [new(null, ChangeFilterType.None), .. entries] : [.. entries];
    }

    /// <summary>The row as deciding would leave it.</summary>
    public Deck Preview()
    {
        List<Deck> deck = [.. Rows.Select(static row => row.Clone())];
        var changed = deck.First(row => row.Idx == Row.Idx);
        Put(deck, changed);
        return changed;
    }

    /// <summary>Writes the pick into the player's mirror.</summary>
    public abstract void ApplyChange();

    /// <summary>Opens the comparison of the slot's unit with the pick, or tells the player why there is none.</summary>
    public abstract void Compare();

    /// <summary>By which a row names the unit.</summary>
    protected abstract int IdOf(InventoryData unit);

    protected abstract ChangeFilterType FilterTypeOf(InventoryData unit);

    protected abstract void Put(List<Deck> deck, Deck row);

    protected bool IsInMyRow(InventoryData unit, params IEnumerable<DeckSlot> slots) => slots.Any(slot => slot.Get(Row) == IdOf(unit));

    protected bool IsInDeck(InventoryData unit, params IEnumerable<DeckSlot> slots) => Rows.Filled(slots).Contains(IdOf(unit));

    InventoryData? Find(int id) => BaseList.Find(unit => IdOf(unit) == id);
}

/// <summary>Why an entry is marked or refused. "My" is the row that is being edited, "other" another one of its deck.</summary>
public enum ChangeFilterType
{
    None = -1,
    Unselectable, IsUsedMainChara, IsUsedMyMainChara, IsUsedOtherMainChara, IsUsedSubChara, IsUsedMySubChara, IsUsedOtherSubChara,
    IsUsedMyAbility, IsUsedOtherAbility, IsUsedMyStatus, IsUsedOtherStatus, IsUsedMyWeapon, IsUsedOtherWeapon, IsMismatchWeaponType
}
