/*
 * Defines the criteria by which cards, weapons and characters are filtered. Most hold a list of
 * chosen values: Choices offers them, and IsMatch turns a record into one such value and looks it
 * up, so both must use the same numbering. The level seed holds a single value instead, and the
 * status seed a table of minimums. While nothing is chosen, IsMatch of the choice seeds is false,
 * so a caller has to check IsActive first.
 */
using System.Globalization;
using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

public sealed class ElementFilterSeedBase() : ListFilterSeedBase("FS_Element"), FilterMatch<TUserCardInventory>
{
    public override Choices Choices => Choices.Elements;

    public bool IsMatch(TUserCardInventory card) => IsChosen((int)new CardData(card).Attribute);
}

public sealed class WeaponFilterSeedBase() : ListFilterSeedBase("FS_Weapon"), FilterMatch<TUserWeaponInventory>
{
    /// <summary>
    /// WeaponKinds counts from 0 and WeaponType from 1; the shift makes kind 0 match a WeaponType
    /// of 1.
    /// </summary>
    public override Choices Choices => Choices.WeaponKinds.Shifted(1);

    /// <summary>
    /// A weapon whose master row is not found does not match, whatever is chosen.
    /// </summary>
    public bool IsMatch(TUserWeaponInventory weapon) =>
        MasterData.GetMWeapon(weapon.WeaponId) is { } row && IsChosen(row.WeaponType);
}

public sealed class CharacterFilterSeedBase() : ListFilterSeedBase("FS_Chara"), FilterMatch<TUserCharacterInventory>
{
    /// <summary>
    /// Leaves out characters with a BookId of 0 or less and builds the list anew at each call.
    /// </summary>
    public override Choices Choices => new("キャラクター",
    [
        .. from row in MasterData.GetMCharacterAll() where row.BookId > 0 orderby row.BookId
           select new Choice(row.Id, row.Name, HeroineId: row.HeroineId)
    ]);

    public bool IsMatch(TUserCharacterInventory character) => IsChosen(character.CharacterId);
}

public sealed class SkillCategoryFilterSeedBase() : ListFilterSeedBase("FS_SkillCategory"), FilterMatch<TUserCardInventory>
{
    public override Choices Choices => Choices.SkillTypes.Shifted(1);

    public bool IsMatch(TUserCardInventory card) => IsChosen(new CardData(card).Ability.SkillCategory);
}

/// <summary>Compares a card's limit breaks, and a character's stars, which she gets by limit breaks.</summary>
public sealed class LimitBreakFilterSeedBase()
    : ListFilterSeedBase("FS_LimitBreak"), FilterMatch<TUserCardInventory>, FilterMatch<TUserCharacterInventory>
{
    /// <summary>
    /// The + 1 includes the maximum itself: a maximum of 5 would give the six choices 0 to 5.
    /// </summary>
    public override Choices Choices =>
        Choices.Counted("限界突破", Enumerable.Range(0, GameDefine.MAX_CHARA_RARITY + 1).Select(static count => $"{count}"))
            with { Columns = 3 };

    public bool IsMatch(TUserCardInventory card) => IsChosen(card.LimitBreakTimes);

    public bool IsMatch(TUserCharacterInventory character) => IsChosen(character.Rare);
}

/// <summary>A card counts as evolved from its first limit break on.</summary>
public sealed class EvolveFilterSeedBase() : ListFilterSeedBase("FS_Evolve"), FilterMatch<TUserCardInventory>
{
    public override Choices Choices => Choices.Counted("進化", ["進化前", "進化後"]);

    /// <summary>
    /// Folds the count into the two choices: 0 stays 0, while 1, 2 and more become 1.
    /// </summary>
    public bool IsMatch(TUserCardInventory card) => IsChosen(Math.Min(card.LimitBreakTimes, 1));
}

/// <summary>
/// Whether a unit is at its highest level. Once the player has chosen one of the two values, only a reset clears it.
/// </summary>
public sealed class LevelMaxFilterSeedBase()
    : ChoiceFilterSeedBase("FS_LevelMax"), FilterMatch<TUserCardInventory>, FilterMatch<TUserWeaponInventory>
{
    /// <summary>
    /// The numbers are stored in the preferences and equal the shifted choices, 1 for NotMax and 2
    /// for Max, so the order must stay.
    /// </summary>
    public enum LevelLimit { None, NotMax, Max }

    /// <summary>The highest level of weapons, which is the same for every rarity.</summary>
    const int WeaponLevelMax = 70;

    LevelLimit levelLimit;

    public override bool IsActive => levelLimit != LevelLimit.None;

    public override Choices Choices => Choices.Counted("レベル", ["Lv最大以外", "Lv最大"]).Shifted(1);

    public override bool IsChosen(int value) => value == (int)levelLimit;

    public override void ResetFilter() => levelLimit = LevelLimit.None;

    /// <summary>
    /// The limit depends on rarity and limit breaks, so the same level can be the highest for one
    /// card and not for another.
    /// </summary>
    public bool IsMatch(TUserCardInventory card) =>
        Fits(card.Level >= GameDefine.GetCardMaxLevel(card.Rare, card.LimitBreakTimes));

    public bool IsMatch(TUserWeaponInventory weapon) => Fits(weapon.Level >= WeaponLevelMax);

    protected override void Choose(int value) => levelLimit = (LevelLimit)value;

    protected override void Write(string name) => Preferences.Game.Set(name, (int)levelLimit);

    /// <summary>
    /// Uses Choose and not Click, so that loading does not run OnValueChange.
    /// </summary>
    protected override void Read(string name) => Choose(Preferences.Game.GetInt(name));

    /// <summary>
    /// A card at level 80 of 80 fits only Max, one at 79 only NotMax; None fits neither.
    /// </summary>
    bool Fits(bool isMax) => levelLimit == (isMax ? LevelLimit.Max : LevelLimit.NotMax);
}

/// <summary>The lowest values that a weapon's main statuses must have: points as X, thousandths as Y.</summary>
public sealed class StatusFilterSeedBase() : FilterSeed("FS_Status"), FilterMatch<TUserWeaponInventory>
{
    const char Separator = 'l';

    readonly Dictionary<eStatusType, Vector2> paramValues = [];

    public override bool IsActive => paramValues.Count > 0;

    public Vector2 this[eStatusType status]
    {
        get => paramValues.GetValueOrDefault(status);
        set
        {
            // A zero pair is removed rather than kept, so that IsActive turns false when the last
            // minimum is cleared.
            if (value == Vector2.Zero)
                paramValues.Remove(status);
            else
                paramValues[status] = value;
            OnValueChange?.Invoke();
        }
    }

    public override void ResetFilter() => paramValues.Clear();

    public bool IsMatch(TUserWeaponInventory weapon)
    {
        var totals = new WeaponData(weapon).GetParamValues();
        // Each minimum must be reached in both parts, and a status that the weapon lacks counts as
        // (0, 0). Against (100, 0), a total of (100, 0) passes and (99, 50) fails.
        return paramValues.All(least => Reaches(totals.GetValueOrDefault(least.Key), least.Value));

        static bool Reaches(Vector2 total, Vector2 least) => total.X >= least.X && total.Y >= least.Y;
    }

    /// <summary>
    /// Status 4 with (100, 50) becomes 4l100l50. Invariant formatting keeps decimal commas out,
    /// which Read would take for the end of an entry.
    /// </summary>
    protected override void Write(string name) => Preferences.Game.Set(name, string.Join(',',
        paramValues.Select(static least =>
            FormattableString.Invariant($"{(int)least.Key}{Separator}{least.Value.X}{Separator}{least.Value.Y}"))));

    protected override void Read(string name)
    {
        paramValues.Clear();
        // Skips entries without three parts or a readable status. It fills the table directly,
        // since the indexer would run OnValueChange.
        foreach (var entry in Preferences.Game.GetString(name).Split(','))
            if (entry.Split(Separator) is [var type, var x, var y, ..] && NumberList.Parse(type) is { } status)
                paramValues[(eStatusType)status] = new Vector2(Number(x), Number(y));

        // NaN would fail every comparison in IsMatch, so it becomes 0, as do infinite and
        // unreadable numbers.
        static float Number(string text) =>
            float.TryParse(text, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value) ? value : 0;
    }
}
