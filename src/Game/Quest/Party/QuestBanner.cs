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
        var resume = ResumeSettings.Instance;
        questTitleText.Value = name;
        stageWord.Value = QuestKind.Current.NumberWord;
        stageNumText.Value = $"{number:D2}";
        stageWord.Node.ActiveSelf = stageNumText.Node.ActiveSelf = number >= 0;

        var isNormal = resume.WorldMapDifficulty.Value == 0;
        difficultyPartitionObject.Node.ActiveSelf = QuestKind.Current is MainStory;
        difficultyPartitionObject.Style = isNormal ? "ribbon" : "ribbonAlert";
        difficultyText.Value = isNormal ? Word.QUEST_DIFFICULTY_NORMAL : Word.QUEST_DIFFICULTY_HARD;
        if (placeImageId is { } place)
            questImage.SetItem(place);
    }
}
