using System.Text.Json;
using System.Text.Json.Serialization;
using Nerith.Api.DataUserBattle;

namespace Nerith.Battle;

/// <summary>One battle: who fights it, how far it has come, and the numbers by which its missions are judged.</summary>
public sealed class BattleData : IDisposable
{
    /// <summary>How many kinds of treasure boxes there are.</summary>
    public const int Num = 4;

    [JsonIgnore] public ICharacterStatus[] friends { get; set; } = [];
    public CharaSerialize[] friendDatas { get; set; } = [];
    public CharaSerialize[] enemyDatas { get; set; } = [];
    [JsonIgnore] public ICharacterStatus? assist { get; set; }
    public WaveData[] waveDatas { get; set; } = [];
    public int battleId { get; set; }
    public int deckNo { get; set; }
    public int seed { get; set; }

    /// <summary>Waves begun: 0 before the first, n during wave n.</summary>
    public int currentWaveNum { get; set; }

    /// <summary>Turns begun, over all waves.</summary>
    public int currentTurnNum { get; set; }

    /// <summary>How often a friend fell.</summary>
    public int deadNum { get; set; }

    public MissionData[] missionDatas { get; set; } = [];
    public QuestData questData { get; set; } = new();
    public LastAttack lastAttack { get; set; }

    /// <summary>The most by which a friend's hit exceeded what HP the enemy had left.</summary>
    public int overkill { get; set; }

    /// <summary>Whether a friend was healed or revived.</summary>
    public bool recover { get; set; }

    public int totalDamage { get; set; }
    public int takenTotalDamage { get; set; }
    public int totalEnemyAttack { get; set; }

    /// <summary>Whether a debuff or a bad state was aimed at a friend.</summary>
    public bool badState { get; set; }

    /// <summary>Damage to a raid's boss that the server has not yet been told of.</summary>
    public int raidDamage { get; set; }

    public string? discovererFollowCode { get; set; }

    [JsonIgnore] public bool IsWaveEnd => currentWaveNum >= waveDatas.Length;

    /// <summary>The wave that comes next, or the last when none does.</summary>
    [JsonIgnore] public WaveData WaveData => waveDatas[Math.Min(currentWaveNum, waveDatas.Length - 1)];

    /// <summary>The wave that is being fought, or the first before any is.</summary>
    [JsonIgnore] public WaveData FoughtWave => Wave(currentWaveNum);

    /// <summary>The treasure boxes of the waves up to and including this one.</summary>
    public int[] GetTotalBoxNums(int wave) =>
        [.. Enumerable.Range(0, Num).Select(kind => waveDatas.Take(wave).Sum(each => each.boxNums.ElementAtOrDefault(kind)))];

    /// <summary>Forgets progress, missions and statistics; units, waves, ids and seed stay.</summary>
    public void ResetBattleData()
    {
        currentWaveNum = currentTurnNum = deadNum = 0;
        raidDamage = overkill = totalDamage = takenTotalDamage = totalEnemyAttack = 0;
        recover = badState = false;
        lastAttack = LastAttack.Nomal;
        friendDatas = enemyDatas = [];
        missionDatas = [];
        questData = new();
        discovererFollowCode = "";
    }

    /// <summary>Takes the snapshots from which a raid can be resumed.</summary>
    public void CreateCharaData()
    {
        friendDatas = [.. friends.Select(CharaSerialize.Of)];
        enemyDatas = [.. FoughtWave.enemies.Select(CharaSerialize.Of)];
    }

    /// <summary>
    /// Replaces the units by those that a stored record's snapshots describe. A unit without one stays fresh.
    /// </summary>
    public void ApplyCharaState(BattleData data)
    {
        Restore(friends, data.friendDatas, isFriend: true);
        Restore(Wave(data.currentWaveNum).enemies, data.enemyDatas, isFriend: false);

        static void Restore(ICharacterStatus[] units, CharaSerialize[] snapshots, bool isFriend)
        {
            for (var i = 0; i < Math.Min(units.Length, snapshots.Length); i++)
                units[i] = new CharacterStatus(units[i], snapshots[i], isFriend);
        }
    }

    public void Dispose()
    {
        foreach (var friend in friends)
            friend.Dispose();
        foreach (var wave in waveDatas)
            wave.Dispose();
        friends = [];
        waveDatas = [];
        friendDatas = enemyDatas = [];
        missionDatas = [];
        questData = new();
    }

    WaveData Wave(int number) => waveDatas[Math.Clamp(number, 1, waveDatas.Length) - 1];
}

/// <summary>
/// How the last enemy fell. A weapon is <see cref="WeaponSw"/> plus its type; only that number counts.
/// </summary>
public enum LastAttack { Nomal, BadState, Reflect, Int, WeaponSw, WeaponKn, WeaponSp, WeaponBi }

/// <summary>What a battle's menu calls the quest.</summary>
public sealed record QuestData
{
    public string? QuestNo { get; set; }
    public string? Title { get; set; }
}

/// <summary>One of the three things that a battle asks for, and its reward.</summary>
[method: JsonConstructor]
public sealed record MissionData(
    string Title, int ConditionType, int ConditionValue, bool IsCleared, eRewardTypes Type, int Id, int Num, int WinCondition)
{
    public MissionData(Mission mission) : this(
        mission.Title, mission.ConditionType, mission.ConditionValue, mission.IsCleared == 1,
        (eRewardTypes)(mission.Reward?.RewardType ?? 0), mission.Reward?.RewardId ?? 0, mission.Reward?.Quantity ?? 0,
        mission.WinCondition) { }

    /// <summary>Whether the mission is the condition for winning the battle.</summary>
    [JsonIgnore] public bool IsWinCondition => WinCondition == 1;
}

/// <summary>Writes a battle's record as JSON, and reads it back.</summary>
public static class BattleDataExtensions
{
    /// <summary>Everything but the living units; of a wave, only its boxes.</summary>
    public static string ToJson(this BattleData battleData) =>
        JsonSerializer.Serialize(battleData, BattleJson.Default.BattleData);

    /// <summary>Reads a battle's record from its JSON; null when the text holds no readable record.</summary>
    public static BattleData? ToBattleData(this string? json)
    {
        try
        {
            return JsonSerializer.Deserialize(json ?? "", BattleJson.Default.BattleData);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

/// <summary>The generated code that turns records of battles into JSON.</summary>
[JsonSourceGenerationOptions(RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(BattleData))]
[JsonSerializable(typeof(InterruptData))]
sealed partial class BattleJson : JsonSerializerContext;
