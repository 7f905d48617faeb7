using Nerith.Api.Presentbox;

namespace Nerith.Server;

public sealed record PresentSent(Present Present) : Announcement;

/// <summary>What waits for a player to take it.</summary>
[State("presents")]
sealed class PresentBox
{
    /// <summary>The oldest first.</summary>
    public List<Present> Waiting { get; set; } = [];

    public int LastId { get; set; }
}

static partial class Presents
{
    /// <param name="reasonId">The row that the reason names, such as the mission.</param>
    public static void SendPresent(this Player player, eRewardTypes kind, int id, int quantity, ePresentReasonType reason, int reasonId = 0)
    {
        var box = player.State<PresentBox>();
        var present = new Present
        {
            Id = ++box.LastId, RewardList = new() { RewardType = (int)kind, RewardId = id, Quantity = quantity },
            ReceiveAt = player.Realm.NowText, ReasonType = (int)reason, ReasonId = reasonId
        };
        box.Waiting.Add(present);
        player.Raise(new PresentSent(present));
    }
}
