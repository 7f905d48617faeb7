using Nerith.Api.DataUserBattle;

namespace Nerith.Rules;

/// <summary>
/// The whole-numbered statuses of all that a row of a party is made of, each in the same order: HP, attack, defence,
/// magic attack, magic defence, speed, SP recovery. Resistances come as fire, water, earth, wind, stun, freeze, sleep,
/// poison, burn.
/// </summary>
public static class StatusUtil
{
    /// <summary>By how much the statuses of a sub character are divided.</summary>
    internal const float SubCharacterShare = 5;

    internal static readonly eStatusType[] ValueOrder =
        [eStatusType.MaxHP, eStatusType.PATK, eStatusType.PDEF, eStatusType.MATK, eStatusType.MDEF, eStatusType.SPD, eStatusType.RSP];

    internal static readonly eStatusType[] ImmunityOrder =
    [
        eStatusType.Fire, eStatusType.Water, eStatusType.Earth, eStatusType.Wind,
        eStatusType.Stun, eStatusType.Freeze, eStatusType.Sleep, eStatusType.Poison, eStatusType.Burn
    ];

    /// <summary>The combat power: the sum of the statuses. Critical values never count.</summary>
    public static int CalcStatusPower(int Hp, int Atk, int Def, int Int, int Mgr, int Agi, float CRI, float CD) =>
        Hp + Atk + Def + Int + Mgr + Agi;

    public static int CalcStatusPower(BattleCharacter unit) =>
        CalcStatusPower(unit.Hp, unit.Atk, unit.Def, unit.Int, unit.Mgr, unit.Agi, 0, 0);

    public static int CeilSubCharacterParam(int value) => (int)MathF.Ceiling(value / SubCharacterShare);

    public static IEnumerable<int> AsEnumerableStatus(ICharacterUnit character) => ValueOrder.Select(character.Points);

    /// <summary>The sum of the sub characters' shares. Each share is rounded up by itself.</summary>
    public static IEnumerable<int> AsEnumerableStatus(ICharacterUnit[] subs) =>
        Lent(type => subs.Sum(sub => CeilSubCharacterParam(sub.Points(type))));

    public static IEnumerable<int> AsEnumerableStatus(ICardUnit[] cards) =>
        Lent(type => cards.Sum(card => card.Points(type)));

    public static IEnumerable<int> AsEnumerableStatus(IWeaponUnit weapon) =>
        Lent(type => weapon.Status?.GetStatus(type) ?? 0);

    public static IEnumerable<int> AsEnumerableStatus(SphereParamData? gains) =>
        gains is null ? Lent(static _ => 0) : [gains.Hp, gains.Atk, gains.Def, gains.Int, gains.Mgr, gains.Agi, 0];

    public static IEnumerable<int> AsEnumerableImmunity(IWeaponUnit[] weapons) =>
        ImmunityOrder.Select(type => weapons.Sum(weapon => weapon.Status?.GetStatus(type) ?? 0));

    public static IEnumerable<int> AsEnumerableImmunity(ICharacterUnit? character) =>
        StatusRateUtil.AsEnumerableImmunityValueRate(character).Select(static value => (int)value);

    public static IEnumerable<int> AsEnumerableImmunity(SphereParamData gains) =>
    [
        gains.RImmunity, gains.BImmunity, gains.YImmunity, gains.GImmunity,
        gains.StanImmunity, gains.FreezeImmunity, gains.SleepImmunity, gains.PoisonImmunity, gains.BurnImmunity
    ];

    /// <summary>
    /// Statuses that sub characters and equipment add: all but SP recovery, which is the main character's alone.
    /// </summary>
    internal static IEnumerable<T> Lent<T>(Func<eStatusType, T> value) where T : struct =>
        ValueOrder.Select(type => type == eStatusType.RSP ? default : value(type));

    static int Points(this IUnit unit, eStatusType type) => (int)unit.Block.GetParam(type);
}
