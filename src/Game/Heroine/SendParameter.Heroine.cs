/*
 * Writes and reads the arguments that tell the heroine scene whom to show and which screen to
 * open. Each Add method stores a value under a key, and the Get method of the same name reads it
 * back after the scene change. Both sides accept null: adding then does nothing, and reading falls
 * back to a default.
 */
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;
using HeroineView = Nerith.UI.CommunicateUIManager.SubView;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// The arguments of the scene of a heroine: whom it shows, and which of her screens opens at once.
public static partial class SendParameter
{
    public const string DATA_KEY_PROFILE_TAB = "profile_tab";
    /// <summary>
    /// This key and the next are not among CommunicateKeys, so the header's section does not pass
    /// them on.
    /// </summary>
    public const string DATA_KEY_SELECT_ID = "select_id";
    public const string DATA_KEY_OPEN_LIST = "open_list";

    /// <summary>The arguments that the header's section of the heroines passes on to the scene.</summary>
    public static readonly string[] CommunicateKeys =
    [
        CommunicateSceneManager.DATA_KEY_HEROINE_ID, CommunicateUIManager.DATA_KEY_SUB_VIEW, DATA_KEY_PROFILE_TAB,
        CommunicateSceneManager.HEROINE_COMMUNICATE_STATE_KEY
    ];

    /// <summary>
    /// With null data the assignment is skipped, so callers need no check of their own.
    /// </summary>
    public static void AddCommunicateHeroineID(this Arguments? data, int heroineId) =>
        data?[CommunicateSceneManager.DATA_KEY_HEROINE_ID] = heroineId;
    public static void AddHeroineCommunicateState(this Arguments? data, HeroineCommunicateState state) =>
        data?[CommunicateSceneManager.HEROINE_COMMUNICATE_STATE_KEY] = state;
    public static void AddCommunicateSubView(this Arguments? data, HeroineView subView) =>
        data?[CommunicateUIManager.DATA_KEY_SUB_VIEW] = subView;
    public static void AddSelectID(this Arguments? data, int targetId) => data?[DATA_KEY_SELECT_ID] = targetId;
    public static void AddProfileTab(this Arguments? data, Contents tab) => data?[DATA_KEY_PROFILE_TAB] = tab;
    /// <summary>
    /// Only the key's presence counts, so the value is null; GetOpenScenarioList asks whether the
    /// key is there.
    /// </summary>
    public static void AddOpenScenarioList(this Arguments? data) => data?[DATA_KEY_OPEN_LIST] = null;

    /// <summary>
    /// The default applies if the key is missing or its value is null or not an int. A stored 0 is
    /// returned as 0.
    /// </summary>
    public static int GetCommunicateHeroineID(this Received? data, int defaultHeroineID) =>
        data?.GetValueOrDefault(CommunicateSceneManager.DATA_KEY_HEROINE_ID) as int? ?? defaultHeroineID;
    /// <summary>
    /// The value must have been stored as this very type. A plain int under the key does not match
    /// and gives the default.
    /// </summary>
    public static HeroineCommunicateState GetHeroineCommunicateState(this Received? data, HeroineCommunicateState defaultState) =>
        data?.GetValueOrDefault(CommunicateSceneManager.HEROINE_COMMUNICATE_STATE_KEY) as HeroineCommunicateState?
            ?? defaultState;
    public static HeroineView GetCommunicateSubView(this Received? data) =>
        data?.GetValueOrDefault(CommunicateUIManager.DATA_KEY_SUB_VIEW) as HeroineView? ?? HeroineView.None;
    public static bool GetOpenScenarioList(this Received? data) => Has(data, DATA_KEY_OPEN_LIST);
    public static int GetSelectID(this Received? data) => Number(data, DATA_KEY_SELECT_ID);
    public static Contents GetProfileTab(this Received? data) => (Contents)Number(data, DATA_KEY_PROFILE_TAB);
}
