using Nerith.Api.DataUserMission;
using Nerith.Server;
using static Nerith.General.eMissionCategory;

[assembly: RecordKind<MissionData>(nameof(MissionData.UserMissionId))]

namespace Nerith.Server;

/// <summary>A round of an event is over for the player, perhaps long ago. The start names the round.</summary>
public sealed record EventRoundEnded(int EventId, string StartAt) : Announcement;

/// <summary>
/// Where a player stands in the missions that run now: one record for each chain, under the chain's number. A record
/// shows no more than its step asks for, so a cleared one rests and is told to the game only once; the full counts are
/// kept beside it.
/// </summary>
sealed class MissionBook
{
    readonly Player player;
    readonly MissionLog log;
    readonly Records<MissionData> records;
    readonly List<MMission> running;

    MissionBook(Player player, Dictionary<int, string> rounds)
    {
        this.player = player;
        log = player.State<MissionLog>();
        records = player.All<MissionData>();
        running = [.. player.Realm.Master.Rows<MMission>()
            .Where(row => row.EventId == 0 || rounds.ContainsKey(row.EventId))];
    }

    /// <summary>
    /// Brings the missions up to today: ends the rounds of events that are over, begins the new day's and week's
    /// chains, and counts the login.
    /// </summary>
    public static MissionBook BringUpToDate(Player player)
    {
        var rounds = player.Realm.Events.ToDictionary(static row => row.Id, static row => row.StartAt);
        var book = new MissionBook(player, rounds);
        book.TurnRounds(rounds);
        book.TurnDay();
        return book;
    }

    /// <summary>The player's step in every chain.</summary>
    public IEnumerable<(MMission Row, MissionData Record)> Steps =>
        from row in running
        let record = records[row.GroupNo]
        where record.MissionId == row.Id
        select (row, record);

    public void Count(eMissionCategory task, int times, int subject)
    {
        foreach (var (row, _) in Steps)
            if (row.Task == task && (row.Subject == 0 || row.Subject == subject))
                log.Counts[row.GroupNo] = (int)Math.Min((long)log.Counts.GetValueOrDefault(row.GroupNo) + times,
                    int.MaxValue);
    }

    /// <summary>
    /// Writes the progress into the player's records. What is cleared stays so; a locked panel counts unseen.
    /// </summary>
    public MissionBook Review()
    {
        foreach (var (row, record) in Steps.Where(step => step.Record.IsClear == 0 && !IsLocked(step.Row)))
        {
            record.Value = Math.Min(Progress(row), row.Aim);
            if (record.Value < row.Aim)
                continue;
            record.IsClear = 1;
            record.CompleteAt = player.Realm.NowText;
        }
        return this;
    }

    /// <summary>Hands out the reward of a cleared step, and moves its chain on.</summary>
    public void Receive(MMission row)
    {
        var record = records[row.GroupNo];
        if (row.NextMissionId == 0)
            record.IsReceipt = 1;
        else
            Enter(record, row.NextMissionId);
        player.Give(row.Reward);
        player.GainTierXp(row.RewardTierXp);
        Review();
    }

    void TurnRounds(Dictionary<int, string> rounds)
    {
        var ended = log.Rounds.Except(rounds).ToList();
        log.Rounds = rounds;
        foreach (var (eventId, startAt) in ended)
            EndRound(eventId, startAt);
    }

    /// <summary>Begins the chains that are new to the player, today or this week, and counts the login.</summary>
    void TurnDay()
    {
        var today = player.Realm.Today;
        var isNewDay = player.Realm.IsNewDay(log.Day);
        var isNewWeek = isNewDay && GameCalendar.WeekOf(today) != GameCalendar.WeekOf(log.Day);
        foreach (var first in running.DistinctBy(static row => row.GroupNo))
            if (records.Find(first.GroupNo) is null
                || first.Set == eMissionType.Daily && isNewDay || first.Set == eMissionType.Weekly && isNewWeek)
                Begin(first);
        if (!isNewDay)
            return;
        log.Day = today;
        player.User.LoginDays++;
        Count(Login, times: 1, subject: 0);
    }

    static void Enter(MissionData record, int step)
    {
        record.MissionId = step;
        record.Value = 0;
        record.IsClear = 0;
        record.IsReceipt = 0;
        record.CompleteAt = "";
    }

    void Begin(MMission first)
    {
        log.Counts.Remove(first.GroupNo);
        var chain = first.GroupNo;
        Enter(records.Find(chain) ?? records.Add(new() { UserMissionId = chain, MissionGroupNo = chain }), first.Id);
    }

    /// <summary>
    /// Sends the rewards that were earned and not taken as presents, and readies the event's missions for its next
    /// round.
    /// </summary>
    void EndRound(int eventId, string startAt)
    {
        var rows = player.Realm.Master.Rows<MMission>().Where(row => row.EventId == eventId).ToList();
        var earned = rows.Where(row =>
            records.Find(row.GroupNo) is { IsReceivable: true } record && record.MissionId == row.Id);
        foreach (var row in earned)
            player.SendPresent((eRewardTypes)row.RewardType, row.RewardId, row.RewardQuantity,
                ePresentReasonType.MissionClear, row.Id);
        foreach (var first in rows.DistinctBy(static row => row.GroupNo))
            Begin(first);
        player.Raise(new EventRoundEnded(eventId, startAt));
    }

    /// <summary>A beginner's panel opens with the prize of the one before.</summary>
    bool IsLocked(MMission row) => row.Set == eMissionType.Beginer && running.Exists(prize =>
        prize is { Set: eMissionType.Beginer, Task: PanelComplete }
            && prize.PanelNo < row.PanelNo && records[prize.GroupNo].IsReceipt == 0);

    int Progress(MMission row) => row.Task switch
    {
        ArrivalPlayerLevel => player.User.Level,
        ArrivalRankPvP => player.User.HighestRank,
        ArrivalEventPoint => player.EventPoints(row.EventId),
        ArrivalCountCard => player.Cards.Count,
        HaveCard => player.Cards.Count(card => card.CardId == row.Param1),
        ArrivalLevelCard => player.Cards.Count(card => card.Level >= row.Param1),
        ArrivalCardSkill => player.Cards.Count(card => card.SkillLevel >= row.Param1),
        BreakthroughCard => player.Cards.Count(static card => card.LimitBreakTimes > 0),
        HaveChara => player.Joined(row.Param1) is null ? 0 : 1,
        ArrivalLevelChara => player.Characters.Count(character => character.Level >= row.Param1),
        BreakthroughChara => player.Characters.Count(character =>
            character.Rare > player.Realm.Master.Find<MCharacter>(character.CharacterId)?.Rare),
        ClearMission or PanelComplete => running.Count(other => IsAskedForBy(row, other) && IsAchieved(other)),
        _ => log.Counts.GetValueOrDefault(row.GroupNo)
    };

    /// <summary>Whether a mission about missions counts another one: those of its own tab or panel.</summary>
    static bool IsAskedForBy(MMission row, MMission other) =>
        (other.Type, other.EventId, other.PanelNo) == (row.Type, row.EventId, row.PanelNo)
            && other.Task is not (ClearMission or PanelComplete);

    /// <summary>Whether a mission is achieved. It may be a later step of its chain, whose turn has not come.</summary>
    bool IsAchieved(MMission row) =>
        records[row.GroupNo] is { IsClear: 1 } record && record.MissionId == row.Id || Progress(row) >= row.Aim;
}

[State("missions")]
sealed class MissionLog
{
    /// <summary>The last day on which the player has played.</summary>
    public int Day { get; set; }

    /// <summary>How often the player has done what a chain asks for, since it began.</summary>
    public Dictionary<int, int> Counts { get; set; } = [];

    /// <summary>The event whose missions the player has looked at last.</summary>
    public int ShownEvent { get; set; }

    /// <summary>The events that ran when the player last played, each with the start of that round.</summary>
    public Dictionary<int, string> Rounds { get; set; } = [];
}
