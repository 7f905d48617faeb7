namespace Nerith.UI;

/// <summary>The battle of a floor, which has one wave.</summary>
public sealed class TowerBattleData(MTowerHierarchy? row)
{
    public int ID => row?.Id ?? 0;
    public int RewardID => row?.RewardId ?? 0;
    public int TowerId => row?.TowerId ?? 0;
    public IReadOnlyList<TowerBattleWaveData> WaveDatas { get; } = [new(row)];
}

/// <summary>The enemies of a floor; the same index in each list is the same enemy.</summary>
public sealed class TowerBattleWaveData(MTowerHierarchy? row)
{
    public int ID => row?.Id ?? 0;
    public IReadOnlyList<int> BattleEnemyIDsArray => row?.BattleEnemyIdsArray ?? [];
    public IReadOnlyList<int> BattleEnemyLevelsArray => row?.BattleEnemyLevelsArray ?? [];
    public IReadOnlyList<int> BattleEnemyDispLevelArray => row?.BattleEnemyDispLevelsArray ?? [];
    public IReadOnlyList<int> AccentHPBarFlagArray => row?.AccentHpBarFlagArray ?? [];
    public IReadOnlyList<int> BattleEnermyIDs => BattleEnemyIDsArray;
    public IReadOnlyList<int> BattleEnemyDispLevels => BattleEnemyDispLevelArray;
    public IReadOnlyList<bool> AccentHPBarFlags => field ??= [.. AccentHPBarFlagArray.Select(static flag => flag > 0)];
}
