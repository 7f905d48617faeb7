/*
 * Builds one entry for each pair of a heroine's place and a story level, and shows each in a cell.
 * The cell takes its title, rank and lock from its DateStory, which looks up the player's level at
 * the place, and a tap hands over to DateStory.Play.
 */
namespace Nerith.UI;

/// <summary>Lists the level stories of a heroine's places. Those already unlocked can be replayed.</summary>
public sealed class DateScenarioPresenter : UIPresenter<DateScenarioArgument>
{
    [Authored] readonly CellList list = null!;

    protected override void OnAwake(DateScenarioArgument data)
    {
        // Levels ascend within each place, and locked stories are listed too: 3 places with 4
        // story levels would give 12 cells.
        var stories = (
            from row in MasterData.GetMDatingAll()
            where row.HeroineId == data.MHeroine.Id
            from mean in Enum.GetValues<DateTabMean>()
            where mean >= DateTabMean.RankUpEvent1to2
            select new DateStory(new(row), mean)).ToList();
        list.Show<DateScenarioElement>(stories.Count, (cell, index) => cell.SetUp(stories[index]));
    }
}

public sealed record DateScenarioArgument(MHeroine MHeroine);

public sealed class DateScenarioElement : Component
{
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly TextEx text = null!, title = null!;
    [Authored] readonly ItemIcon thumbnail = null!;
    [Authored] readonly Scenode lockIcon = null!;

    DateStory story = null!;

    public bool IsInteractable => story.IsOpen;

    public void SetUp(DateStory shown)
    {
        story = shown;
        thumbnail.ShowBare(ItemIconType.DatingThumbnail, story.Outing.DatingSpotId);
        text.Value = string.Format(Word.DATING_SCENARIO_REPLAY, story.SpotName, story.Rank);
        title.Value = story.Title;
        lockIcon.ActiveSelf = !IsInteractable;
        // Play answers a tap on a locked story with the condition for unlocking it, so here only
        // the colour changes.
        if (IsInteractable)
            button.SetOriginalColor();
        else
            button.SetDisabledColor();
    }

    void Click() => story.Play().Subscribe().AddTo(this);
}
