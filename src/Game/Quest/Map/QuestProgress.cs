namespace Nerith.UI;

/// <summary>How much of a map is cleared, as a gauge and in percent. It never rounds up, so only the whole is 100.00.</summary>
public sealed class QuestProgress : Component
{
    const int Whole = 10000;

    [Authored] readonly Text progressNumText = null!;
    [Authored] readonly SliderEx progressSlider = null!;

    public void SetProgress(int clearQuestCount, int chapterQuestCount)
    {
        var share = chapterQuestCount < 1 ? Whole : clearQuestCount * Whole / chapterQuestCount;
        progressNumText.Value = $"{share / 100}.{share % 100:D2}";
        progressSlider.Value = (float)share / Whole;
    }
}
