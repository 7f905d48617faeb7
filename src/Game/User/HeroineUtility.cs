namespace Nerith.General;

/// <summary>Names and facts of heroines.</summary>
public static partial class HeroineUtility
{
    const string GoesOn = "つづき";

    public static string GetPersonalName(int heroineId) => MasterData.GetMHeroine(heroineId)?.PersonalName ?? "";

    /// <summary>
    /// The character in whose dress the player sees a heroine; her first, if none of hers has joined.
    /// </summary>
    public static MCharacter? GetDefaultHeroineCharacter(int heroineId) =>
        (GetWornCostume(heroineId) ?? GetCostumes(heroineId).FirstOrDefault()) is { } worn
            ? MasterData.GetMCharacter(worn.CharacterId)
            : MasterData.GetMCharacterAll().FirstOrDefault(row => row.HeroineId == heroineId);

    /// <summary>Whether the player holds a story of hers that is still unread.</summary>
    public static bool HasNewScenario(int heroineId) =>
        LocalUser.Instance.GetTUserScenarioInventoryAll()
            .Any(story => story.HeroineId == heroineId && story.WatchCnt == 0);

    /// <summary>
    /// What a badge says of her: that an outing or a story goes on, or that a story is new. Empty if there is nothing to say.
    /// </summary>
    public static string News(int heroineId) => ADV.Unfinished.IsOutingWith(heroineId) ? GoesOn : StoryNews(heroineId);

    /// <summary>The same for her stories alone.</summary>
    public static string StoryNews(int heroineId)
    {
        if (ADV.Unfinished.IsStoryOf(heroineId))
            return GoesOn;
        return HasNewScenario(heroineId) ? "NEW" : "";
    }

    /// <summary>Whether the player holds an unread story of a card.</summary>
    public static bool HasNewCardScenario(int cardId) => LocalUser.Instance.GetTUserScenarioInventoryAll()
        .Any(story => story.Type == (int)eScenarioType.Card && story.MasterId == cardId && story.WatchCnt == 0);
}
