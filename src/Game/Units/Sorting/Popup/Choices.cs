namespace Nerith.UI;

/// <summary>The toggles below one heading of the sort popup.</summary>
public sealed record Choices(string Title, IReadOnlyList<Choice> Entries, int Columns = Choices.MostColumns)
{
    const int MostColumns = 5;

    static readonly string[] weaponSprites =
        ["IconWeapon_Sword", "IconWeapon_Spear", "IconWeapon_Fist", "IconWeapon_Bit", "IconWeapon_Scythe"];

    static readonly string[] skillSprites =
        ["IconSmall_SkillAttack", "IconSmall_SkillAssist", "IconSmall_SkillMagic", "IconSmall_SkillSupport"];

    public static Choices Orders => Counted("並び順", ["昇順", "降順"]);

    public static Choices Rarities =>
        Counted("レアリティ", Enumerable.Range(1, GameDefine.MAX_CHARA_RARITY).Select(static stars => $"★{stars}"));

    public static Choices CardRarities => Counted("レアリティ", Enum.GetNames<eCardRarity>()[1..^1]);

    public static Choices SkillRanks => Counted("ランク", Enum.GetNames<Battle.SkillRank>()[1..]) with { Columns = 3 };

    public static Choices Elements => new("属性",
    [
        .. from element in Enum.GetValues<eElementType>()[..^1]
           select new Choice((int)element, MasterData.GetElementTypeName(element), $"Element_{element}")
    ]);

    public static Choices WeaponKinds =>
        new("武器種", [.. weaponSprites.Select(static (sprite, index) =>
            new Choice(index, WeaponTypes.Names[index + 1], sprite))]);

    public static Choices SkillTypes => new("スキル種",
        [.. skillSprites.Select(static (sprite, index) =>
            new Choice(index, CharaMenuUtility.GetSkillCategoryEnglishText(index + 1), sprite))]);

    /// <summary>A toggle for each heroine, in two rows of equal length if they fit.</summary>
    public static Choices Heroines => new("ヒロイン",
        [.. MasterData.GetMHeroineAll().Select(static row => new Choice(row.Id - 1, row.PersonalName, HeroineId: row.Id))],
        Math.Min((MasterData.GetMHeroineAll().Count + 1) / 2, MostColumns));

    public static Choices MainStatuses(string title) =>
        Counted(title, SortUtility.ToggleStatuses.Select(static status => MasterData.GetStatusTypeName(status, false)))
            with { Columns = 3 };

    /// <summary>Toggles with the values 0, 1, 2 and so on.</summary>
    public static Choices Counted(string title, IEnumerable<string> labels) =>
        new(title, [.. labels.Select(static (label, index) => new Choice(index, label))]);

    public static Choices Of<T>(string title, IEnumerable<T> values, Func<T, string> label) where T : Enum =>
        new(title, [.. values.Select(value => new Choice((int)(object)value, label(value)))]);

    /// <summary>
    /// The same toggles with all values raised by a step. Toggles whose value would be below 0 are left out.
    /// </summary>
    public Choices Shifted(int step) => this with
    {
        Entries = [.. from entry in Entries where entry.Value + step >= 0 select entry with { Value = entry.Value + step }]
    };
}

/// <summary>
/// One toggle: its value and its label, optionally with a sprite of the icons' atlas or a heroine's face.
/// </summary>
public sealed record Choice(int Value, string Label, string Sprite = "", int HeroineId = 0);
