using Nerith.Battle;

namespace Nerith.UI;

public sealed class PvPTopView : UIView
{
    [Authored] readonly Text rankText = null!, myBountyMoneyText = null!, rankMedalNumText = null!,
        defenseSucceedNumText = null!;
    [Authored] readonly PromotionCondition winNum = null!, continuousWinNum = null!;
    [Authored] readonly Scenode highestRankObject = null!;
    [Authored] readonly NewestCheer yellObject = null!;
    [Authored] readonly Scenode extraBountyChallenge = null!, regularChallenge = null!;
    [Authored] readonly Text battleNumRemainText = null!, battleNumMaxText = null!,
        extraBountyChallengeRemainNumText = null!;

    [Authored] public RivalList RivalList { get; } = null!;

    /// <summary>The first rival, and not the defence.</summary>
    public override Control? FirstControl => RivalList.First;

    static LocalUser User => LocalUser.Instance;

    public void SetUI()
    {
        SetRankMedalNumText();
        rankText.Value = $"{User.Rank.CurrentValue}";
        myBountyMoneyText.Value = $"{User.Bounty.CurrentValue:#,0}";
        defenseSucceedNumText.Value = $"{User.ProtectSuccess.CurrentValue:#,0}";
        yellObject.Show(YellData.Received);
        SetPromoteRankCondition();
    }

    public void SetRankMedalNumText() => rankMedalNumText.Value = $"{User.Medal.CurrentValue:#,0}";

    /// <summary>
    /// Updates the number of tickets, which grows while the screen is open. When a match for a high bounty is due, it
    /// costs no ticket.
    /// </summary>
    public void UpdateTicket()
    {
        var tickets = Math.Max(User.GetPvPChallengeTicket(), 0);
        var left = Math.Max(User.HighBountyChallenge.CurrentValue, 0);
        extraBountyChallenge.ActiveSelf = User.HighBountyChallenge.CurrentValue == 0;
        regularChallenge.ActiveSelf = !extraBountyChallenge.ActiveSelf;
        RivalList.IsChallengable = extraBountyChallenge.ActiveSelf || tickets > 0;
        battleNumRemainText.Value = $"{tickets}";
        battleNumMaxText.Value = $"/{User.ChallengeTicket.CurrentValue.Max}";
        extraBountyChallengeRemainNumText.Value = $"{left}";
    }

    void SetPromoteRankCondition()
    {
        var rank = User.Rank.CurrentValue;
        var next = rank < PvPUtility.GetMaxRank() ? MasterData.GetMMatchRank(rank + 1) : null;
        winNum.Show(User.TotalWins.CurrentValue, next?.TotalWins ?? 0);
        continuousWinNum.Show(User.ContinuityWins.CurrentValue, next?.ContinuityWins ?? 0);
        highestRankObject.ActiveSelf = next is null;
    }
}

/// <summary>
/// One condition of the next rank: how many wins are missing, or that it is met. It is hidden if the rank has no such
/// condition.
/// </summary>
public sealed class PromotionCondition : Component
{
    [Authored] readonly Scenode left = null!, clearObject = null!;
    [Authored] readonly Text leftText = null!;

    public void Show(int count, int needed)
    {
        Node.ActiveSelf = needed > 0;
        clearObject.ActiveSelf = count >= needed;
        left.ActiveSelf = !clearObject.ActiveSelf;
        leftText.Value = $"{needed - count}";
    }
}

/// <summary>Shows the stamp of the newest cheer, if there is one.</summary>
public sealed class NewestCheer : Component
{
    [Authored] readonly StampIcon stamp = null!;

    public void Show(IReadOnlyList<YellData> cheers)
    {
        Node.ActiveSelf = cheers.Count > 0;
        if (cheers.Count > 0)
            stamp.SetStamp(cheers[0].StampId);
    }
}
