namespace Nerith.General;

public static class QuestUtility
{
    /// <summary>Stops the quest that repeats by itself.</summary>
    public static void EndAutoQuest() => NotBuilt.Yet("quests that repeat by themselves");
}
