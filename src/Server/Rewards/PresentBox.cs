using Nerith.Api.Presentbox;

namespace Nerith.Server;

/// <summary>A player's presents. They never expire.</summary>
[State("presents")]
sealed class PresentBox
{
    /// <summary>The oldest first.</summary>
    public List<Present> Waiting { get; set; } = [];

    /// <summary>
    /// The presents that the player has taken lately, newest first, each with the time of its taking.
    /// </summary>
    public List<Present> History { get; set; } = [];

    public int LastId { get; set; }
}

public sealed record PresentSent(Present Present) : Announcement;

public sealed record PresentsReceived(IReadOnlyList<Present> Presents) : Announcement;

static class Presents
{
    const int PageSize = 20, Remembered = 100;

    /// <param name="reasonId">The id of the row that the reason names, such as a mission's.</param>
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

    /// <summary>
    /// Receives the presents with these ids, or all if there are none. An id that is not in the box brings nothing.
    /// </summary>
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
        answer.NotReceiveType = (received.Count, answer.NotReceiveCnt) switch
        {
            (0, _) => (int)eNotReceiveType.AllNotReceived,
            (_, > 0) => (int)eNotReceiveType.PartNotReceived,
            _ => (int)eNotReceiveType.AllReceived
        };
        answer.PresentList.Add(box.Page(request.Page));
        answer.PresentFirstPageList.Add(box.Page(1));
        answer.PresentCnt = box.Waiting.Count;
        return answer;
    }

    /// <summary>
    /// Gives the player as much of a present as there is room for, and returns that share. The rest stays in the box.
    /// </summary>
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

    /// <summary>
    /// A page of presents, counted from 1. Beyond either end it is the nearest page, as the last may just have been
    /// emptied.
    /// </summary>
    static Present[] Page(IEnumerable<Present> presents, int page) =>
        presents.Chunk(PageSize).Take(Math.Max(page, 1)).LastOrDefault([]);
}
