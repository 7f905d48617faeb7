using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>
/// Chooses a unit for one slot of a deck's row: holds the candidates and the picked one, and puts it into the slot.
/// </summary>
public abstract class FormationChangeModel
{
    /// <param name="Unit">Null for the entry that empties the slot.</param>
    public sealed record Entry(InventoryData? Unit, ChangeFilterType FilterType);

    /// <param name="row">The row in <see cref="LocalUser"/> itself, not a copy.</param>
    protected FormationChangeModel(Deck row, DeckSlot slot, ListManager.DisplayType type)
    {
        Row = row;
        Slot = slot;
        Type = type;
        BaseList.AddRange(OwnedUnitLists.Of(type));
    }

    public Deck Row { get; }

    public ListManager.DisplayType Type { get; }

    /// <summary>Every unit of this kind that the player owns.</summary>
    public List<InventoryData> BaseList { get; } = [];

    /// <summary>The units of <see cref="BaseList"/> that pass the player's filter, in the player's order.</summary>
    public List<InventoryData> SortList { get; } = [];

    /// <summary>The unit that is in the slot now.</summary>
    public InventoryData? Equipped => Find(Slot.Get(Row));

    /// <summary>
    /// The unit that deciding puts into the slot. Until the player picks one, it is the unit that is there.
    /// </summary>
    public InventoryData? Picked => Find(PickedId);

    /// <summary>Whether deciding changes the deck.</summary>
    public bool IsChange => PickedId != Slot.Get(Row);

    public IReadOnlyList<Deck> Rows => LocalUser.Instance.GetDeckCharactersByNumber(Row.DeckNo);

    /// <summary>The key format under which the sort setting is saved.</summary>
    public abstract string BaseKey { get; }

    /// <summary>The toast after the change.</summary>
    public abstract string DoneText { get; }

    /// <summary>Why the picked unit cannot go into the slot; null if it can.</summary>
    public virtual string? Refusal => null;

    protected DeckSlot Slot { get; }

    /// <summary>The picked unit's id as rows hold it, 0 for an empty slot; null until the player has picked.</summary>
    protected int? Choice { get; private set; }

    protected int PickedId => Choice ?? Slot.Get(Row);

    /// <summary>Units that the deck uses already are listed after the free ones, grouped in this order.</summary>
    protected abstract ChangeFilterType[] GroupOrder { get; }

    public void Pick(InventoryData? unit) => Choice = unit is null ? 0 : IdOf(unit);

    public virtual bool IsShownAsPicked(InventoryData? unit) => (unit is null ? 0 : IdOf(unit)) == PickedId;

    /// <summary>Reads the inventory again. If the picked unit is gone, the pick is dropped.</summary>
    public void SetBaseList()
    {
        BaseList.Clear();
        BaseList.AddRange(OwnedUnitLists.Of(Type));
        if (Choice > 0 && Picked is null)
            Choice = null;
    }

    /// <summary>The entries in the order in which the screen shows them.</summary>
    public List<Entry> GetLabeledList()
    {
        var order = GroupOrder;
        var entries = SortList.Select(unit => new Entry(unit, FilterTypeOf(unit)))
            .OrderBy(entry => order.IndexOf(entry.FilterType));
        return Slot != DeckSlot.Main && Slot.Get(Row) > 0 ? [new(null, ChangeFilterType.None), .. entries] : [.. entries];
    }

    /// <summary>A copy of the row as it would be after the change.</summary>
    public Deck Preview()
    {
        List<Deck> deck = [.. Rows.Select(static row => row.Clone())];
        var changed = deck.First(row => row.Idx == Row.Idx);
        Put(deck, changed);
        return changed;
    }

    /// <summary>Puts the picked unit into the row in <see cref="LocalUser"/>.</summary>
    public abstract void ApplyChange();

    /// <summary>Opens the comparison of the slot's unit with the pick, or tells the player why there is none.</summary>
    public abstract void Compare();

    /// <summary>The id by which rows refer to the unit: a character's, a card's, or a weapon's inventory id.</summary>
    protected abstract int IdOf(InventoryData unit);

    protected abstract ChangeFilterType FilterTypeOf(InventoryData unit);

    protected abstract void Put(List<Deck> deck, Deck row);

    protected bool IsInMyRow(InventoryData unit, params IEnumerable<DeckSlot> slots) =>
        slots.Any(slot => slot.Get(Row) == IdOf(unit));

    protected bool IsInDeck(InventoryData unit, params IEnumerable<DeckSlot> slots) =>
        Rows.Filled(slots).Contains(IdOf(unit));

    InventoryData? Find(int id) => BaseList.Find(unit => IdOf(unit) == id);
}

/// <summary>
/// Why an entry is marked or refused. "My" means the row that is being edited, "Other" another row of its deck.
/// </summary>
public enum ChangeFilterType
{
    None = -1,
    Unselectable, IsUsedMainChara, IsUsedMyMainChara, IsUsedOtherMainChara, IsUsedSubChara, IsUsedMySubChara,
    IsUsedOtherSubChara, IsUsedMyAbility, IsUsedOtherAbility, IsUsedMyStatus, IsUsedOtherStatus, IsUsedMyWeapon,
    IsUsedOtherWeapon, IsMismatchWeaponType
}
