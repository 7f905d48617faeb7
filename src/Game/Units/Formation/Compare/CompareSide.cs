namespace Nerith.UI;

/// <summary>One half of a comparison. Its template has only the panels that its kind of unit needs.</summary>
public sealed class CompareSide : Component
{
    [Authored] readonly FormationCommonItemInfo itemInfo = null!;
    [Authored] readonly StatusInfo? statusInfo = null;
    [Authored] readonly SkillInfo? skillInfo = null;
    [Authored] readonly WeaponStatusInfo? weaponStatusInfo = null;

    public void Set(CharacterData character)
    {
        itemInfo.SetItemInfo(character);
        statusInfo?.Set(character, isAssist: false);
        skillInfo?.SetSkillInfo(character.MCharacter is null ? null : character.MainSkill);
    }

    public void Set(CardData card)
    {
        itemInfo.SetItemInfo(card);
        statusInfo?.Set(card);
        skillInfo?.SetSkillInfo(card.MCard is null ? null : card.Ability);
    }

    public void Set(WeaponData weapon)
    {
        itemInfo.SetItemInfo(weapon);
        weaponStatusInfo?.Set(weapon);
    }
}
