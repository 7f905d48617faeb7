namespace Nerith.UI;

/// <summary>The badge on a small card that names the deck in which the card is.</summary>
public sealed class CharaCardThumbnail : Component
{
    [Authored] readonly Scenode equipObject = null!;
    [Authored] readonly Text deckNumText = null!;

    /// <param name="deckNum">0 for a card that is in none.</param>
    public void Set(int deckNum)
    {
        equipObject.ActiveSelf = deckNum > 0;
        deckNumText.Value = $"{deckNum}";
    }
}
