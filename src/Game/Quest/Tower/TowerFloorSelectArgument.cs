using Nerith.Api.DataTower;

namespace Nerith.UI;

/// <summary>Which tower the tower screen shows, and on which floor it opens.</summary>
public sealed class TowerFloorSelectArgument
{
    readonly List<Tower> towers;

    /// <param name="records">Only the first one counts. If its values are 0, all towers are cleared.</param>
    public TowerFloorSelectArgument(IEnumerable<Tower>? records)
    {
        towers = [.. records ?? []];
        switch (towers.FirstOrDefault())
        {
            case null:
                TowerID = MasterData.GetMTowerAll().FirstOrDefault()?.Id ?? 0;
                FloorNo = TopFloor;
                break;
            case { Id: 0, Hierarchy: 0 }:
                TowerID = MasterData.GetMTowerAll().LastOrDefault(static tower => tower.IsUnpublished == 0)?.Id ?? 0;
                FloorNo = TopFloor + 1;
                towers.Add(new() { Id = TowerID, Hierarchy = FloorNo });
                break;
            case var first:
                TowerID = first.Id;
                FloorNo = first.Hierarchy;
                break;
        }
    }

    public int TowerID { get; }

    public int FloorNo { get; }

    public MTower? MTower => MasterData.GetMTower(TowerID);

    public TowerData? Data => field ??= MTower is { } row ? new(row, towers.Find(tower => tower.Id == TowerID)) : null;

    int TopFloor => MasterData.GetMTowerHierarchyAll().Where(floor => floor.TowerId == TowerID)
        .Select(static floor => floor.Hierarchy).DefaultIfEmpty().Max();
}
