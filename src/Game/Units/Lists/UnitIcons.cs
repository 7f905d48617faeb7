using static Nerith.UI.SortUtility;

namespace Nerith.UI;

/// <summary>Shows units on icons, with the value by which their list is sorted.</summary>
public static class UnitIcons
{
    /// <summary>Shows a character, a card or a weapon on an icon that may have shown another kind before.</summary>
    public static void ShowUnit(this ItemIcon icon, InventoryData unit)
    {
        icon.SetItemType(ItemIconType.Item);
        if (unit is CharacterData character)
            icon.SetItem(character);
        else if (unit is CardData card)
            icon.SetItem(card);
        else
            icon.SetItem(unit as WeaponData);
    }

    /// <summary>
    /// Shows the value by which the list is sorted. For keys that the icon shows anyway, it is the level.
    /// </summary>
    public static void ShowSortValue(this ItemIcon icon, InventoryData? unit, SortCategory key)
    {
        var character = unit as CharacterData;
        var card = unit as CardData;
        var weapon = unit as WeaponData;
        switch (key)
        {
            case SortCategory.ID or SortCategory.Lv or SortCategory.Rarity or SortCategory.Element
                or SortCategory.GetTime or SortCategory.PossessionNum:
                icon.DisableStatusParameter();
                icon.DisableWeaponType();
                icon.SetLevel(character?.Level ?? card?.Level ?? weapon?.Level ?? 0, immediate: true);
                break;
            case SortCategory.LimitBreak when card is not null:
                icon.SetLimitBreak(card.Limit_Break_Times, immediate: true);
                break;
            case SortCategory.WeaponType:
                icon.SetWeaponType(character?.WeaponType ?? weapon?.WeaponType ?? eWeaponType.None, immediate: true);
                break;
            case SortCategory.SkillType:
                var skill = character?.MainSkill ?? card?.Ability;
                icon.SetSkillType(skill is null ? " - " : CharaMenuUtility.GetSkillCategoryEnglishText(skill.SkillCategory),
                    immediate: true);
                break;
            case SortCategory.EventEffect:
                icon.SetSpecialRate(character?.SpecialEventRate ?? card?.SpecialEventRate ?? 0, immediate: true);
                break;
            case var _ when StatusOf(key) is { } status:
                icon.SetStatusParameter((int)((unit as IUnit)?.Block.GetParam(status) ?? 0), immediate: true);
                break;
        }
    }
}
