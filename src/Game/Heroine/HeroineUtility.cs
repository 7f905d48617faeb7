namespace Nerith.General;

/// <summary>Names and facts of heroines.</summary>
public static partial class HeroineUtility
{
    public static string GetPersonalName(int heroineId) => MasterData.GetMHeroine(heroineId)?.PersonalName ?? "";

    /// <summary>Whether the player holds a story of hers that is still unread.</summary>
    public static bool HasNewScenario(int heroineId) =>
        LocalUser.Instance.GetTUserScenarioInventoryAll().Any(story => story.HeroineId == heroineId && story.WatchCnt == 0);
}
