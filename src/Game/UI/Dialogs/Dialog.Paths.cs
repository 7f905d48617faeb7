namespace Nerith.General;

// The templates of the dialogs.
public sealed partial class Dialog
{
    public const string PATH_DIALOG_COMMON = "Prefabs/UIparts/UI_SubWin_OP";
    public const string PATH_DIALOG_MAINTE = "Prefabs/UIparts/UI_SubWin_MenteDialog";
    public const string PATH_DIALOG_YES_NO_DOWNLOAD = "ViewNew/UI_sub_datadownload";
    public const string PATH_DIALOG_EXTRASHOP = "ViewNew/UI_Sub_ExtraShopInfo";
    public const string PATH_DIALOG_ITEM_REWARD = "Prefabs/SubView/WorldMapAndQuest/UI_TCB_QuestReward";
    public const string PATH_DIALOG_ITEM_RARE_REWARD = "Prefabs/SubView/Battle/UI_TCB_RareDrop";
    public const string PATH_DIALOG_RECOVER_STAMINA = "ViewNew/UI_sub_ItemUse";
    public const string PATH_DIALOG_CONTENT_RELEASE = "Prefabs/Dialogs/ContentReleaseDialog";
    public const string PATH_DIALOG_HOST_SELECT_DIALOG = "Prefabs/Dialogs/HostSelectDialog";
    public const string PATH_DIALOG_THREE_CHOICE_DIALOG = "Prefabs/Dialogs/ThreeChoiceDialog";
    public const string PATH_DIALOG_YES_NO = "Prefabs/Dialogs/YesNoDialog";
    public const string PATH_DIALOG_YES_NO_CLOSE = "Prefabs/Dialogs/YesNoCloseDialog";
    public const string PATH_DIALOG_YES_NO_MSG = "Prefabs/Dialogs/YesNoMsgDialog";
    public const string PATH_DIALOG_CONFIRM = "Prefabs/Dialogs/ConfirmDialog";
    public const string PATH_DIALOG_MIDDLE_TITLE = "Prefabs/Dialogs/MiddleTitleYesNoConfirmDialog";
    public const string PATH_DIALOG_ITEM = "Prefabs/Dialogs/ItemDialog";
    public const string PATH_DIALOG_BATTLE_SKIP = "Prefabs/Dialogs/BattleSkipDialog";
    public const string PATH_DIALOG_AMOUNT = "Prefabs/UIparts/UI_NumSelect";
    public const string PATH_DIALOG_EXCHANGE_AMOUNT = "Prefabs/UIparts/UI_NumSelectExchange";
    public const string PATH_DIALOG_PIECE_AMOUNT = "Prefabs/UIparts/UI_NumSelectPiece";
    public const string PATH_DIALOG_QUEST_SKIP = "Prefabs/UIparts/UI_NumSelectQuest";
    public const string PATH_DIALOG_QUEST_AUTO = "Prefabs/UIparts/UI_NumSelectQuestAuto";
    public const string PATH_DIALOG_ITEM_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfo";
    public const string PATH_DIALOG_CARD_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfoC";
    public const string PATH_DIALOG_CHARM_INFO = "ViewNew/UI_sub_HeroineCharmInfo";
    public const string PATH_DIALOG_MEMORABILIA_INFO = "Prefabs/UIparts/UI_SubWin_ItemInfoOkaeshi";
    public const string PATH_DIALOG_HEROINE_SELECT = "Prefabs/SubView/Album/UI_SubWin_HeroineSelect";
    public const string PATH_DIALOG_DOWNLOAD = "Prefabs/UIparts/UI_SubWin_FirstDownLoad";
    public const string PATH_DIALOG_RETIRE_YES_NO = "ViewNew/UI_sub_BattleRetire";
    public const string PATH_DIALOG_WEAPON_CREATE_YES_NO = "ViewNew/UI_sub_WeaponmakeConfirmation";
    public const string PATH_DIALOG_WEAPON_CREATE_CONFIRM = "ViewNew/UI_sub_WeaponmakeComplete";
    public const string PATH_DIALOG_TUTORIAL = "ViewNew/UI_sub_tutorialComic";
    public const string PATH_DIALOG_TUTORIAL_COMIC = "ViewNew/UI_sub_tutorialComic";
    public const string PATH_DIALOG_TUTORIAL_SPEECH = "Prefabs/SubView/Menu/UI_SubWin_tutorial_Message";
    public const string PATH_DIALOG_TUTORIAL_GUIDE_CHARA = "ViewNew/UI_sub_tutorialGuideChara";
    public const string VIEW_FORMATION_GACHA_OFFER_RATIO = "Prefabs/SubView/Gacha/UI_SubWin_OfferRatio";
    public const string PATH_DIALOG_NEW_CHARACTER = "ViewNew/UI_sub_GachaResultChara";
    public const string PATH_DIALOG_GACHA_EXCHAGE = "ViewNew/UI_sub_GachaExchangeCheck";
    public const string PATH_DIALOG_BUY_ITEM = "Prefabs/SubView/Shop/UI_TCB_BuyItem";
    public const string PATH_DIALOG_TOAST_SELECT = "Prefabs/UIparts/UI_ToastSelect";
    public const string PATH_DIALOG_IDFA = "ViewNew/UI_sub_TitleIDFA";
    public const string PATH_DIALOG_TOS = "ViewNew/UI_sub_TitleFirstTerms";
    public const string PATH_DIALOG_TOS_SUB = "ViewNew/UI_Sub_TitleTerms";
    public const string PATH_DIALOG_HEART_SCOPE_RELEASE_CONFIRM = "ViewNew/UI_sub_IvrelHexOpen";
    public const string PATH_DIALOG_HEART_SCOPE_RELEASED_DETAIL = "ViewNew/UI_sub_IvrelStatus";
    public const string PATH_DIALOG_VOICE_PLAY = "ViewNew/UI_sub_IvrelVoice";
    public const string PATH_DIALOG_INPUT_USER_NAME = "ViewNew/UI_sub_inputPlayerName";
    public const string PATH_DIALOG_QUALITY_SETTINGS = "ViewNew/UI_sub_TitleSetting";
    public const string PATH_DIALOG_HEROINE_Lv_REWARD = "ViewNew/UI_sub_HeroineReward";
    public const string PATH_DIALOG_HINT = "Prefabs/UIparts/UI_hint_base";
    public const string PATH_DIALOG_ITEM_NAVIGATE = "ViewNew/UI_sub_StrengtheningNoItem";
    public const string PATH_DIALOG_TARSK_HELP = "ViewNew/UI_sub_TarskHelpSetting";
    public const string PATH_DIALOG_TARSK_FRIEND = "ViewNew/UI_sub_TarskFriend";
    public const string PATH_DIALOG_FRIEND_APPLY = "Prefabs/UIparts/UI_SubWin_FriendApply";
    // The same two names in ViewNew belong to the screens that say the same.
    public const string PATH_DIALOG_FRIEND_ASSIST = "Prefabs/Dialogs/UI_sub_FriendAssist";
    public const string PATH_DIALOG_CRYSTAL_INSUFFICIENCY = "Prefabs/Dialogs/UI_sub_ShopInsufficiency";
    public const string PATH_DIALOG_SELECT_AGE_TYPE = "ViewNew/UI_sub_parentalControl";
    public const string PATH_DIALOG_GAME_SETTING = "ViewNew/UI_sub_gamesettingForTitle";
    public const string VIEW_GACHA_CARD_DETAIL = "ViewNew/UI_sub_GachaInfo";
    public const string PATH_DIALOG_BOOST = "ViewNew/UI_Sub_HeroineBoostInfo";
    public const string PATH_ITEM_ICON_BASE = "Prefabs/UIparts/UI_ICN_base";
}
