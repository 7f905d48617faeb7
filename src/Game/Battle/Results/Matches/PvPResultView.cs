using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// The panel after a ranked match, with the rank, the progress towards the next one, and the rewards of the match.
/// </summary>
public sealed class PvPResultView : MatchResultPanel
{
    [Authored] readonly HeroineIcon heroineIcon = null!;
    [Authored] readonly Text rankNumText = null!;
    [Authored] readonly TweenFirst rankupObject = null!;
    [Authored] readonly RankCondition winNum = null!, continuousWinNum = null!;
    [Authored] readonly Scenode highestRankObject = null!;
    [Authored] readonly ItemIcon medalIcon = null!, moneyIcon = null!;
    [Authored] readonly Text earnedRankeMedalNumText = null!, continuousWinBonusRankMedalNumText = null!, earnedEtherNumText = null!;

    /// <summary>Whether the animation of a new rank has ended.</summary>
    public bool IsRankUpShown => rankupObject.TweenFirstState == TweenFirstState.end;

    /// <summary>Shows the panel. The routine ends when the numbers have been counted up.</summary>
    /// <param name="stampId">The cheer that was sent, or 0.</param>
    public IEnumerator<Wait> Open(MatchOutcome outcome, int stampId)
    {
        var medals = outcome.Medals + (stampId >= 1 ? MatchRules.MedalsPerCheer : 0);
        heroineIcon.SetHeroine(MasterData.GetMCharacter(LocalUser.Instance.FavoriteCharacterId.CurrentValue)?.HeroineId ?? 1);
        medalIcon.ShowBare(eRewardTypes.RankMedal, 0);
        moneyIcon.ShowBare(eRewardTypes.Money, 0);
        rankNumText.Value = $"{outcome.Rank - (outcome.IsRankUp ? 1 : 0)}";
        highestRankObject.ActiveSelf = outcome is { TotalWins.Next: < 1, ContinuityWins.Next: < 1 };
        winNum.SetUp(outcome.TotalWins, CountSeconds);
        continuousWinNum.SetUp(outcome.ContinuityWins, CountSeconds);

        yield return Wait.For(ValueAnimation(outcome.EndType, share =>
        {
            winNum.Render(share);
            continuousWinNum.Render(share);
            earnedRankeMedalNumText.Value = $"{(int)(share * (double)medals):#,0}";
            continuousWinBonusRankMedalNumText.Value = $"{(int)(share * (double)outcome.StreakBonus):#,0}";
            earnedEtherNumText.Value = $"{(int)(share * (double)outcome.Money):#,0}";
        }));

        rankNumText.Value = $"{outcome.Rank}";
        rankupObject.Node.ActiveSelf = outcome.IsRankUp;
        if (outcome.IsRankUp)
            SoundUtility.PlaySE(eSoundIDs.se_0333_sys_levelup04);
    }
}
