using static Nerith.UI.SortUtility.ExcludeRefineCategory;
using static Nerith.UI.SortUtility.SortCategory;

namespace Nerith.UI;

public static partial class SortUtility
{
    /// <summary>
    /// The sort keys and filters that the popup offers for a kind of list. A caller can hide some of them, but not add
    /// any that do not fit the kind.
    /// </summary>
    public sealed class DisplayCategory(ListManager.DisplayType type)
    {
        readonly HashSet<Enum> hidden = [];

        public SortType SortType { get; } = type switch
        {
            ListManager.DisplayType.Character => SortType.Character,
            ListManager.DisplayType.Card => SortType.Card,
            ListManager.DisplayType.Weapon or ListManager.DisplayType.SelectedWeapon => SortType.Weapon,
            _ => SortType.None
        };

        public IEnumerable<SortCategory> SortKeys => Shown<SortCategory>(Fits);

        public IEnumerable<RefineCategory> RefineGroups => Shown<RefineCategory>(Fits);

        public IEnumerable<ExcludeRefineCategory> Exclusions => Shown<ExcludeRefineCategory>(Fits);

        public void SetSortDisplay(SortCategory key, bool isDisplay) => Set(key, isDisplay);

        public void SetRefineDisplay(RefineCategory group, bool isDisplay) => Set(group, isDisplay);

        public void SetExcludeRefineDisplay(ExcludeRefineCategory exclusion, bool isDisplay) =>
            Set(exclusion, isDisplay);

        bool Fits(SortCategory key) => key switch
        {
            ID or Lv or Rarity or GetTime => true,
            LimitBreak => IsOneOf(SortType.Card),
            WeaponType => IsOneOf(SortType.Character, SortType.Weapon),
            PossessionNum => IsOneOf(SortType.Weapon),
            EventEffect => IsOpenEvent() && IsOneOf(SortType.Character, SortType.Card),
            SortCategory.Count => false,
            _ => IsOneOf(SortType.Character, SortType.Card)
        };

        bool Fits(RefineCategory group) => group switch
        {
            RefineCategory.Rarity or RefineCategory.WeaponType => IsOneOf(SortType.Character, SortType.Weapon),
            RefineCategory.CardRarity => IsOneOf(SortType.Card),
            RefineCategory.Element or RefineCategory.MainSkillType or RefineCategory.Heroine =>
                IsOneOf(SortType.Character, SortType.Card),
            RefineCategory.Param or RefineCategory.Param_Rate => IsOneOf(SortType.Weapon),
            _ => group == RefineCategory.ExcludeRefine
        };

        bool Fits(ExcludeRefineCategory exclusion) => exclusion switch
        {
            Exclude_LimitBreaked => IsOneOf(SortType.Card),
            EventEffectOnly => IsOpenEvent() && IsOneOf(SortType.Character, SortType.Card),
            Available_LimitBreak => IsOneOf(SortType.Character),
            _ => exclusion == Exclude_LvMax
        };

        bool IsOneOf(params SortType[] kinds) => SortType == SortType.None || kinds.Contains(SortType);

        IEnumerable<T> Shown<T>(Func<T, bool> fits) where T : struct, Enum =>
            Enum.GetValues<T>().Where(entry => fits(entry) && !hidden.Contains(entry));

        void Set(Enum entry, bool isDisplay)
        {
            if (isDisplay)
                hidden.Remove(entry);
            else
                hidden.Add(entry);
        }
    }
}
