/*
 * Builds a unit's parameters from its record and handles them as one set. Each gets its base while
 * the object is constructed, and what changes it later goes into its buffs, debuffs and passives.
 * The list of all parameters holds the same objects as the properties, and both observing and
 * disposing walk it. Lookups by eStatusType go by place in that list, so the two must keep the
 * same order.
 */
namespace Nerith.Battle;

/// <summary>All parameters of a unit, as its record gives them.</summary>
public sealed class Params(CharacterData data) : IParams
{
    public IParam<int> MaxHP { get; } = Points(eStatusType.MaxHP, data.MaxHP);
    public IParam<int> PATK { get; } = Points(eStatusType.PATK, data.PAttack);
    public IParam<int> MATK { get; } = Points(eStatusType.MATK, data.MAttack);
    public IParam<int> PDEF { get; } = Points(eStatusType.PDEF, data.PDefense);
    public IParam<int> MDEF { get; } = Points(eStatusType.MDEF, data.MDefense);
    public IParam<int> SPD { get; } = Points(eStatusType.SPD, data.Agility);
    public IParam<Permillage> CTR { get; } = Rate(eStatusType.CTR, data.Critical);
    public IParam<Permillage> CDAM { get; } = Rate(eStatusType.CDAM, data.CriticalDamage);
    public IParam<int> ISP { get; } = Points(eStatusType.ISP, data.InitialSP);
    public IParam<int> RSP { get; } = Points(eStatusType.RSP, data.IncreaseSP);
    public IParam<Permillage> Sleep { get; } = Resistance(data.SleepRES);
    public IParam<Permillage> Poison { get; } = Resistance(data.PoisonRES);
    public IParam<Permillage> Stun { get; } = Resistance(data.StunRES);
    public IParam<Permillage> Freeze { get; } = Resistance(data.FreezeRES);
    public IParam<Permillage> Burn { get; } = Resistance(data.BurnRES);
    public IParam<Permillage> SPPoison { get; } = Resistance(data.SPPoisonRES);
    public IParam<Permillage> SealedSkill { get; } = Resistance(data.SealedSkillRES);
    public IParam<Permillage> Paralyze { get; } = Resistance(data.ParalyzeRES);
    public IParam<Permillage> Void { get; } = Resistance(data.VoidRES);
    public IParam<Permillage> Fire { get; } = Resistance(data.FireRES);
    public IParam<Permillage> Water { get; } = Resistance(data.WaterRES);
    public IParam<Permillage> Earth { get; } = Resistance(data.EarthRES);
    public IParam<Permillage> Wind { get; } = Resistance(data.WindRES);
    public IParam<Permillage> RES { get; } = Resistance(data.RES);

    /// <summary>
    /// Built at the first read and then kept. GetParamByType takes entry 0 for MaxHP, and the main
    /// parameters must all stand before Sleep. A parameter left out here would be neither observed
    /// nor disposed.
    /// </summary>
    public IReadOnlyList<IParam> All => field ??=
    [
        MaxHP, PATK, MATK, PDEF, MDEF, SPD, CTR, CDAM, ISP, RSP,
        Sleep, Poison, Stun, Freeze, Burn, SPPoison, SealedSkill, Paralyze, Void, Fire, Water, Earth, Wind, RES
    ];

    /// <summary>
    /// Reaches the buffs and passives that are in the lists at the time of the call; one added
    /// later is not followed through this result.
    /// </summary>
    public IDisposable Observe(ICharacterStatus source) => All.ObserveAll(source);

    /// <summary>
    /// Empties the lists of every parameter, so nothing modifies the bases any more. It does not
    /// end what Observe returned: whoever holds that result disposes it.
    /// </summary>
    public void Dispose() => Subscription.DisposeAll(All);

    static IParam<int> Points(eStatusType type, int value) => new ValueParam().Init(type, value);

    /// <summary>
    /// Rates add a buff where points multiply by it: a buff of 25% takes 200 points to 250, but a
    /// rate of 10% to 35%.
    /// </summary>
    static IParam<Permillage> Rate(eStatusType type, int value) => new RateParam().Init(type, new(value));

    /// <summary>
    /// The type is RES for each of them, so only the property or the place in All tells one
    /// resistance from another.
    /// </summary>
    static IParam<Permillage> Resistance(int value) => Rate(eStatusType.RES, value);
}

/// <summary>A unit's ten main parameters and fourteen resistances.</summary>
public interface IParams : ICharacterStatusObserver
{
    IParam<int> MaxHP { get; }
    IParam<int> PATK { get; }
    IParam<int> MATK { get; }
    IParam<int> PDEF { get; }
    IParam<int> MDEF { get; }
    IParam<int> SPD { get; }

    /// <summary>The chance of a critical hit.</summary>
    IParam<Permillage> CTR { get; }

    /// <summary>What a critical hit adds.</summary>
    IParam<Permillage> CDAM { get; }

    /// <summary>The charge that every skill starts with.</summary>
    IParam<int> ISP { get; }

    /// <summary>The charge that a basic attack brings to all of its side.</summary>
    IParam<int> RSP { get; }

    IParam<Permillage> Sleep { get; }
    IParam<Permillage> Poison { get; }
    IParam<Permillage> Stun { get; }
    IParam<Permillage> Freeze { get; }
    IParam<Permillage> Burn { get; }
    IParam<Permillage> SPPoison { get; }
    IParam<Permillage> SealedSkill { get; }
    IParam<Permillage> Paralyze { get; }
    IParam<Permillage> Void { get; }
    IParam<Permillage> Fire { get; }
    IParam<Permillage> Water { get; }
    IParam<Permillage> Earth { get; }
    IParam<Permillage> Wind { get; }
    IParam<Permillage> RES { get; }

    /// <summary>All parameters, in the order of <see cref="eStatusType"/>.</summary>
    IReadOnlyList<IParam> All { get; }
}
