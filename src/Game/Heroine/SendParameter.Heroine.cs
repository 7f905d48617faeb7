using Arguments = System.Collections.Generic.Dictionary<string, object?>;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// What the scenes of the heroines are told.
public static partial class SendParameter
{
    public const string DATA_KEY_PROFILE_TAB = "profile_tab";
    public const string DATA_KEY_SELECT_ID = "select_id";
    public const string DATA_KEY_OPEN_LIST = "open_list";
    public const string COMMUNICATE_HEROINE_KEY = "heroineId", COMMUNICATE_SUB_VIEW_KEY = "sub";

    /// <summary>What the scene of a heroine is told: whom it shows, which of her screens and tabs, and in which state.</summary>
    public static readonly string[] CommunicateKeys =
        [COMMUNICATE_HEROINE_KEY, COMMUNICATE_SUB_VIEW_KEY, DATA_KEY_PROFILE_TAB, "heroine_communicate_state"];

    public static void AddSelectID(this Arguments? data, int targetId) => data?[DATA_KEY_SELECT_ID] = targetId;
    public static void AddProfileTab(this Arguments? data, Contents tab) => data?[DATA_KEY_PROFILE_TAB] = tab;
    public static void AddOpenScenarioList(this Arguments? data) => data?[DATA_KEY_OPEN_LIST] = null;

    public static bool GetOpenScenarioList(this Received? data) => Has(data, DATA_KEY_OPEN_LIST);
    public static int GetSelectID(this Received? data) => Number(data, DATA_KEY_SELECT_ID);
    public static Contents GetProfileTab(this Received? data) => (Contents)Number(data, DATA_KEY_PROFILE_TAB);
}
