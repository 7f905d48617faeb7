namespace Nerith.General;

// The templates of the dialogs that any feature can use. The others stand beside their dialogs.
public sealed partial class Dialog
{
    public const string PATH_DIALOG_COMMON = "Prefabs/UIparts/UI_SubWin_OP";
    public const string PATH_DIALOG_MAINTE = "Prefabs/UIparts/UI_SubWin_MenteDialog";
    public const string PATH_DIALOG_YES_NO_DOWNLOAD = "ViewNew/UI_sub_datadownload";
    public const string PATH_DIALOG_EXTRASHOP = "ViewNew/UI_Sub_ExtraShopInfo";
    public const string PATH_DIALOG_CONTENT_RELEASE = "Prefabs/Dialogs/ContentReleaseDialog";
    public const string PATH_DIALOG_THREE_CHOICE_DIALOG = "Prefabs/Dialogs/ThreeChoiceDialog";
    public const string PATH_DIALOG_YES_NO = "Prefabs/Dialogs/YesNoDialog";
    public const string PATH_DIALOG_YES_NO_CLOSE = "Prefabs/Dialogs/YesNoCloseDialog";
    public const string PATH_DIALOG_YES_NO_MSG = "Prefabs/Dialogs/YesNoMsgDialog";
    public const string PATH_DIALOG_CONFIRM = "Prefabs/Dialogs/ConfirmDialog";
    public const string PATH_DIALOG_MIDDLE_TITLE = "Prefabs/Dialogs/MiddleTitleYesNoConfirmDialog";
    public const string PATH_DIALOG_ITEM = "Prefabs/Dialogs/ItemDialog";
    public const string PATH_DIALOG_ITEM_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfo";
    public const string PATH_DIALOG_MEMORABILIA_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfoOkaeshi";
    public const string PATH_DIALOG_TUTORIAL = "ViewNew/UI_sub_tutorialComic";
    public const string PATH_DIALOG_TOAST_SELECT = "Prefabs/UIparts/UI_ToastSelect";
    public const string PATH_DIALOG_HINT = "Prefabs/UIparts/UI_hint_base";
    public const string PATH_ITEM_ICON_BASE = "Prefabs/UIparts/UI_ICN_base";
}
