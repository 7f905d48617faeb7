using Nerith.Quests;

namespace Nerith.UI;

/// <summary>A quest's number and name on the picture of its place.</summary>
public sealed class QuestBanner : Component
{
    [Authored] readonly ItemIcon questImage = null!;
    [Authored] readonly Text questTitleText = null!, stageNumText = null!, stageWord = null!, difficultyText = null!;
    [Authored] readonly Shape difficultyPartitionObject = null!;

    /// <param name="number">Below 0 for a quest that has none.</param>
    public void Show(string name, int number, int? placeImageId)
    {
        questTitleText.Value = name;
        stageWord.Value = QuestKind.Current.NumberWord;
        stageNumText.Value = $"{number:D2}";
        stageWord.Node.ActiveSelf = stageNumText.Node.ActiveSelf = number >= 0;

        var isHard = QuestKind.Current.IsHardMap == true;
        difficultyPartitionObject.Node.ActiveSelf = QuestKind.Current.IsHardMap is not null;
        difficultyPartitionObject.Style = isHard ? "ribbonAlert" : "ribbon";
        difficultyText.Value = isHard ? Word.QUEST_DIFFICULTY_HARD : Word.QUEST_DIFFICULTY_NORMAL;
        if (placeImageId is { } imageId)
            questImage.SetItem(imageId);
    }
}
