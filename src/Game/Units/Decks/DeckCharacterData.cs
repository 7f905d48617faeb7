using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>
/// The statuses and the power of one row of the player's own party. Nothing updates it: make a new one after a change.
/// </summary>
public sealed class DeckCharacterData(Deck row) : DeckUnit(LocalUser.Instance.Units, row)
{
    public DeckCharacterData() : this(new Deck()) { }

    public int ID => 1;
    public int DeckNumber { get; } = row.DeckNo;
    public CharacterData CharacterData { get; } =
        new(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.CharacterId));
}
