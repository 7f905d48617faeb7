namespace Nerith.General;

public static class QuestUtility
{
    /// <summary>Stops the quest that repeats by itself.</summary>
    public static void EndAutoQuest() => NotBuilt.Yet("quests that repeat by themselves");

    public static void PlayQuestPortalBGM() => NotBuilt.Yet("the music of the quest portal");

    /// <summary>Whether goods are a present for an outing.</summary>
    public static bool Match(Api.Shop.Goods goods) => NotBuilt.Yet("the goods for outings", false);
}
