using Nerith.Api.DataUserMission;
using Nerith.Api.Mission;

namespace Nerith.Server;

/// <summary>The lists of missions, and their rewards.</summary>
static class Missions
{
    /// <summary>Ends the rounds of events that have passed since the player last played.</summary>
    public static void TurnRounds(this Player player) => MissionBook.BringUpToDate(player);

    public static MissionBook ReviewMissions(this Player player) => MissionBook.BringUpToDate(player).Review();

    /// <param name="subject">The quest, character or the like with which it was done. Some missions count only one of
    /// them.</param>
    public static void CountDeed(this Player player, eMissionCategory task, int times = 1, int subject = 0)
    {
        var book = MissionBook.BringUpToDate(player);
        book.Count(task, times, subject);
        book.Review();
    }

    [Operation("api/mission/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        if (request.EventId != 0)
            player.State<MissionLog>().ShownEvent = request.EventId;
        return new() { MissionList = { player.ReviewMissions().OfScreen(request.IsBeginner, request.EventId) } };
    }

    [Operation("api/mission/receive")]
    static ResponseReceive Receive(Player player, RequestReceive request)
    {
        var book = player.ReviewMissions();
        var row = book.Receivable().FirstOrDefault(row => row.GroupNo == request.UserMissionId)
            ?? throw NothingToReceive();
        book.Receive(row);
        return player.Receipt<ResponseReceive>(book, row);
    }

    /// <summary>
    /// Hands out all rewards of a tab or panel, also those of a chain's later steps and of missions that the rewards
    /// themselves clear. The request does not name the event of a panel, and several run at once: it is the one
    /// whose missions the player looks at.
    /// </summary>
    [Operation("api/mission/all_receive")]
    static ResponseAllReceive ReceiveAll(Player player, RequestAllReceive request)
    {
        var book = player.ReviewMissions();
        var eventId = request.TabType >= (int)eMissionType.low ? player.State<MissionLog>().ShownEvent : 0;
        var due = book.Receivable()
            .Where(row => (row.Type, row.PanelNo, row.EventId) == (request.TabType, request.PanelNo, eventId));
        var first = due.FirstOrDefault() ?? throw NothingToReceive();
        while (due.FirstOrDefault() is { } row)
            book.Receive(row);
        return player.Receipt<ResponseAllReceive>(book, first);
    }

    [Listener]
    static void Report(Player player, CameHome news)
    {
        var book = player.ReviewMissions();
        var home = news.Answer;
        var due = book.Receivable().ToList();
        home.ReceiveBeginnerMissionCount = due.Count(static row => row.Set == eMissionType.Beginer);
        // The home has no way to the raid's missions.
        home.ReceiveLimitedMissionCount = due.Count(row => row.EventId != 0 && !player.IsRaid(row.EventId));
        home.ReceiveMissionCount = due.Count(static row => row.EventId == 0) - home.ReceiveBeginnerMissionCount;
        home.IsDispBeginnerMission = book.OfScreen(isBeginner: true, 0).Any(static record => record.IsReceipt == 0)
            ? 1
            : 0;
    }

    static bool IsRaid(this Player player, int eventId) =>
        player.Realm.Events.Any(row => row.Id == eventId && row.Type == (int)eEventTypes.Tarsk);

    static IEnumerable<MMission> Receivable(this MissionBook book) =>
        from step in book.Steps where step.Record.IsReceivable select step.Row;

    static IEnumerable<MissionData> OfScreen(this MissionBook book, bool isBeginner, int eventId) =>
        from step in book.Steps
        where step.Row.Set == eMissionType.Beginer == isBeginner && step.Row.EventId == eventId
        select step.Record;

    /// <summary>Lists all missions of the screen on which one was received.</summary>
    static T Receipt<T>(this Player player, MissionBook book, MMission received)
        where T : Google.Protobuf.IMessage<T>, IMissionReceipt, new()
    {
        var answer = player.Answer<T>();
        answer.MissionList.Clear();
        answer.MissionList.Add(book.OfScreen(received.Set == eMissionType.Beginer, received.EventId));
        answer.TierRewardList.Add(player.TierRewards());
        answer.IsAddPresentBox = player.Announced<PresentSent>().Any();
        return answer;
    }

    static GameError NothingToReceive() => new(ErrorCode.InvalidInventoryOperation, "受け取れるミッション報酬がありません");
}
