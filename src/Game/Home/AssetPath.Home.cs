namespace Nerith.UI;

// The templates of the screens of the home and the dress room.
public static partial class AssetPath
{
    public const string VIEW_DRESS_ROOM_SELECT = "UI_view_DressRoom";
    public const string VIEW_HOME_TOP = "UI_view_home";
    public const string VIEW_HOME_LAYOUT_TOP = "UI_sub_homeSetting";
    public const string VIEW_HOME_LAYOUT_CHARA = "UI_sub_homeSetting_charaSelect";
    public const string VIEW_HOME_LAYOUT_CARD = "UI_sub_homeSetting_cardSelect";
    public const string VIEW_HOME_CAMPAIGN = "UI_sub_infoSP";
}
