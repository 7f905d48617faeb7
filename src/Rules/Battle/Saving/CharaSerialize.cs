namespace Nerith.Battle;

/// <summary>What a resumed raid keeps of a unit: the charge of each skill, buffs before debuffs, and HP.</summary>
public sealed record CharaSerialize(int[] SP, CharaSerialize.BuffData[] Buffs, int HP)
{
    /// <summary>One entry of a parameter; the rate of one that has run out is 0.</summary>
    public sealed record BuffData(bool IsBuff, int Id, eStatusType Type, int Rate, int Turn);

    public static CharaSerialize Of(ICharacterStatus status) => new(
        [.. status.Skills.Select(static skill => skill.SP)],
        [.. Entries(status, BuffCategory.Buff), .. Entries(status, BuffCategory.Debuff)],
        status.HP);

    static IEnumerable<BuffData> Entries(ICharacterStatus status, BuffCategory side) =>
        from param in status.Params.AsEnumerable()
        from buff in param.Side(side).Buff
        select new BuffData(side == BuffCategory.Buff, buff.Id, param.Type, buff.Value.Int, buff.Duration.RemainingTurn);
}
