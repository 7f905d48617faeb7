namespace Nerith.UI;

/// <summary>The card of a party member: a character of the deck, or the one that another player lends.</summary>
public sealed class PartyMember : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text personalName = null!, powerText = null!;
    [Authored] readonly RarityGems gems = null!;
    [Authored] readonly Scenode UI_ICN_plus = null!;

    public ButtonEx Button => icon.Button!;

    /// <param name="bonusRate">In percent; 0 outside events.</param>
    public void Show(CharacterData? unit, int power, int bonusRate)
    {
        UI_ICN_plus.ActiveSelf = unit is null || unit.IsNull();
        icon.SetItem(unit?.MCharacter);
        if (UI_ICN_plus.ActiveSelf)
            return;
        icon.SetRank(unit!.Rare, immediate: true);
        icon.SetLevel(unit.Level, immediate: true);
        icon.SetSpecialRate(bonusRate, immediate: true);
        gems.Show(unit.Rare);
        personalName.Value = HeroineUtility.GetPersonalName(unit.Heroine_ID);
        powerText.Value = $"{power}";
    }

    /// <summary>Sets what holding the card does. Without it, holding does nothing.</summary>
    public void SetHoldAction(Action action) => icon.LongClick = _ => action();

    protected override void OnCreate() => icon.LongClick = null;
}
