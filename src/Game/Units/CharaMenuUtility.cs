namespace Nerith.UI;

public static class CharaMenuUtility
{
    /// <summary>The combat power of a party.</summary>
    public static int DeckPower(int deckNo) => NotBuilt.Yet("combat power", 0);
}
