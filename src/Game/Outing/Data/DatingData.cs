namespace Nerith.Date;

/// <summary>An outing with a heroine to a place.</summary>
public sealed class DatingData(MDating? row) : DatingRow<MDating>(row)
{
    DatingSpotData? spot;
    IReadOnlyList<int>? rankUpScenarioIds, memorabiliaIds;
    IReadOnlyList<DatingReturnMemorabiliaData>? memorabilia;

    public int Id => Row?.Id ?? 0;
    public int HeroineId => Row?.HeroineId ?? 0;
    public int DatingSpotId => Row?.SpotId ?? 0;
    public int OpeningScenarioId => Row?.OpeningScenarioId ?? 0;
    public int EndingScenarioId => Row?.EndingScenarioId ?? 0;
    public int CharmId => Row?.CharmId ?? 0;

    public DatingSpotData SpotData => spot ??= new(this);

    public IReadOnlyList<int> RankUpScenarioIds => rankUpScenarioIds ??= OutingRules.ToIDList(Row?.RankupScenarioId);

    /// <summary>Ids of what the heroine may give in return, indexed by the rank of the result.</summary>
    public IReadOnlyList<int> DatingReturnMemorabiliaIds =>
        memorabiliaIds ??= OutingRules.ToIDList(Row?.DatingReturnMemorabiliaIds);

    public IReadOnlyList<DatingReturnMemorabiliaData> DatingReturnMemorabiliaDatas => memorabilia ??=
    [
        .. from id in DatingReturnMemorabiliaIds
           select new DatingReturnMemorabiliaData(MasterData.GetMDatingReturnMemorabilia(id))
    ];

    /// <summary>Id of the scenario for a place that has reached this level. Level 1 has none.</summary>
    public int GetRankUpScenarioID(int level, int otherwise) => At(RankUpScenarioIds, level - 2, otherwise);

    public int GetDatingReturnMemorabiliaID(int rank, int otherwise) => At(DatingReturnMemorabiliaIds, rank, otherwise);

    public DatingReturnMemorabiliaData? GetDatingReturnMemorabiliaData(int rank, DatingReturnMemorabiliaData? otherwise = null) =>
        At(DatingReturnMemorabiliaDatas, rank, otherwise);

    static T At<T>(IReadOnlyList<T> list, int index, T otherwise) =>
        index >= 0 && index < list.Count ? list[index] : otherwise;
}
