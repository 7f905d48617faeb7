namespace Nerith.UI;

/// <summary>
/// The fractional statuses of all that a row of a party is made of. Rates come as critical rate, critical damage, resistance;
/// the other orders are those of <see cref="StatusUtil"/>.
/// </summary>
public static class StatusRateUtil
{
    static readonly Func<IUnitRates, float>[] rateOrder = [static unit => unit.CRI, static unit => unit.CD, static unit => unit.Immunity];

    /// <summary>Unlike whole numbers, a sub character's share of a rate is not rounded.</summary>
    public static float CeilSubCharacterParam(float value) => value / StatusUtil.SubCharacterShare;

    public static IEnumerable<float> AsEnumerableStatusRate(CharacterData character) => rateOrder.Select(rate => rate(character));

    public static IEnumerable<float> AsEnumerableStatusRate(CharacterData[] subs) =>
        rateOrder.Select(rate => subs.Sum(sub => CeilSubCharacterParam(rate(sub))));

    public static IEnumerable<float> AsEnumerableStatusRate(CardData[] cards) => rateOrder.Select(rate => cards.Sum(card => rate(card)));

    public static IEnumerable<float> AsEnumerableStatusRate(WeaponData weapon) =>
        [weapon.Status?.CRIRate ?? 0, weapon.Status?.CDRate ?? 0, 0];

    public static IEnumerable<float> AsEnumerableStatusRate(SphereParamData? gains) =>
        [gains?.CRI ?? 0, gains?.CD ?? 0, gains?.Immunity ?? 0];

    public static IEnumerable<float> AsEnumerableStatusValueRate(WeaponData weapon) =>
        StatusUtil.Lent(type => weapon.Status?.GetStatusRate(type) ?? 0);

    /// <summary>Characters and cards have one resistance against everything.</summary>
    public static IEnumerable<float> AsEnumerableImmunity(IUnitRates unit) => StatusUtil.ImmunityOrder.Select(_ => unit.Immunity);

    public static IEnumerable<float> AsEnumerableImmunity(CardData[] cards) =>
        StatusUtil.ImmunityOrder.Select(_ => cards.Sum(static card => card.Immunity) / Parameter.SUB_CARD_MAX_NUM);

    public static IEnumerable<float> AsEnumerableImmunityValueRate(WeaponData[] weapons) =>
        StatusUtil.ImmunityOrder.Select(type => weapons.Sum(weapon => weapon.Status?.GetStatusRate(type) ?? 0));

    public static IEnumerable<float> AsEnumerableImmunityValueRate(CharacterData? character) =>
        StatusUtil.ImmunityOrder.Select(_ => character.IsNull() ? 0 : character.Immunity);
}

/// <summary>The rates that characters and cards have alike.</summary>
public interface IUnitRates
{
    float CRI { get; }
    float CD { get; }
    float Immunity { get; }
}
