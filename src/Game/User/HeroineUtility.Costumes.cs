using Nerith.Api.DataUserInventory;

namespace Nerith.General;

// Each of a heroine's characters that the player has is a costume of hers.
public static partial class HeroineUtility
{
    public static IEnumerable<TUserCharacterInventory> GetCostumes(int heroineId) =>
        LocalUser.Instance.GetTUserCharacterInventoryPossessAll()
            .Where(owned => MasterData.GetMCharacter(owned.CharacterId)?.HeroineId == heroineId);

    /// <summary>The one that the player has chosen, failing that her first; none for a heroine who is not the player's.</summary>
    public static TUserCharacterInventory? GetWornCostume(int heroineId) =>
        LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId) is { DispUserCharacterId: var chosen }
            ? GetCostumes(heroineId).OrderByDescending(costume => costume.CharacterId == chosen).FirstOrDefault()
            : null;

    /// <summary>The costume into which a character's heroine has changed; the character herself while she wears her first.</summary>
    public static int Dressed(int characterId) =>
        MasterData.GetMCharacter(characterId)?.HeroineId is { } heroineId && GetWornCostume(heroineId) is { } worn
        && worn.Id != GetCostumes(heroineId).First().Id
            ? worn.CharacterId
            : characterId;
}
