using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// Entry points of the screens in this folder. Nothing in the game calls them yet.
public sealed partial class MainCanvas
{
    public static UIView? AddMissionPlanSelectView(Api.Mission.ResponseGet context) =>
        Direction(VIEW_MISSION_PLAN_SELECT, context);
    public static UIView? AddMissionPlanView(MissionPlanData context) => Direction(VIEW_MISSION_PLAN, context);
    public static UIView? AddSerialGetView(SerialGetPresenter.Context context) => Animation(VIEW_SERIAL_GET, context);
}
