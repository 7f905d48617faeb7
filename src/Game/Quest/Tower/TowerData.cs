using Nerith.Api.DataTower;

namespace Nerith.UI;

/// <summary>A tower and how far the player has climbed it. What is missing reads as 0 or empty.</summary>
public sealed class TowerData(MTower? row, Tower? record)
{
    public int ID => row?.Id ?? 0;
    public string Name => row?.Name ?? "";
    public bool Disable => row is { IsUnpublished: > 0 };

    /// <summary>The floor that can be fought on; above the top if all floors are cleared.</summary>
    public int CurrentFloor => record?.Hierarchy ?? 0;

    /// <summary>From the bottom up.</summary>
    public IReadOnlyList<TowerFloorData> FloorDatas => field ??=
        [.. MasterData.GetMTowerHierarchyAll().Where(floor => floor.TowerId == ID).Select(floor => new TowerFloorData(floor, this))];

    public TowerFloorData? CurrentFloorData => FloorDatas.FirstOrDefault(floor => floor.Floor == CurrentFloor);

    public int MaxFloor => FloorDatas.Count;
}

/// <summary>One floor of a tower.</summary>
public sealed class TowerFloorData(MTowerHierarchy? row, TowerData owner)
{
    public TowerData TowerData => owner;
    public int ID => row?.Id ?? 0;
    public string Name => row?.Name ?? "";
    public int TowerID => row?.TowerId ?? 0;
    public int Floor => row?.Hierarchy ?? 0;

    /// <summary>A floor has its own enemies, and no row among the battles.</summary>
    public int BattleID => 0;

    public int NeedStamina => row?.NeedStamina ?? 0;
    public int RewardID => row?.RewardId ?? 0;
    public int Recommand => row?.RecommendParam ?? 0;
    public bool IsInitialOpen => Floor == 1;

    public TowerFloorState State => (Floor - owner.CurrentFloor) switch
    {
        < 0 => TowerFloorState.Cleared,
        0 => TowerFloorState.Selecting,
        > 0 => TowerFloorState.Lock
    };

    public TowerBattleData BattleData => field ??= new(row);
    public TowerRewardData RewardData => field ??= new(row);
}

/// <summary>Tells which floors have a boss.</summary>
public static class TowerUtility
{
    public const int BOSS_FLOOR = 10;

    public static bool IsBossFloor(TowerFloorData? floor) => floor?.Floor % BOSS_FLOOR == 0;
}
