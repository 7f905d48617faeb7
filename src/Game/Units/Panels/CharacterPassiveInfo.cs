/*
 * Fills the passive slots from a character and marks each one open, locked or next by her rarity.
 * SetInfo stores the rarity before it calls SetNextGlowStar, which reads it, so the glow can be
 * switched later without the character. PassiveSlot draws its passive or a placeholder, while its
 * owner sets the Gray switch.
 */
namespace Nerith.UI;

/// <summary>A character's five passives; each of her stars opens one.</summary>
public sealed class CharacterPassiveInfo : Component
{
    const SwitchMode Open = SwitchMode.PatternA, Locked = SwitchMode.PatternB, Next = SwitchMode.PatternC;

    [Authored] readonly CharaStarManager? star = null;
    [Authored] readonly List<PassiveSlot> slots = [];
    int rarity;

    public void SetInfo(CharacterData? character)
    {
        foreach (var (index, slot) in slots.Index())
            slot.Show(character?.GetPassive(index));
        rarity = character?.Rare ?? 0;
        star?.SetRarity(rarity);
        SetNextGlowStar(false);
    }

    public void SetInfo(MCharacter row) => SetInfo(new CharacterData(row.Id, rare: row.Rare));

    /// <summary>Highlights the character's next star and the passive that it opens, or ends that.</summary>
    public void SetNextGlowStar(bool isGlowing)
    {
        if (isGlowing)
            star?.ShowGlowNextStar();
        else
            star?.HideGlowNextStar();
        foreach (var (index, slot) in slots.Index())
            {
            // With rarity 3, slots 0 to 2 are open, slot 3 is Next while glowing and Locked
            // otherwise, and slot 4 stays Locked. Once rarity reaches the slot count, no slot is
            // Next.
            var closed = isGlowing && index == rarity ? Next : Locked;
            slot.Gray.SetMode(index < rarity ? Open : closed);
        }
    }
}

/// <summary>One passive. Holding its icon tells what it does.</summary>
public sealed class PassiveSlot : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text description = null!;
    [Authored] readonly Text? effectText = null;

    [Authored] public UISwitch Gray { get; } = null!;

    public void Show(MPassive? passive)
    {
        description.Value = passive?.Name ?? " - ";
        effectText?.Value = passive?.Description ?? "";
        if (passive is null)
            icon.Clear();
        else
            icon.ShowBare(ItemIconType.PassiveSkill, passive.Id);
    }
}
