using static Nerith.Battle.AddState;

namespace Nerith.Battle;

/// <summary>Records a running battle, and brings a freshly built one to the same point.</summary>
public static class InterruptDataManager
{
    public const ushort Magic = 22606, Version = 1;

    public static InterruptData CreateData(BattleData battle)
    {
        var units = UnitsOf(battle);
        return new(
            Magic, Version, battleId: 0, deckNo: 0, battle.currentWaveNum, battle.currentTurnNum, battle.deadNum,
            CreateCharaData(battle.friends, units), CreateCharaData(battle.FoughtWave.enemies, units), battle.missionDatas,
            battle.questData);
    }

    /// <summary>
    /// Brings a battle to the point of a record. A record of another version changes nothing, and whatever has no
    /// counterpart in the battle is passed over.
    /// </summary>
    public static void ApplyData(BattleData battle, InterruptData record)
    {
        if (record is not { magic: Magic, version: Version })
            return;
        battle.currentWaveNum = record.currentWaveNum;
        battle.currentTurnNum = record.currentTurnNum;
        battle.deadNum = record.deadNum;
        battle.missionDatas = record.missionDatas;
        battle.questData = record.questData;

        var units = UnitsOf(battle);
        foreach (var (unit, saved) in battle.friends.Zip(record.friends).Concat(battle.FoughtWave.enemies.Zip(record.enemies)))
            ApplyCharaData(unit, saved, units);
    }

    static List<ICharacterStatus> UnitsOf(BattleData battle) => [.. battle.friends, .. battle.FoughtWave.enemies];

    static InChara[] CreateCharaData(
        ICharacterStatus[] team, List<ICharacterStatus> units) => Array.ConvertAll(team, unit => new InChara(
        unit.HP, overMode: false,
        [.. unit.Skills.Select(CreateSkillData)],
        CreateBuffData(unit.Params, BuffCategory.Buff),
        CreateBuffData(unit.Params, BuffCategory.Debuff),
        CreateResistData(unit.Resists),
        [.. unit.States.GetStates().Select(state => CreateStateData(state, units))]));

    static InSkill CreateSkillData(ICharacterSkill skill) => new(skill.CoolTime.RemainingTurn, skill.SP);

    /// <summary>
    /// The running buffs, under the types by which the parameters are found. The parameters' own types would not tell
    /// the resistances apart.
    /// </summary>
    static InBuff[] CreateBuffData(IParams parameters, BuffCategory side) =>
    [
        .. from each in parameters.All.Index()
           from buff in each.Item.Side(side).Buff
           where !buff.Duration.HasExpired
           select new InBuff(eStatusType.MaxHP + each.Index, buff.Id, buff.Duration.RemainingTurn, buff.Value.Int)
    ];

    static InResist[] CreateResistData(IResists resists) =>
    [
        .. from resist in resists.AsEnumerable()
           where !resist.Duration.HasExpired
           select new InResist(resist.Category, resist.Type, resist.Duration.RemainingTurn, resist.Value.Int)
    ];

    static InState CreateStateData(IState held, List<ICharacterStatus> units)
    {
        return held switch
        {
            SPSaving state => With(state.CutRate),
            Sacrifice state => With(units.IndexOf(state.Target)),
            Barrier state => With(state.Rate, state.Fix, state.IsSoft ? 1 : 0),
            Absorption state => With(state.Rate, state.Max),
            Retaliation state => With(state.Rate, (int)state.DurationType),
            Regenerate state => With(state.Hp),
            SPRegenerate state => With(state.Sp),
            Poison state => With((int)state.DamageType, state.Damage, units.IndexOf(state.User)),
            Burn state => With(state.Rate, units.IndexOf(state.User)),
            Sleep state => With(state.Rate),
            SkillSeal state => With((int)state.SkillCategory),
            SPPoison state => With((int)state.DamageType, state.Damage, state.NumType, units.IndexOf(state.User)),
            _ => With()
        };

        InState With(int param0 = 0, int param1 = 0, int param2 = 0, int param3 = 0) =>
            new(held.Type, held.Duration.RemainingTurn, units.IndexOf(held.Parent), param0, param1, param2, param3);
    }

    static void ApplyCharaData(ICharacterStatus unit, InChara saved, List<ICharacterStatus> units)
    {
        unit.HP = saved.hp;
        foreach (var (skill, savedSkill) in unit.Skills.Zip(saved.skills))
            ApplySkillData(skill, savedSkill);
        ApplyBuffData(isBuff: true, unit, saved.buffs);
        ApplyBuffData(isBuff: false, unit, saved.debuffs);
        foreach (var resist in saved.resists)
            ApplyResistData(unit, resist);
        foreach (var state in saved.states)
            if (units.Get(state.parent) is { } holder)
                ApplyStateData(holder, state, units);
    }

    /// <summary>
    /// Restores a skill's charge and cool time. The cool time goes on where it was, and keeps its full length for the
    /// next use.
    /// </summary>
    static void ApplySkillData(ICharacterSkill skill, InSkill saved)
    {
        skill.SP = saved.sp;
        if (saved.turn <= 0)
            return;
        skill.CoolTime.Begin();
        skill.CoolTime.count = skill.CoolTime.duration - saved.turn;
    }

    static void ApplyBuffData(bool isBuff, ICharacterStatus unit, InBuff[] saved)
    {
        foreach (var buff in saved)
            AddBuff.AddBuffImmediately(isBuff, unit, buff.id, buff.param, new(buff.value), buff.turn);
    }

    static void ApplyResistData(ICharacterStatus unit, InResist saved)
    {
        if (saved.category == ResistCategory.State)
            AddResistedBadState.AddResistedBadStateImmediately(unit, (StateType)saved.type, new(saved.value), saved.turn);
        else if (saved.category == ResistCategory.Element)
            AddResistedElement.AddResistedElementImmediately(
                isBuff: saved.value >= 0, unit, (eElementType)saved.type, new(Math.Abs(saved.value)), saved.turn);
    }

    /// <summary>
    /// Restores a state. Paralysis and provocation are not brought back, nor is a state whose other unit is missing.
    /// </summary>
    static IViewCommand ApplyStateData(ICharacterStatus holder, InState saved, List<ICharacterStatus> units)
    {
        var (type, turn, _, param0, param1, param2, param3) = saved;
        return type switch
        {
            StateType.SPSaving => AddStateSPSavingImmediately(holder, turn, param0),
            StateType.Sacrifice when units.Get(param0) is { } target => AddStateSacrificeImmediately(target, holder, turn),
            StateType.Barrier => AddStateBarrierImmediately(holder, turn, param0, param1, param2 > 0),
            StateType.Absorption => AddStateAbsorptionImmediately(holder, turn, param0, param1),
            StateType.CounterAttack => AddStateCounterAttackImmediately(holder, turn, param0, (DurationType)param1),
            StateType.Reflection => AddStateReflectionImmediately(holder, turn, param0, (DurationType)param1),
            StateType.ReflectAll => AddStateReflectAllImmediately(holder, turn, param0, (DurationType)param1),
            StateType.Regenerate => AddStateRegenerateImmediately(holder, turn, param0),
            StateType.SPRegenerate => AddStateSPRegenerateImmediately(holder, turn, param0),
            StateType.Poison when units.Get(param2) is { } user =>
                AddStatePoisonImmediately(holder, user, turn, (DamageType)param0, param1),
            StateType.Burn when units.Get(param1) is { } user => AddStateBurnImmediately(holder, user, turn, param0),
            StateType.Stun => AddStateStunImmediately(holder, turn),
            StateType.Sleep => AddStateSleepImmediately(holder, param0, turn),
            StateType.Freeze => AddStateFreezeImmediately(holder, turn),
            StateType.SkillSeal => AddStateSkillSealImmediately(holder, turn, (SkillCategory)param0),
            StateType.SPPoison when units.Get(param3) is { } user =>
                AddStateSPPoisonImmediately(holder, user, turn, (DamageType)param0, param1, param2),
            _ => ViewCommand.Null
        };
    }
}
