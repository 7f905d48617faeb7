/*
 * Builds a filter from a mask of criteria and tests records against it. FilterContent owns the
 * controls and leaves matching, saving and loading to a FilterContentBase, which holds one seed
 * for each supported criterion. CreateSeedsUI has to come first, because the other calls work on
 * the seeds it creates; without seeds, every record matches. Load and ResetFilters change the
 * seeds and then refresh the views, which would otherwise go on showing the earlier choices.
 */
using static Nerith.UI.FilterContent;

namespace Nerith.UI;

/// <summary>The controls of a filter, one for each criterion (seed) that its caller asks for.</summary>
public sealed class FilterContent : Component
{
    /// <summary>The criteria. Rank has a control but no seed, since no record has a rank.</summary>
    [Flags]
    public enum FilterSeedType
    {
        Element = 1, Rank = 2, Weapon = 4, Character = 8, SkillCategory = 16,
        LimitBreak = 32, Evolve = 64, Status = 128, LevelMax = 256
    }

    [Authored] readonly Scenode content = null!;

    readonly FilterContentBase filterContentBase = new();
    readonly List<FilterSeedView> views = [];

    public void CreateSeedsUI(FilterSeedType mask)
    {
        // Old controls go before the seeds are replaced, so no view stays bound to a discarded
        // seed.
        views.ForEach(static view => view.Node.DestroyNow());
        views.Clear();
        filterContentBase.CreateSeeds(mask);
        foreach (var kind in Enum.GetValues<FilterSeedType>().Where(kind => mask.HasFlag(kind)))
        {
            var template = FilterContentBase.SeedPath(kind == FilterSeedType.Status ? "StatusFilter" : "ChoiceFilter");
            var view = ResourceLoader.Load<Scenode>(template)!.Instantiate(content).Get<FilterSeedView>()!;
            view.Node.Name = $"{kind}Filter";
            // For Rank the indexer gives null, so Show receives no seed, though the control is
            // created all the same.
            view.Show(filterContentBase[kind]);
            views.Add(view);
        }
    }

    public bool IsMatch<T>(T data) => filterContentBase.IsMatch(data);

    public void Save(string key) => filterContentBase.Save(key);

    public void Load(string key)
    {
        filterContentBase.Load(key);
        Refresh();
    }

    public void ResetFilters()
    {
        filterContentBase.ResetFilters();
        Refresh();
    }

    new void Refresh() => views.ForEach(static view => view.Refresh());
}

/// <summary>
/// The filter itself, without controls. A record matches if it passes every active seed that can judge such records.
/// </summary>
public sealed class FilterContentBase
{
    readonly OrderedDictionary<FilterSeedType, FilterSeed> seeds = [];

    public FilterSeed? this[FilterSeedType kind] => seeds.GetValueOrDefault(kind);

    public static string SeedPath(string template) => $"Prefabs/Dialogs/Filter/{template}";

    public static FilterSeed? InstantiateSeed(FilterSeedType kind) => kind switch
    {
        FilterSeedType.Element => new ElementFilterSeedBase(),
        FilterSeedType.Weapon => new WeaponFilterSeedBase(),
        FilterSeedType.Character => new CharacterFilterSeedBase(),
        FilterSeedType.SkillCategory => new SkillCategoryFilterSeedBase(),
        FilterSeedType.LimitBreak => new LimitBreakFilterSeedBase(),
        FilterSeedType.Evolve => new EvolveFilterSeedBase(),
        FilterSeedType.Status => new StatusFilterSeedBase(),
        FilterSeedType.LevelMax => new LevelMaxFilterSeedBase(),
        _ => null
    };

    public void CreateSeeds(FilterSeedType mask)
    {
        // Clearing drops the choices held in the old seeds and keeps Add from meeting a duplicate
        // key on a second call. A mask of 5 then creates the Element and Weapon seeds.
        seeds.Clear();
        foreach (var kind in Enum.GetValues<FilterSeedType>())
            if (mask.HasFlag(kind) && InstantiateSeed(kind) is { } seed)
                seeds.Add(kind, seed);
    }

    /// <summary>
    /// With no active seed the result is true. Otherwise the first seed that refuses the record
    /// ends the loop, while a seed without FilterMatch for T is logged and passed over. T is the
    /// type at the call, so the caller's declared type decides which seeds can judge.
    /// </summary>
    public bool IsMatch<T>(T data)
    {
        foreach (var seed in seeds.Values.Where(static seed => seed.IsActive))
            if (seed is not FilterMatch<T> judge)
                Log.Info($"{seed.GetType().Name}は、FilterMatch<{typeof(T).Name}>を持ちません。");
            else if (!judge.IsMatch(data))
                return false;
        return true;
    }

    public void Save(string key)
    {
        foreach (var seed in seeds.Values)
            seed.Save(key);
        // Runs once, after each seed has saved its part under the key.
        Preferences.Game.Save();
    }

    /// <summary>
    /// Reaches just the seeds that exist now, so a criterion outside the last mask is not loaded.
    /// </summary>
    public void Load(string key)
    {
        foreach (var seed in seeds.Values)
            seed.Load(key);
    }

    public void ResetFilters()
    {
        foreach (var seed in seeds.Values)
            seed.ResetFilter();
    }
}
