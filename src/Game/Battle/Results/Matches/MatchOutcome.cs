using Nerith.Api.Pvp;
using Nerith.Quests;

namespace Nerith.Battle;

/// <summary>
/// The changes that a ranked match has brought. They follow from the server's answer and the values that <see
/// cref="LocalUser.SaveBeforePvP"/> has kept.
/// </summary>
public sealed class MatchOutcome
{
    public MatchOutcome(BattleEndType endType, ResponseEnd end)
    {
        var user = LocalUser.Instance;
        var held = MasterData.GetMMatchRank(user.BeforePvPRank);
        var next = MasterData.GetMMatchRank(user.BeforePvPRank + 1);
        var wins = user.BeforePvPTotalWins;
        var streak = user.BeforePvPContinuousWins;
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
        Medals = hasBonus ? Matches.RivalRank * MatchRules.MedalsPerRank : medals;
        StreakBonus = medals - Medals;
    }

    public BattleEndType EndType { get; }

    /// <summary>The player's rank after the match.</summary>
    public int Rank { get; }

    public bool IsRankUp { get; }
    public Wins TotalWins { get; }
    public Wins ContinuityWins { get; }

    /// <summary>The medals for the match itself, without those for a streak, a cheer or a new rank.</summary>
    public int Medals { get; }

    public int StreakBonus { get; }
    public int Money { get; }

    /// <summary>
    /// A number of wins before and after the match, and the numbers that the old rank and the next one require (0 for none).
    /// </summary>
    public readonly record struct Wins(int Old, int Now, int Held, int Next)
    {
        /// <summary>The progress towards the next rank with this number of wins, from 0 to 1.</summary>
        public float ShareOf(int count)
        {
            if (count >= Next)
                return 1;
            return Next > Held ? MathF.Max(0, (float)(count - Held) / (Next - Held)) : 0;
        }

        /// <summary>The number that is shown after a share of the animation. It rises right at the beginning.</summary>
        public int At(float share) => Old + (int)MathF.Ceiling(share * (Now - Old));
    }
}
