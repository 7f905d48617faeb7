using Nerith.Master;

namespace Nerith.Server;

/// <summary>A place on the map of a chapter or an event.</summary>
public abstract class StoryQuest(MasterTables master, BattleCategory category, int id) : Quest(master, category, id)
{
    /// <summary>Whether it is the last quest that has been released.</summary>
    public bool IsLast => Row.IsLast == 1;

    public override int Stamina => Row.NeedStamina;
    public override MBattle? Battle => Master.Find<MBattle>(Row.BattleId);
    public override int TierXp => Row.RewardTierXp;
    protected override int FirstRewardId => Row.FirstRewardId;
    protected abstract IStoryQuestColumns Row { get; }
}

public sealed class MainStoryQuest(MasterTables master, MMainStoryQuest row)
    : StoryQuest(master, BattleCategory.MainQuest, row.Id)
{
    public bool IsHard => row.IsHard == 1;
    public override eEventTypes DropCampaign => eEventTypes.MainQuestDropBonus;
    protected override IStoryQuestColumns Row => row;

    /// <summary>
    /// The first quest is always open; every other opens when one of its predecessors is cleared. A quest also stays
    /// open if the player has started a later one, so that quests inserted by an update don't block the way.
    /// </summary>
    public override bool IsOpenTo(Player player)
    {
        var story = Master.Story();
        var openers = story.OpenersOf(row).ToList();
        return openers.Count == 0
            || openers.Exists(opener => player.HasCleared(Category, opener.Id))
            || story.Behind(row).Prepend(row).Any(later => player.HasStarted(Category, later.Id));
    }

    public override bool HasTryLeft(Player player) => !IsHard || player.User.HardQuestRights > 0;

    public override void SpendTry(Player player)
    {
        if (IsHard)
            player.User.HardQuestRights = Math.Max(0, player.User.HardQuestRights - 1);
    }
}

public sealed class EventStoryQuest(MasterTables master, MEventStoryQuest row)
    : StoryQuest(master, BattleCategory.EventQuest, row.Id)
{
    public override int EventId => row.EventId;
    protected override IStoryQuestColumns Row => row;

    public override bool IsOpenTo(Player player) =>
        Master.Find<MEvent>(EventId) is { } held && player.Realm.IsWithin(held.StartAt, held.EndAt)
        // The points begin anew with each round; what they have opened stays open.
        && (player.EventPoints(EventId) >= row.OpenEventPoint || player.ProgressIn(this) is not null)
        && (row.IsInitialOpen == 1 || Master.Rows<MEventStoryQuest>()
            .Any(opener => opener.NextOpenQuestIdsArray.Contains(Id) && player.HasCleared(Category, opener.Id)));
}
