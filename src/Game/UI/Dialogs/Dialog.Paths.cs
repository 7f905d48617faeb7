namespace Nerith.General;

// Paths of the templates that any feature can use. The paths of other dialogs are defined beside their factories.
public sealed partial class Dialog
{
    public const string PATH_DIALOG_COMMON = "Prefabs/UIparts/UI_SubWin_OP";
    public const string PATH_DIALOG_MAINTE = "Prefabs/UIparts/UI_SubWin_MenteDialog";
    public const string PATH_DIALOG_YES_NO_DOWNLOAD = "ViewNew/UI_sub_datadownload";
    public const string PATH_DIALOG_EXTRASHOP = "ViewNew/UI_Sub_ExtraShopInfo";
    public const string PATH_DIALOG_CONTENT_RELEASE = "Prefabs/Dialogs/ContentReleaseDialog";
    public const string PATH_DIALOG_THREE_CHOICE_DIALOG = "Prefabs/Dialogs/ThreeChoiceDialog";
    public const string PATH_DIALOG_ITEM_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfo";
    public const string PATH_DIALOG_MEMORABILIA_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfoOkaeshi";
    public const string PATH_DIALOG_TUTORIAL = "ViewNew/UI_sub_tutorialComic";
    public const string PATH_DIALOG_TOAST_SELECT = "Prefabs/UIparts/UI_ToastSelect";
    public const string PATH_DIALOG_HINT = "Prefabs/UIparts/UI_hint_base";
    public const string PATH_ITEM_ICON_BASE = "Prefabs/UIparts/UI_ICN_base";
}
