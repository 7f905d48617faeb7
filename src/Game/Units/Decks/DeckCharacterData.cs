using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>A row of one of the player's own parties, summed up. It is made anew whenever it is needed.</summary>
public sealed class DeckCharacterData(Deck row) : DeckUnit(LocalUser.Instance.Units, row)
{
    public DeckCharacterData() : this(new Deck()) { }

    public int ID => 1;
    public int DeckNumber { get; } = row.DeckNo;
    public CharacterData CharacterData { get; } = new(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.CharacterId));
}
