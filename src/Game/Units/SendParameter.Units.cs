using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// What the formation scene is told.
public static partial class SendParameter
{
    public const string FORMATION_SCENE_AFTER_OPEN_VIEW_ACTION_KEY = "FormationSceneAfterOpenView";
    public const string FORMATION_MAIN_KEY = "main";

    public static void AddAfterOpenViewActionForFormationScene(this Arguments? data, Action action) =>
        data?[FORMATION_SCENE_AFTER_OPEN_VIEW_ACTION_KEY] = action;

    public static Action? GetAfterOpenViewActionForFormationScene(this Received? data) =>
        data?.GetValueOrDefault(FORMATION_SCENE_AFTER_OPEN_VIEW_ACTION_KEY) as Action;
}
