namespace Nerith.UI;

/// <summary>The quests of one dungeon.</summary>
public sealed partial class DungeonQuestSelectView : UIView
{
    public void DirectOpenQuestInfo(Action? opened) => opened?.Invoke();

    /// <summary>The name of the dungeon that the player is in; empty outside.</summary>
    public static string GetDungeonName() => ResumeSettings.Instance.dungeonType.Value switch
    {
        ResumeSettings.DungeonType.Exp => "経験値クエスト",
        ResumeSettings.DungeonType.Weapon => "武器強化クエスト",
        ResumeSettings.DungeonType.Ether => "Lumeクエスト",
        ResumeSettings.DungeonType.Heart => "ハートクエスト",
        _ => ""
    };
}
