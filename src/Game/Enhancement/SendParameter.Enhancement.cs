using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// What the enhancement scene is told.
public static partial class SendParameter
{
    public const string STRENGTHEN_STATE_KEY = "StrengthenState";
    public const string LIST_CATEGORY_KEY = "ListCategory";

    public static void AddStrengthenState(this Arguments data, StrengthenState state) => Put(data, STRENGTHEN_STATE_KEY, state);
    public static void AddListDispType(this Arguments data, StrengthenListCategory category) =>
        Put(data, LIST_CATEGORY_KEY, category);

    public static StrengthenState GetStrengthenState(this Received? data, StrengthenState defaultState) =>
        data?.GetValueOrDefault(STRENGTHEN_STATE_KEY) is StrengthenState state ? state : defaultState;
    public static StrengthenListCategory GetListDispType(this Received? data, StrengthenListCategory defaultType) =>
        data?.GetValueOrDefault(LIST_CATEGORY_KEY) is StrengthenListCategory category ? category : defaultType;
}
