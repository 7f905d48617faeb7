namespace Nerith.UI;

/// <summary>
/// The sort setting for lists of other players, who are sorted by the character that each of them lends.
/// </summary>
public static class FriendSortUtility
{
    public enum SortCategory { SkillLv, SkillType, Element, StruggleForce, Lv }

    public enum ExcludeRefineCategory { EventEffectOnly }

    static readonly string[] keyNames = ["スキルLv", "スキル種", "属性", "戦闘力", "キャラLv"];

    public static string SortCategoryName(SortCategory type) => keyNames.ElementAtOrDefault((int)type) ?? "";

    public sealed class SortParam : SortSetting
    {
        public SortParam() => basicSortCategory = SortCategory.Lv;

        public SortCategory basicSortCategory { get => (SortCategory)Key; set => Key = (int)value; }

        public RefineList rarityRefineParam { get; } = new("RarityRefineParam");
        public RefineList elementRefineParam { get; } = new("ElementRefineParam");
        public RefineList skillTypeRefineParam { get; } = new("SkillTypeRefineParam");
        public RefineList excludeRefineParam { get; } = new("ExcludeRefineParam", marksEmpty: false);

        protected override Enum NamedKey => basicSortCategory;

        protected override IReadOnlyList<RefineList> Lists =>
            [rarityRefineParam, elementRefineParam, skillTypeRefineParam, excludeRefineParam];
    }
}
