namespace Nerith.Date;

/// <summary>How likely each result is once the heroine's satisfaction has reached a threshold.</summary>
public sealed class DatingRankRateData(MDatingRankRateDummyData? row) : DatingRow<MDatingRankRateDummyData>(row)
{
    public int Id => Row?.id ?? 0;
    public int EvaluationThreshold => Row?.evaluation_threshold ?? 0;
    public string DatingRankRule => Row?.dating_rank_rule ?? "";

    /// <summary>The weights of the ranks from D to S.</summary>
    public IReadOnlyList<int> DatingRankRate => OutingRules.ToIDList(DatingRankRule);

    /// <summary>Draws a rank by its weight; 0 if all weights are 0.</summary>
    public int GetRank() => DatingRankRate.Sum() > 0 ? (int)OutingRules.DrawRank(DatingRankRule, GameRandom.Instance) : 0;
}
