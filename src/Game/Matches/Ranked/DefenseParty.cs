using Nerith.Quests;

namespace Nerith.UI;

/// <summary>Shows the deck that other players fight. A tap opens the screen on which the player changes it.</summary>
public sealed class DefenseParty : Component
{
    [Authored] readonly List<ItemIcon> playerInfoList = [];
    [Authored] readonly Text defenseTotalPowerText = null!;

    static ResumeSettings Resume => ResumeSettings.Instance;

    protected override void OnCreate() => Show(CharaMenuUtility.DeckPower(Resume.PvPDefenseDeckId.Value));

    void Show(int power)
    {
        Matches.DefensePower = power;
        Resume.SaveToPlayerPrefs();
        defenseTotalPowerText.Value = $"{power}";
        var rows = LocalUser.Instance.GetDeckCharactersByNumber(Resume.PvPDefenseDeckId.Value);
        foreach (var (icon, row) in playerInfoList.Zip(rows))
            icon.SetItem(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.CharacterId));
    }

    void Click()
    {
        if (MainCanvas.AddPvPDefenseDeckView() is PvPDefenseDeckView deck)
            deck.AddCloseBeforCallback = () => Show(deck.TotalPower);
    }
}
