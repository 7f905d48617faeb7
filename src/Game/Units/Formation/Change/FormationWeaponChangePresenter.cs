using Nerith.Api.DataUserDeck;
using static Nerith.UI.ChangeFilterType;

namespace Nerith.UI;

/// <summary>Picks the weapon of a row. Those of other types are listed last, and refused.</summary>
public sealed class FormationWeaponChangePresenter
    : FormationChangePresenter<FormationWeaponChangePresenter.Context, FormationWeaponChangeModel>
{
    public sealed record Context(Deck Deck, int SelectedEventId);

    protected override void OnAwake(Context data)
    {
        Open(new FormationWeaponChangeModel(data.Deck), data.SelectedEventId);
        View.List.SetNoPossessionText(Model.BaseList.Count == 0 ? Word.WEAPON_NOT_POSSESSSION : Word.WEAPON_NO_HIT_FILTER);
        Sort.Opening += isFromSortButton =>
        {
            if (!isFromSortButton)
                Select(null);
        };
    }

    protected override void OnSorted() => ShowList(PageInfo.MinPage);
}

public sealed class FormationWeaponChangeModel(Deck row)
    : FormationChangeModel(row, DeckSlot.Weapon, ListManager.DisplayType.Weapon)
{
    public override string BaseKey => "FormationWeaponChangeSettings{0}";

    public override string DoneText => Word.EQUIP_WEAPON_DECISION;

    public override string? Refusal =>
        Picked is { } picked && !IsSameWeaponType(picked) ? Word.WEAPON_CHANGE_MISMATCH_TYPE : null;

    protected override ChangeFilterType[] GroupOrder => [IsUsedMyWeapon, IsUsedOtherWeapon, IsMismatchWeaponType];

    public override bool IsShownAsPicked(InventoryData? unit) => Choice is not null && base.IsShownAsPicked(unit);

    public override void ApplyChange() => LocalUser.Instance.UpdateWeapon(Row.DeckNo, Row.Idx, PickedId);

    public override void Compare()
    {
        if (Equipped is not WeaponData equipped)
            UIManager.CreateToast("武器がセットされていないため、比較できません");
        else if (Choice is not null && Picked is WeaponData picked)
            MainCanvas.AddWeaponCompareView(new(equipped, picked));
        else
            UIManager.CreateToast("武器が選択されていないため、比較できません");
    }

    protected override int IdOf(InventoryData unit) => unit.InventoryID;

    protected override ChangeFilterType FilterTypeOf(InventoryData unit) =>
        !IsSameWeaponType(unit) ? IsMismatchWeaponType
        : IsInMyRow(unit, DeckSlot.Weapon) ? IsUsedMyWeapon
        : IsInDeck(unit, DeckSlot.Weapon) ? IsUsedOtherWeapon
        : None;

    protected override void Put(List<Deck> deck, Deck changed) => deck.Put(changed, Slot, PickedId, [Slot]);

    bool IsSameWeaponType(InventoryData unit) =>
        ((WeaponData)unit).WeaponType == LocalUser.Instance.Units.WeaponTypeOf(Row.CharacterId);
}
