using Nerith.UI;

namespace Nerith.Game.Tests.Quests;

public sealed class NewQuestTests
{
    [Theory]
    [InlineData(0, "1 3", true)]
    [InlineData(0, "1 2 3", false)]    // the player has seen it
    [InlineData(1, "1 3", false)]      // cleared without a visit to the map
    [InlineData(null, "1 3", false)]   // still closed
    [InlineData(0, null, false)]       // on the first visit nothing is announced
    public void A_quest_is_new_if_it_has_opened_since_the_last_visit(int? isCleared, string? lastListed, bool isNew) =>
        Assert.Equal(isNew, QuestStrip.HasOpened(2, isCleared, lastListed?.Split(' ').Select(int.Parse).ToHashSet()));
}
