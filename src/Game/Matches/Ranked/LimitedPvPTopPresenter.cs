using Nerith.Api.Pvp;
using Nerith.Home;
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.General.SoundDefine;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>The ranked event's main screen: the player's place and points, and the rivals.</summary>
public sealed class LimitedPvPTopPresenter : UIPresenter<LimitedPvPTopPresenter.Context>
{
    /// <summary>The server's answers. If they are empty, the screen fetches the data itself.</summary>
    public sealed record Context(ResponseTop Top, ResponseGetList Rivals, PvPType Type);

    [Authored] readonly LimitedPvPTopView view = null!;

    /// <summary>
    /// The running ranked event; null if it has ended, even if the server's last list of events still has it.
    /// </summary>
    static MEvent? Event => MasterData.GetMEvent(QuestUtility.GetOpenEventIdFromEventType(eEventTypes.PvP)) is { } row
        && QuestUtility.IsValidEvent(row.Id, TimeEx.NowDateTime) ? row : null;

    protected override void OnAwake(Context data)
    {
        SoundUtility.PlayBGM(eSoundIDs.bgm_0013_ev_10, SoundUtility.FADE);
        if (data.Top.UserData is null)
            API.PvPTop(isLimited: true).Answered(Merge).Subscribe().AddTo(this);
        Merge(data.Top);
        view.RivalList.Open(data.Rivals, data.Type);
        PvPUtility.TellBonuses(data.Top, "対戦相手からエールをもらいました。\n{0:#,0}枚\nPvPメダルを獲得しました！",
            "防衛成功\n{0}回\n防衛しました！\n{1:#,0}枚\nPvPメダルを獲得しました！", data.Top.ProtectBonus);
        view.WhenOpen(Welcome);
    }

    /// <summary>Explains the event on the player's first visit, and then shows how the last round has ended.</summary>
    void Welcome()
    {
        const TutorialFlag.Local_Flag explained = TutorialFlag.Local_Flag.LIMITED_RANK_FIRST;
        if (Event is { } running && TutorialFlag.Instance.GetFlagValue(explained) != running.Id)
            Explain(() =>
            {
                TutorialFlag.Instance.SaveFlag(explained, running.Id);
                RankingUtility.ShowLatestResult();
            });
        else
            RankingUtility.ShowLatestResult();
    }

    void Merge(ResponseTop top)
    {
        PvPUtility.Merge(top);
        view.SetUI(Event);
    }

    void OpenRewards() => MainCanvas.AddRankingRewardView(new(new(null, PvPUtility.EventStatus?.EventId ?? 0)));

    void OpenRanking() => MainCanvas.AddRankingView(new() { RankingType = RankingType.PvPEvent });

    void OpenHistory() => PvPUtility.OpenHistory(YellData.Received).Subscribe().AddTo(this);

    void ShowHelp() => Explain(closed: null);

    static void Explain(Action? closed) =>
        TutorialGuideCharaDialogs(TUTORIAL_GCSET_027_0, () => TutorialDialogs(MatchEvent, closed));
}

public sealed class LimitedPvPTopView : UIView
{
    [Authored] readonly HomeTopBanner eventBanner = null!;
    [Authored] readonly NewestCheer yellObject = null!;
    [Authored] readonly UISwitch rankImageSwitch = null!;
    [Authored] readonly List<RankRange> rankRanges = [];
    [Authored] readonly Text rankText = null!, currentEventPointText = null!, nextRewardPointText = null!;

    [Authored] public RivalList RivalList { get; } = null!;

    /// <summary>The first rival, and not the banner, which leads to this screen.</summary>
    public override Control? FirstControl => RivalList.First;

    /// <param name="running">The event; null if it has ended.</param>
    public void SetUI(MEvent? running)
    {
        var status = PvPUtility.EventStatus;
        // In this event the currency is the player's place.
        var rank = status?.EventCurrency ?? 0;
        var points = status?.EventPoint ?? 0;
        eventBanner.OnAwake(running);
        yellObject.Show(YellData.Received);
        rankText.Value = PvPUtility.GetRankText(rank);
        rankImageSwitch.SetMode(rankRanges.Find(range => range.Holds(rank))?.Mode ?? SwitchMode.PatternE);
        currentEventPointText.Value = $"{points}";
        nextRewardPointText.Value = $"{PointsToNextReward(status?.EventId ?? 0, points)}";
        RivalList.IsChallengable = running is not null;
    }

    /// <summary>The points that are missing for the next reward; 0 if all rewards are reached.</summary>
    static int PointsToNextReward(int eventId, int points)
    {
        var next = MasterData.Tables.RankPointRewardsOf(eventId).FirstOrDefault(row => row.EventPoint > points);
        return next is null ? 0 : next.EventPoint - points;
    }
}
