using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>A cell of a list of units: an icon whose caption follows the sort key.</summary>
public sealed class ListElementInfo : Component
{
    [Authored] readonly bool isShowHeroineName = false, isEnableLongClick = true;

    [Authored] public ItemIcon Icon { get; } = null!;

    public InventoryData? Data { get; private set; }

    public Action<ListElementInfo>? OnClick { get; set; }

    public Action<ListElementInfo>? OnLongClick { get; set; }

    /// <summary>Shows a unit without any mark. Null leaves the cell as it is.</summary>
    public void SetData(InventoryData? unit)
    {
        if (unit is null)
            return;
        Data = unit;
        Icon.ShowUnit(unit);
        Icon.SetDisable(false);
        Icon.LongClick = isEnableLongClick ? _ => OnLongClick?.Invoke(this) : null;
        if (isShowHeroineName)
            Icon.SetHeroineName(NameOf(unit));
    }

    public void Click() => OnClick?.Invoke(this);

    public void ChangeInfo(SortCategory category) => Icon.ShowSortValue(Data, category);

    /// <summary>
    /// Marks a weapon that is equipped. The mark replaces the sign of the weapon's type, which has the same corner.
    /// </summary>
    public void SetEquipMark()
    {
        if (Data is WeaponData { Is_Equip: true })
            Icon.SetEquip(null, immediate: true);
    }

    public void SetSelectedGlow(bool key) => Icon.SetSelected(key);

    public void SetUnselectable(bool key, string? reason = null) => Icon.SetDisable(key, reason);

    /// <summary>For a character her heroine's name, for a card its own.</summary>
    static string NameOf(InventoryData unit) => unit switch
    {
        CharacterData character => HeroineUtility.GetPersonalName(character.Heroine_ID),
        CardData card => card.Card_Name,
        _ => ""
    };

    protected override void OnCreate() => Icon.Button?.Clicked.Subscribe(_ => Click()).AddTo(this);
}
