using System.Text.Json;

namespace Nerith.Battle;

/// <summary>A battle in the middle of a wave, with all that its units are under. Turns are those that remain.</summary>
public sealed record InterruptData(
    ushort magic, ushort version, int battleId, int deckNo, int currentWaveNum, int currentTurnNum, int deadNum,
    InChara[] friends, InChara[] enemies, MissionData[] missionDatas, QuestData questData)
{
    public byte[] ToBytes() => JsonSerializer.SerializeToUtf8Bytes(this, BattleJson.Default.InterruptData);

    /// <summary>
    /// Reads an interrupted battle; null when the bytes hold anything else. The bytes can't name types: only these
    /// records are ever made from them.
    /// </summary>
    public static InterruptData? FromBytes(ReadOnlySpan<byte> bytes)
    {
        try
        {
            return JsonSerializer.Deserialize(bytes, BattleJson.Default.InterruptData);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

/// <summary>A unit in the file of an interrupted battle.</summary>
public sealed record InChara(
    int hp, bool overMode, InSkill[] skills, InBuff[] buffs, InBuff[] debuffs, InResist[] resists, InState[] states);

/// <summary>The cool time and SP of a skill in the file of an interrupted battle.</summary>
public sealed record InSkill(int turn, int sp);

/// <summary>A buff in the file of an interrupted battle.</summary>
public sealed record InBuff(eStatusType param, int id, int turn, int value);

/// <summary>A timed resistance in the file of an interrupted battle.</summary>
public sealed record InResist(ResistCategory category, int type, int turn, int value);

/// <summary>Units are named by their index among friends and enemies, −1 when they have none.</summary>
public sealed record InState(
    StateType type, int turn, int parent, int param0 = 0, int param1 = 0, int param2 = 0, int param3 = 0);
