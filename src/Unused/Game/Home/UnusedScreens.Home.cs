using Nerith.Home;

namespace Nerith.UI;

public static partial class UnusedScreens
{
    extension(MainCanvas)
    {
        public static UIView? AddPointRewardView(int eventPoints) => MainCanvas.Overlay("UI_sub_PointReward", eventPoints);
    }

    extension(UIManager manager)
    {
        /// <summary>Has the home screen offer its mission button for the tutorial, if it is there.</summary>
        public void EmphasisMissionButton(Action action) => manager.HomeTop?.EmphasisMissionButton(action);
    }

    extension(HomeTopPresenter home)
    {
        /// <summary>
        /// Points at the mission button. The first tap runs the action; the next, or the first without one, ends the pointing.
        /// </summary>
        public void EmphasisMissionButton(Action? action)
        {
            if (home.Node.FindBelow("missionButton")?.Get<TutorialEmphasisButton>()?.CreateTutorialClone() is not { } copy)
                return;
            var emphasis = copy.Get<TutorialEmphasisButton>()!;
            Header.Instance.EmphasisButton(copy);
            emphasis.SetHighLight(true);
            emphasis.AddTutorialEmphasisButtonEvent().Subscribe(_ =>
            {
                var due = action ?? EndEmphasis;
                action = null;
                due();
            }).AddTo(home);
        }
    }

    static void EndEmphasis()
    {
        Header.Instance.EmphasisGuardActive(isTouchActive: true, isBgActive: false);
        Header.Instance.EmphasisTouchGuard(false);
        Header.Instance.EmphasisButton(null);
    }
}
