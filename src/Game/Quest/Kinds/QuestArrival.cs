using Nerith.UI;

namespace Nerith.Quests;

/// <summary>The player's arrival in the quest scene. A kind of quest opens its map above the portal.</summary>
/// <param name="Arguments">What the scene was told: whose map to open, and whether to show the chosen quest on it.</param>
public sealed record QuestArrival(
    QuestSceneManager Scene, QuestPortalView Portal, IReadOnlyDictionary<string, object?> Arguments)
{
    /// <summary>Ends the arrival. Until then the loading screen covers the scene.</summary>
    public static void HideLoading() => Loading.Instance.Hide(LoadingType.Tips);

    /// <summary>
    /// Calls the action when the screen has opened. If it is not the expected one, ends the arrival instead.
    /// </summary>
    public static void WhenOpen<T>(UIView? screen, Action<T> opened) where T : UIView
    {
        if (screen is T expected)
            expected.WhenOpen(() => opened(expected));
        else
            HideLoading();
    }

    /// <summary>Ends the arrival on a map, with the chosen quest's information if the scene was told so.</summary>
    /// <param name="openInfo">Opens the information, and then calls its argument.</param>
    public void ShowQuest(Action<Action?> openInfo)
    {
        if (Arguments.IsOpenQuestInfo())
            openInfo(HideLoading);
        else
            HideLoading();
    }
}
