using System.Text.Json.Serialization;

namespace Nerith.Battle;

/// <summary>
/// One wave of a battle: its enemies, the place and the music, and the treasure boxes that it leaves.
/// </summary>
public sealed class WaveData : IDisposable
{
    [JsonIgnore] public ICharacterStatus[] enemies { get; set; } = [];
    [JsonIgnore] public string? bgmName { get; set; }
    [JsonIgnore] public string? backgroundName { get; set; }

    /// <summary>Treasure boxes: bronze, silver, gold, platinum.</summary>
    public int[] boxNums { get; set; } = new int[BattleData.Num];

    [JsonIgnore] public bool IsBoss => enemies.Any(static enemy => enemy.Data.IsAccentHpBar);

    public void Dispose()
    {
        foreach (var enemy in enemies)
            enemy.Dispose();
        enemies = [];
    }
}
