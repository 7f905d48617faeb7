using Nerith.Api.Presentbox;

namespace Nerith.Server;

/// <summary>What waits for a player to take it. It waits for ever.</summary>
[State("presents")]
sealed class PresentBox
{
    /// <summary>The oldest first.</summary>
    public List<Present> Waiting { get; set; } = [];

    /// <summary>What the player has taken lately, the newest first, each with the time of its taking.</summary>
    public List<Present> History { get; set; } = [];

    public int LastId { get; set; }
}

public sealed record PresentSent(Present Present) : Announcement;

public sealed record PresentsReceived(IReadOnlyList<Present> Presents) : Announcement;

static class Presents
{
    const int PageSize = 20, Remembered = 100;

    /// <param name="reasonId">The row that the reason names, such as the mission.</param>
    public static void SendPresent(this Player player, eRewardTypes kind, int id, int quantity,
        ePresentReasonType reason, int reasonId = 0)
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

    [Operation("api/presentbox/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        var box = player.State<PresentBox>();
        return new() { PresentList = { box.Page(request.Page) }, PresentCnt = box.Waiting.Count };
    }

    [Operation("api/presentbox/history")]
    static ResponseHistory History(Player player, RequestHistory request)
    {
        var history = player.State<PresentBox>().History;
        return new() { PresentList = { Page(history, request.Page) }, HistoryCnt = history.Count };
    }

    /// <summary>No ids mean all. An id that is not in the box, or no longer, brings nothing.</summary>
    [Operation("api/presentbox/receive")]
    static ResponseReceive Receive(Player player, RequestReceive request)
    {
        var box = player.State<PresentBox>();
        var wanted = box.Waiting.FindAll(present => request.IdList.Count == 0 || request.IdList.Contains(present.Id));
        var received = wanted.Select(present => Unpack(player, present)).OfType<Present>().ToList();
        box.Waiting.RemoveAll(static present => present.RewardList.Quantity == 0);
        box.History = [.. Enumerable.Reverse(received).Concat(box.History).Take(Remembered)];
        player.Raise(new PresentsReceived(received));

        var answer = player.Answer<ResponseReceive>();
        answer.PresentReceivedList.Add(received);
        answer.NotReceiveCnt = wanted.Count(static present => present.RewardList.Quantity > 0);
        answer.NotReceiveType = (int)(received.Count == 0 ? eNotReceiveType.AllNotReceived
            : answer.NotReceiveCnt > 0 ? eNotReceiveType.PartNotReceived
            : eNotReceiveType.AllReceived);
        answer.PresentList.Add(box.Page(request.Page));
        answer.PresentFirstPageList.Add(box.Page(1));
        answer.PresentCnt = box.Waiting.Count;
        return answer;
    }

    /// <summary>Gives the player as much of a present as there is room for, and tells that share; the rest stays in it.</summary>
    static Present? Unpack(Player player, Present present)
    {
        var reward = present.RewardList;
        var fitting = Math.Min(reward.Quantity, player.RoomFor((eRewardTypes)reward.RewardType, reward.RewardId));
        if (fitting == 0)
            return null;
        var share = present.Clone();
        share.RewardList.Quantity = fitting;
        share.ReceiveAt = player.Realm.NowText;
        reward.Quantity -= fitting;
        player.Give(share.RewardList);
        return share;
    }

    static Present[] Page(this PresentBox box, int page) => Page(Enumerable.Reverse(box.Waiting), page);

    /// <summary>Pages count from 1; beyond the ends stands the nearest, as the last may just have been emptied.</summary>
    static Present[] Page(IEnumerable<Present> presents, int page) =>
        presents.Chunk(PageSize).Take(Math.Max(page, 1)).LastOrDefault([]);
}
