/*
 * Opens the mission plan and serial code screens on the main canvas, pairing each asset path with
 * its context type. The result can be null, so callers must check it.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

public static partial class UnusedScreens
{
    extension(MainCanvas)
    {
        public static UIView? AddMissionPlanSelectView(Api.Mission.ResponseGet context) =>
            MainCanvas.Direction(VIEW_MISSION_PLAN_SELECT, context);
        public static UIView? AddMissionPlanView(MissionPlanData context) => MainCanvas.Direction(VIEW_MISSION_PLAN, context);
        public static UIView? AddSerialGetView(SerialGetPresenter.Context context) => MainCanvas.Animation(VIEW_SERIAL_GET, context);
    }
}
