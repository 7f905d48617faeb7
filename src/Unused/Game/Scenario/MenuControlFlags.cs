using System.Globalization;

namespace Nerith.Entity;

/// <summary>
/// Named numbers that switch menus and mark progress. Changes are also written to a store of strings, and reported to
/// hooks.
/// </summary>
public static class MenuControlFlags
{
    /// <summary>The flags. Their names are the keys in the store.</summary>
    public enum Type
    {
        None, DisableHomeMenu, DisableMainMenu, DisableShopMenu, DisableGacyaMenu, DisableStoryMenu, DisableCuranMenu, DisableProfile,
        RingMenuControl, home_position, nochange_home_position, CostumeChange, Date, CuranBoost, GokigenShop, BedIn, JewelShop,
        ShortCutMenu, tutorial_flag, tutorial_end, gacha10_done, extra_character
    }

    static readonly PerGame<State> state = new(static () => new());

    static State Loaded => state.Value is { OriginalData: not null } loaded
        ? loaded
        : throw new InvalidOperationException($"There are no flags yet; call {nameof(SetData)} first.");

    /// <summary>Reads all flags from a store. Keys that are not flags are ignored.</summary>
    public static void SetData(Func<IDictionary<string, string>> store)
    {
        state.Value.Data = store().Where(pair => Contain(pair.Key))
            .ToDictionary(pair => ToType(pair.Key), pair => int.Parse(pair.Value, CultureInfo.InvariantCulture));
        state.Value.OriginalData = store;
    }

    public static bool Contain(string name) => Enum.IsDefined(typeof(Type), name);

    public static Type ToType(string name) => Contain(name) ? Enum.Parse<Type>(name) : Type.None;

    public static int Get(Type flag) => Loaded.Data.GetValueOrDefault(flag);

    public static int Get(string name) => Get(ToType(name));

    public static void Set(Type flag, int value)
    {
        Loaded.Data[flag] = value;
        Loaded.OriginalData!()[$"{flag}"] = value.ToString(CultureInfo.InvariantCulture);
        foreach (var (_, hook) in Loaded.OnSetHooks.ToList())
            hook(flag, value);
    }

    public static void Set(string name, int value) => Set(ToType(name), value);

    /// <summary>Sets a flag to a number in a text, without its fraction.</summary>
    public static void Set(string name, string value) => Set(name, (int)double.Parse(value, CultureInfo.InvariantCulture));

    public static void AddHook(object owner, Action<Type, int> hook) => state.Value.OnSetHooks.Add(new(owner, hook));

    public static void RemoveHook(object owner) =>
        state.Value.OnSetHooks.RemoveAll(hook => ReferenceEquals(hook.Owner, owner));

    sealed record HookData(object Owner, Action<Type, int> Hook);

    sealed class State
    {
        public Func<IDictionary<string, string>>? OriginalData { get; set; }
        public Dictionary<Type, int> Data { get; set; } = [];
        public List<HookData> OnSetHooks { get; } = [];
    }
}
