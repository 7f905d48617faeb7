namespace Nerith.UI;

/// <summary>The player's points and medals of an event, and how far its next reward is.</summary>
public sealed class EventPurse : Component
{
    [Authored] readonly Text eventPointNumText = null!, eventMedalNumText = null!, nextRewardPointText = null!;
    [Authored] readonly ItemIcon nextRewardIcon = null!;

    public int Points { get; private set; }

    /// <param name="ladder">The point rewards, from the lowest points up.</param>
    public void Show(int eventId, IEnumerable<PointReward> ladder)
    {
        var status = LocalUser.Instance.EventStatusList.LastOrDefault(status => status.EventId == eventId);
        Points = status?.EventPoint ?? Points;
        eventPointNumText.Value = $"{Points:#,0}";
        eventMedalNumText.Value = $"{status?.EventCurrency ?? 0:#,0}";
        var next = ladder.FirstOrDefault(reward => reward.EventPoint > Points);
        nextRewardPointText.Value = next is null ? "-" : $"{next.EventPoint - Points:#,0}";
        nextRewardIcon.Node.ActiveSelf = next is not null;
        if (next is not null)
            nextRewardIcon.SetItem(next.Reward);
    }
}
