using Nerith.Api.DataUserInventory;

namespace Nerith.Rules;

/// <summary>A kind of growing. Its number is the type of the items that feed it.</summary>
public enum GrowType { None = -1, LimitBreak = 22, Character = 1200, Card = 1210, Ability = 1220, Weapon = 1230 }

/// <summary>The gold that a point of a material's value costs.</summary>
public enum eCoefficient { Card = 1, Character = 1, Weapon = 10, Ability = 10 }

/// <summary>A number of pieces of one material.</summary>
public readonly record struct Portion(MItem Item, int Count);

/// <summary>
/// A character, a card, a card's skill or a weapon on its way to its level cap: what materials are worth to it, what
/// they cost, and where they take it. The preview and the server both ask this.
/// </summary>
/// <param name="Attribute">Materials of this element are worth half as much again.</param>
public sealed record GrowthTarget(GrowType Type, GrowthCurve Curve, int Level, int Exp, int MaxLevel,
    int Attribute = GrowthTarget.INVALID_ID)
{
    /// <summary>The attribute of a target without an element.</summary>
    public const int INVALID_ID = -1;

    /// <summary>
    /// Card materials have the types from <see cref="GrowType.Card"/> on: the plain one first, then those with an
    /// element.
    /// </summary>
    const int CardTypes = 10;

    public bool IsLevelMax => Level >= MaxLevel;

    /// <summary>The experience that is missing to the cap; none if the curve does not reach that far.</summary>
    public int BlankExp => Math.Max(0, (Curve.Stage(MaxLevel)?.Exp ?? 0) - Exp);

    eCoefficient Coefficient => Type switch
    {
        GrowType.Weapon => eCoefficient.Weapon,
        GrowType.Ability => eCoefficient.Ability,
        GrowType.Card => eCoefficient.Card,
        _ => eCoefficient.Character
    };

    public static GrowthTarget Of(MasterTables master, TUserCharacterInventory character) => new(GrowType.Character,
        master.Curve(eExpType.Character), character.Level, character.Exp, GameDefine.GetCharacterMaxLevel(character.Rare));

    public static GrowthTarget Of(MasterTables master, TUserCardInventory card) => new(GrowType.Card,
        master.Curve(eExpType.Card), card.Level, card.Exp, GameDefine.GetCardMaxLevel(card.Rare, card.LimitBreakTimes),
        master.Find<MSkill>(master.Get<MCard>(card.CardId).AbilityId)?.Attribute ?? INVALID_ID);

    public static GrowthTarget OfSkill(MasterTables master, TUserCardInventory card) =>
        new(GrowType.Ability, master.Curve(eExpType.Skill), card.SkillLevel, card.SkillExp, GameDefine.MAX_SKILL_LEVEL);

    public static GrowthTarget Of(MasterTables master, TUserWeaponInventory weapon) => new(GrowType.Weapon,
        master.Curve(eExpType.Weapon), weapon.Level, weapon.Exp,
        GameDefine.GetWeaponMaxLevel(master.Get<MWeapon>(weapon.WeaponId).Rare));

    /// <summary>
    /// A material without an element gets a number that no unit has, not even one without an element.
    /// </summary>
    public static int GetItemAttribute(MItem item) =>
        (eItemType)item.Type is >= eItemType.CardGrowFire and <= eItemType.CardGrowWind
            ? item.Type - (int)GrowType.Card
            : INVALID_ID - 1;

    public bool Accepts(MItem item) =>
        Type == GrowType.Card ? item.Type - (int)Type is >= 0 and < CardTypes : item.Type == (int)Type;

    public bool IsEffective(MItem item) => GetItemAttribute(item) == Attribute;

    /// <summary>
    /// The experience that a number of one material gives. The bonus for the element is cut to a whole number once, for
    /// all of them.
    /// </summary>
    public int CalcItemExp(MItem item, int num) =>
        IsEffective(item) ? (int)(item.EffectValue * GameDefine.EFFECTIVE_GROW_RATE * num) : item.EffectValue * num;

    public int CalcGetExp(IEnumerable<Portion> selection) =>
        selection.Sum(portion => CalcItemExp(portion.Item, portion.Count));

    /// <summary>The gold that a number of one material costs. The bonus for the element is free.</summary>
    public int CalcMoney(MItem item, int count) => count * (int)Coefficient * item.EffectValue;

    public int CalcMoney(IEnumerable<Portion> selection) =>
        selection.Sum(portion => CalcMoney(portion.Item, portion.Count));

    /// <summary>The level and experience after a gain. Experience beyond the highest level is lost.</summary>
    public (int Level, int Exp) After(int gain) => Curve.Grow(Level, Exp, gain, MaxLevel);
}
