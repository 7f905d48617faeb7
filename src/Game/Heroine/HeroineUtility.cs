namespace Nerith.General;

/// <summary>Names and facts of heroines.</summary>
public static partial class HeroineUtility
{
    public static string GetPersonalName(int heroineId) => MasterData.GetMHeroine(heroineId)?.PersonalName ?? "";

    /// <summary>The character as whom the player shows her; failing that the first of hers that is owned, or that there is.</summary>
    public static MCharacter? GetDefaultHeroineCharacter(int heroineId)
    {
        var user = LocalUser.Instance;
        var shown = user.GetTUserHeroineInventoryByHeroineId(heroineId) is { DispUserCharacterId: var id }
            ? user.GetTUserCharacterInventoryByCharaId(id) ?? user.GetTUserCharacterInventory(id)
            : null;
        return user.GetTUserCharacterInventoryAll().Prepend(shown)
            .Select(static owned => owned is null ? null : MasterData.GetMCharacter(owned.CharacterId))
            .Concat(MasterData.GetMCharacterAll()).FirstOrDefault(row => row?.HeroineId == heroineId);
    }

    /// <summary>Whether the player holds a story of hers that is still unread.</summary>
    public static bool HasNewScenario(int heroineId) =>
        LocalUser.Instance.GetTUserScenarioInventoryAll().Any(story => story.HeroineId == heroineId && story.WatchCnt == 0);

    /// <summary>The same for a card.</summary>
    public static bool HasNewCardScenario(int cardId) => LocalUser.Instance.GetTUserScenarioInventoryAll()
        .Any(story => story.Type == (int)eScenarioType.Card && story.MasterId == cardId && story.WatchCnt == 0);
}
