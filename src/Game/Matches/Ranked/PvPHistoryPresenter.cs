using Nerith.Api.DataUserRank;
using Nerith.Battle;

namespace Nerith.UI;

/// <summary>The player's latest matches, those of the defence deck included, and the received cheers.</summary>
public sealed class PvPHistoryPresenter : UIPresenter<PvPHistoryPresenter.Context>
{
    const int MAX_DISP_HISTORY_NUM = 28, MAX_DISP_YELL_NUM = 10;

    public sealed record Context(IReadOnlyList<RankHistory> RankHistoryList, IReadOnlyList<YellData> YellDataList);

    [Authored] readonly ToggleGroupEx tabs = null!;
    [Authored] readonly Toggle historyToggle = null!;
    [Authored] readonly CellList history = null!, cheers = null!;
    [Authored] readonly Scenode nodata = null!;
    [Authored] readonly Text noneText = null!;

    Context context = null!;

    protected override void OnAwake(Context data)
    {
        context = data;
        var matches = data.RankHistoryList.OrderByDescending(static match => match.ResultAt).Take(MAX_DISP_HISTORY_NUM)
            .ToList();
        var received = data.YellDataList.Take(MAX_DISP_YELL_NUM).ToList();
        history.Show<PvPHistoryData>(matches.Count, (row, index) => row.Set(matches[index]));
        cheers.Show<YellObject>(received.Count, (row, index) => row.Set(received[index]));
        tabs.OnChange += _ => CreateList();
        CreateList();
    }

    void CreateList()
    {
        var isHistory = historyToggle.IsOn;
        history.Node.ActiveSelf = isHistory;
        cheers.Node.ActiveSelf = !isHistory;
        nodata.ActiveSelf = isHistory ? context.RankHistoryList.Count == 0 : context.YellDataList.Count == 0;
        noneText.Value = isHistory ? "対戦履歴はありません" : "まだエールは届いていません";
    }
}

/// <summary>A past match: the opponent, the result, and how long ago it was.</summary>
public sealed class PvPHistoryData : Component
{
    const int UnknownCharacter = 1;

    [Authored] readonly ItemIcon characterIcon = null!;
    [Authored] readonly TextEx playerNameText = null!;
    [Authored] readonly Text playerTitleText = null!, heroineLevelText = null!, rankNumText = null!;
    [Authored] readonly Text passedDayAfterBattle = null!;
    [Authored] readonly UISwitch winLoseColorUISwitch = null!;
    [Authored] readonly Scenode bountyChallengeTextObject = null!;

    string followCode = "";

    /// <summary>
    /// How long ago a match was, in whole days, hours or minutes. A negative time counts as 0 minutes.
    /// </summary>
    public static string ElapsedText(TimeSpan elapsed) => elapsed switch
    {
        { TotalDays: >= 1 } => $"{(int)elapsed.TotalDays}日前",
        { TotalHours: >= 1 } => $"{(int)elapsed.TotalHours}時間前",
        _ => $"{Math.Max((int)elapsed.TotalMinutes, 0)}分前"
    };

    public void Set(RankHistory match)
    {
        followCode = match.FollowCode;
        characterIcon.SetItem(MasterData.GetMCharacter(match.CharacterId) ?? MasterData.GetMCharacter(UnknownCharacter));
        characterIcon.DisableLevel();
        playerNameText.SetLiteral(match.Name);
        playerTitleText.Value = PlayerUtility.GetTitleString(match.TitleId);
        heroineLevelText.Value = $"{match.Level}";
        rankNumText.Value = $"{match.Rank}";
        passedDayAfterBattle.Value = ElapsedText(TimeEx.NowDateTime - TimeEx.UnixTimeToDateTime(match.ResultAt));
        winLoseColorUISwitch.SetMode(match.Result == (int)BattleEndType.Win ? SwitchMode.PatternA : SwitchMode.PatternB);
        bountyChallengeTextObject.ActiveSelf = match.PvpType == (int)PvPType.BountyChallenge;
    }

    void Click() => FriendProfilePresenter.Visit(followCode).Subscribe().AddTo(this);
}

/// <summary>A cheer with its sender.</summary>
public sealed class YellObject : Component
{
    [Authored] readonly StampIcon stamp = null!;
    [Authored] readonly TextEx playerNameText = null!;
    [Authored] readonly Text titleText = null!, sendDayText = null!;

    string followCode = "";

    public void Set(YellData cheer)
    {
        followCode = cheer.FollowCode;
        stamp.SetStamp(cheer.StampId);
        playerNameText.SetLiteral(cheer.UserName);
        titleText.Value = PlayerUtility.GetTitleString(cheer.TitleId);
        sendDayText.Value = $"{cheer.ReceiveDateTime:yyyy/MM/dd}";
    }

    void Click() => FriendProfilePresenter.Visit(followCode).Subscribe().AddTo(this);
}
