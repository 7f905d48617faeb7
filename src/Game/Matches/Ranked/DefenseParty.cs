/*
 * Shows the defense deck's power and characters on creation and again when the deck screen closes;
 * each time, the power is also stored in Matches.DefensePower and the settings are saved.
 */
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>Shows the deck that other players fight. A tap opens the screen on which the player changes it.</summary>
public sealed class DefenseParty : Component
{
    [Authored] readonly List<ItemIcon> playerInfoList = [];
    [Authored] readonly Text defenseTotalPowerText = null!;

    protected override void OnCreate() => Show(CharaMenuUtility.DeckPower(ChosenParty.DefenseDeckNo));

    void Show(int power)
    {
        Matches.DefensePower = power;
        ResumeSettings.Instance.SaveToPlayerPrefs();
        defenseTotalPowerText.Value = $"{power}";
        var rows = LocalUser.Instance.GetDeckCharactersByNumber(ChosenParty.DefenseDeckNo);
        // Zip stops at the shorter list, so the numbers of icons and deck rows may differ.
        foreach (var (icon, row) in playerInfoList.Zip(rows))
            icon.SetItem(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.CharacterId));
    }

    void Click()
    {
        // The type test also covers null, when no screen was opened.
        if (MainCanvas.AddPvPDefenseDeckView() is PvPDefenseDeckView deck)
            deck.BeforeClose += () => Show(deck.TotalPower);
    }
}
