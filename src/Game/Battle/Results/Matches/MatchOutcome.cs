using Nerith.Api.Pvp;

namespace Nerith.Battle;

/// <summary>What a ranked match has changed, from its answer and what <see cref="LocalUser.SaveBeforePvP"/> has kept.</summary>
public sealed class MatchOutcome
{
    public MatchOutcome(BattleEndType endType, ResponseEnd end)
    {
        var user = LocalUser.Instance;
        var (held, next) = (MasterData.GetMMatchRank(user.BeforePvPRank), MasterData.GetMMatchRank(user.BeforePvPRank + 1));
        var (wins, streak) = (user.BeforePvPTotalWins, user.BeforePvPContinuousWins);
        var isHighBountyChallenge = end.IsHighBountyChallenge == 1;
        var won = endType == BattleEndType.Win && !isHighBountyChallenge ? 1 : 0;
        var newStreak = isHighBountyChallenge ? streak : won * (streak + 1);
        EndType = endType;
        Rank = end.UserData.Rank;
        IsRankUp = Rank == user.BeforePvPRank + 1;
        TotalWins = new(wins, wins + won, held?.TotalWins ?? 0, next?.TotalWins ?? 0);
        ContinuityWins = new(streak, newStreak, held?.ContinuityWins ?? 0, next?.ContinuityWins ?? 0);
        Money = end.UserData.Money - user.BeforeEther;

        var medals = end.UserData.Medal - user.BeforeRankMedal
            - end.RewardList.Where(static reward => reward.RewardType == (int)eRewardTypes.RankMedal).Sum(static reward => reward.Quantity);
        var hasBonus = newStreak > 1 && !isHighBountyChallenge;
        Medals = hasBonus ? ResumeSettings.Instance.RivalRank.Value * MatchRules.MedalsPerRank : medals;
        StreakBonus = medals - Medals;
    }

    public BattleEndType EndType { get; }

    /// <summary>After the match.</summary>
    public int Rank { get; }

    public bool IsRankUp { get; }
    public Wins TotalWins { get; }
    public Wins ContinuityWins { get; }

    /// <summary>Those of the match itself: without streak, cheer and the rewards of a rank.</summary>
    public int Medals { get; }

    public int StreakBonus { get; }
    public int Money { get; }

    /// <summary>A count before and after the match, and what the rank held and the next one ask of it (0 for nothing).</summary>
    public readonly record struct Wins(int Old, int Now, int Held, int Next)
    {
        public float ShareOf(int count) => count >= Next ? 1 : Next > Held ? MathF.Max(0, (float)(count - Held) / (Next - Held)) : 0;

        /// <summary>The count that is shown after a share of the time. A match that is won counts from the start.</summary>
        public int At(float share) => Old + (int)MathF.Ceiling(share * (Now - Old));
    }
}
