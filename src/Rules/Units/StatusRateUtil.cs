namespace Nerith.Rules;

/// <summary>
/// The fractional statuses of all that a row of a party is made of. Rates come as critical rate, critical damage,
/// resistance; the other orders are those of <see cref="StatusUtil"/>.
/// </summary>
public static class StatusRateUtil
{
    /// <summary>The sum of the cards' resistances is divided by this.</summary>
    internal const int CardShare = 10;

    /// <summary>Panels count chances in percent, battles in thousandths.</summary>
    internal const int ThousandthsInPercent = 10;

    static readonly Func<IUnit, float>[] rateOrder =
        [static unit => unit.Block.CrtRate, static unit => unit.Block.CrtDamage, static unit => unit.Immunity];

    /// <summary>Unlike whole numbers, a sub character's share of a rate is not rounded.</summary>
    public static float CeilSubCharacterParam(float value) => value / StatusUtil.SubCharacterShare;

    public static IEnumerable<float> AsEnumerableStatusRate(ICharacterUnit character) =>
        rateOrder.Select(rate => rate(character));

    public static IEnumerable<float> AsEnumerableStatusRate(ICharacterUnit[] subs) =>
        rateOrder.Select(rate => subs.Sum(sub => CeilSubCharacterParam(rate(sub))));

    public static IEnumerable<float> AsEnumerableStatusRate(ICardUnit[] cards) =>
        rateOrder.Select(rate => cards.Sum(card => rate(card)));

    /// <summary>Weapons have their critical points in thousandths, as battles count them.</summary>
    public static IEnumerable<float> AsEnumerableStatusRate(IWeaponUnit weapon) => weapon.Status is not { } status ? [0, 0, 0]
        : [status.CRIRate + status.CRI / ThousandthsInPercent, status.CDRate + status.CD / ThousandthsInPercent, 0];

    public static IEnumerable<float> AsEnumerableStatusRate(SphereParamData? gains) =>
        [gains?.CRI ?? 0, gains?.CD ?? 0, gains?.Immunity ?? 0];

    public static IEnumerable<float> AsEnumerableStatusValueRate(IWeaponUnit weapon) =>
        StatusUtil.Lent(type => weapon.Status?.GetStatusRate(type) ?? 0);

    /// <summary>Characters and cards have one resistance against everything.</summary>
    public static IEnumerable<float> AsEnumerableImmunity(IUnit unit) =>
        StatusUtil.ImmunityOrder.Select(_ => unit.Immunity);

    public static IEnumerable<float> AsEnumerableImmunity(ICardUnit[] cards) =>
        StatusUtil.ImmunityOrder.Select(_ => cards.Sum(static card => card.Immunity) / CardShare);

    public static IEnumerable<float> AsEnumerableImmunityValueRate(IWeaponUnit[] weapons) =>
        StatusUtil.ImmunityOrder.Select(type => weapons.Sum(weapon => weapon.Status?.GetStatusRate(type) ?? 0));

    public static IEnumerable<float> AsEnumerableImmunityValueRate(ICharacterUnit? character) =>
        StatusUtil.ImmunityOrder.Select(_ => character?.Immunity ?? 0);
}
