using Nerith.Api.DataUserInventory;

namespace Nerith.General;

// Each of a heroine's characters that the player has is a costume of hers.
public static partial class HeroineUtility
{
    public static IEnumerable<TUserCharacterInventory> GetCostumes(int heroineId) =>
        LocalUser.Instance.GetTUserCharacterInventoryPossessAll()
            .Where(owned => MasterData.GetMCharacter(owned.CharacterId)?.HeroineId == heroineId);

    /// <summary>
    /// The costume that the player has chosen, else the heroine's first. Null for a heroine who has not joined.
    /// </summary>
    public static TUserCharacterInventory? GetWornCostume(int heroineId) =>
        LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId) is { DispUserCharacterId: var chosen }
            ? GetCostumes(heroineId).OrderByDescending(costume => costume.CharacterId == chosen).FirstOrDefault()
            : null;

    /// <summary>
    /// The character whose costume the given character's heroine wears. While she wears her first costume, it is the
    /// given character.
    /// </summary>
    public static int Dressed(int characterId) =>
        MasterData.GetMCharacter(characterId)?.HeroineId is { } heroineId && GetWornCostume(heroineId) is { } worn
        && worn.Id != GetCostumes(heroineId).First().Id
            ? worn.CharacterId
            : characterId;
}
