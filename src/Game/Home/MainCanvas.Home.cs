using Nerith.Home;
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of the home and the dress room.
public sealed partial class MainCanvas
{
    public static UIView? AddDressRoomSelectView(int heroineId) => Content(VIEW_DRESS_ROOM_SELECT, heroineId);
    public static UIView? AddHomeTopView() => Content(VIEW_HOME_TOP);
    public static UIView? AddHomeCampaignView(IReadOnlyList<Api.DataCampaign.Campaign> context) =>
        Overlay(VIEW_HOME_CAMPAIGN, context);
    public static UIView? AddHomeLayoutCardSettingView(MemberSlot context) => Overlay(VIEW_HOME_LAYOUT_CARD, context);
    public static UIView? AddHomeLayoutCharaSettingView(MemberSlot context) => Overlay(VIEW_HOME_LAYOUT_CHARA, context);
    public static UIView? AddHomeLayoutSettingTopView() => Overlay(VIEW_HOME_LAYOUT_TOP);
}
