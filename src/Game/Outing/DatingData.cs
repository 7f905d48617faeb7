namespace Nerith.Date;

/// <summary>How well a greeting on an outing went.</summary>
public enum DateResultRank { Invalid = -1, LowestRank = 1, D = LowestRank, C, B, A, S }

/// <summary>An outing with a heroine to a place. Without a row, everything is 0 or empty.</summary>
public sealed class DatingData(MDating? row)
{
    public int Id => row?.Id ?? 0;
    public int HeroineId => row?.HeroineId ?? 0;
    public int SpotId => row?.SpotId ?? 0;
    public int OpeningScenarioId => row?.OpeningScenarioId ?? 0;
    public int EndingScenarioId => row?.EndingScenarioId ?? 0;
    public int CharmId => row?.CharmId ?? 0;
    public IReadOnlyList<int> RankUpScenarioIds => IdsOf(row?.RankupScenarioId);
    public IReadOnlyList<int> MemorabiliaIds => IdsOf(row?.DatingReturnMemorabiliaIds);

    static int[] IdsOf(string? list) => MasterDataUtil.CommaSeparatedStringToIntArray(list?.Trim('[', ']'));
}
