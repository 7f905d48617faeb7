using Nerith.Api.DataUserBattlepass;
using static Nerith.UI.AssetPath;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.UI;

// The table of screens: for each what it is opened with, its kind and its template.
// A context is an object until the screen is written; then it has the type that its presenter takes.
public sealed partial class MainCanvas
{
    // Full screens

    public static UIView? AddBattlePassView(Api.Battlepass.ResponseReward context) => Content(VIEW_BATTLEPASS_TOP, context);
    public static UIView? AddDateView(object context) => Content(VIEW_USER_DATE, context);
    public static UIView? AddDressRoomSelectView(int heroineId) => Content(VIEW_DRESS_ROOM_SELECT, heroineId);
    public static UIView? AddDungeonPortalView(object context) => Content(VIEW_DUNGEON_PORTAL, context);
    public static UIView? AddDungeonQuestSelectView(object context) => Content(VIEW_DUNGEON_QUEST_SELECT, context);
    public static UIView? AddEventPointGachaView(object context) => Content(VIEW_EVENT_GACHA, context);
    public static UIView? AddEventPointShopView(object context) => Content(VIEW_EVENT_SHOP, context);
    public static UIView? AddExchangeView(IReadOnlyList<Api.Exchange.Exchange> context) => Content(VIEW_SHOP_EXCHANGE, context);
    public static UIView? AddFormationCharacterChangeView(object context) => Content(VIEW_FORMATION_CHARACTER_CHANGE, context);
    public static UIView? AddFormationEditUnitView(object context) => Content(VIEW_FORMATION_EDIT_UNIT, context);
    public static UIView? AddFormationSupportChangeView(object context) => Content(VIEW_FORMATION_SUPPORT_CHANGE, context);
    public static UIView? AddFormationTopView(object context) => Content(VIEW_FORMATION_TOP, context);
    public static UIView? AddFormationWeaponChangeView(object context) => Content(VIEW_FORMATION_WEAPON_CHANGE, context);
    public static UIView? AddFriendTopView(object context) => Content(VIEW_FRIEND_TOP, context);
    public static UIView? AddGachaResultView(object context) => Content(VIEW_GACHA_RESULT, context);
    public static UIView? AddGachaTopView() => Content(VIEW_GACHA_TOP);
    public static UIView? AddHeartScopeSelectView(object context) => Content(VIEW_HEART_SCOPE_SELECT, context);
    public static UIView? AddHeartScopeView(object context) => Content(VIEW_HEART_SCOPE, context);
    public static UIView? AddHeroineProfileView(object context) => Content(VIEW_HEROINE_PROFILE, context);
    public static UIView? AddHeroineTopView(object context) => Content(VIEW_HEROINE_TOP, context);
    public static UIView? AddHomeTopView() => Content(VIEW_HOME_TOP);
    public static UIView? AddLimitedPvPTopView(object context) => Content(VIEW_LIMITED_PVP_TOP, context);
    public static UIView? AddLimitedQuestSelectView(object context) => Content(VIEW_QUEST_LMT_SELECT, context);
    public static UIView? AddLimitedTimeShopView(object context) => Content(VIEW_LIMITED_TIME_SHOP, context);
    public static UIView? AddProfileView(object context) => Content(VIEW_PROFILE, context);
    public static UIView? AddPurchaseView(object context) => Content(VIEW_PURCHASE, context);
    public static UIView? AddPvPAttackDeckView(object context) => Content(VIEW_PVP_ATTACK_DECK, context);
    public static UIView? AddPvPDefenseDeckView() => Content(VIEW_PVP_DEFENSE_DECK);
    public static UIView? AddPvPHistoryView(object context) => Content(VIEW_PVP_RESULT_HISTORY, context);
    public static UIView? AddPvPTargetDetailsView(object context) => Content(VIEW_PVP_TARGET_DETAILS, context);
    public static UIView? AddPvPTopView(object context) => Content(VIEW_PVP_TOP, context);
    public static UIView? AddQuestCaseSelectView(object context) => Content(VIEW_QUEST_CASE_SELECT, context);
    public static UIView? AddQuestPortalView(object context) => Content(VIEW_QUEST_PORTAL, context);
    public static UIView? AddQuestSelectView(object context) => Content(VIEW_QUEST_SELECT, context);
    public static UIView? AddRankingView(object context) => Content(VIEW_RANKING, context);
    public static UIView? AddRankMedalShopView(object context) => Content(VIEW_RANK_MEDAL_SHOP, context);
    public static UIView? AddShopView(object context) => Content(VIEW_SHOP, context);
    public static UIView? AddStrengthCardSelectView() => Content(VIEW_STRENGTHEN_CARD_SELECT);
    public static UIView? AddStrengthCardView(object context) => Content(VIEW_STRENGTHEN_CARD, context);
    public static UIView? AddStrengthCharaSelectView() => Content(VIEW_STRENGTHEN_CHARA_SELECT);
    public static UIView? AddStrengthCharaView(object context) => Content(VIEW_STRENGTHEN_CHARA, context);
    public static UIView? AddStrengthenPortalView(object context) => Content(VIEW_STRENGTHEN_PORTAL, context);
    public static UIView? AddStrengthenUnitListView(object context) => Content(VIEW_STRENGTHEN_UNIT_LIST, context);
    public static UIView? AddStrengthWeaponSelectView() => Content(VIEW_STRENGTHEN_WEAPON_SELECT);
    public static UIView? AddStrengthWeaponView(object context) => Content(VIEW_STRENGTHEN_WEAPON, context);
    public static UIView? AddTarskTargetsView(object context) => Content(VIEW_TARSK_TARGETS, context);
    public static UIView? AddTarskTopView(object context) => Content(VIEW_TARSK_TOP, context);
    public static UIView? AddTowerFloorSelectView(object context) => Content(VIEW_TOWER_FLOOR_SELECT, context);
    public static UIView? AddTrainingView() => Content(VIEW_USER_TRAINING);
    public static UIView? AddUserProfileView(object context) => Content(VIEW_USER_PROFILE, context);
    public static UIView? AddWeaponCreateView() => Content(VIEW_WEAPON_CREATE);

    // Windows over them

    public static UIView? AddAccountCoop() => Overlay(VIEW_ACCOUNT_COOP);
    public static UIView? AddAccountPasswordSetting() => Overlay(VIEW_ACCOUNT_PASSWORD_SETTING);
    public static UIView? AddAccountVerification() => Overlay(VIEW_ACCOUNT_VERIFICATION);
    public static UIView? AddAutoFormationView(object context) => Overlay(VIEW_AUTO_FORMATION, context);
    public static UIView? AddBattlePassPurchaseView(object context) => Overlay(VIEW_BATTLEPASS_PURCHASE_TOP, context);
    public static UIView? AddBonusCardView(object context) => Overlay(VIEW_QUEST_LMT_BONUS, context);
    public static UIView? AddCharacterCompareView(object context) => Overlay(VIEW_CHARACTER_COMPARE, context);
    public static UIView? AddCharacterDetailView(object context) => Overlay(VIEW_FORMATION_DETAIL_CHARACTER, context);
    public static UIView? AddCrystalInsufficiencyView(object context) => Overlay(VIEW_CRYSTAL_INSUFFICIENCY, context);
    public static UIView? AddDateScenario(object context) => Overlay(VIEW_USER_DATE_SCENARIO_LIST, context);
    public static UIView? AddEventLoginBonusView(object context) => Overlay(VIEW_LOGINBONUS_EVENT_TOP, context);
    public static UIView? AddFriendAssistDetailView(object context) => Overlay(VIEW_FRIEND_ASSIST, context);
    public static UIView? AddFriendAssistSelectView(object context) => Overlay(VIEW_FRIEND_ASSIST_SELECT, context);
    public static UIView? AddFriendSortView(object context) => Overlay(VIEW_FRIEND_SORT, context);
    public static UIView? AddGachaExchangeListView(int itemNum) => Overlay(VIEW_GACHA_EXCHANGE_LIST, itemNum);
    public static UIView? AddGachaGemCostWidowView(string gachaName) => Overlay(VIEW_GACHA_GEM_COST, gachaName);
    public static UIView? AddGachaSkillMovieView(int data) => Overlay(VIEW_GACHA_SKILL_MOVIE, data);
    public static UIView? AddGameSetting() => Overlay(VIEW_GAME_SETTING);
    public static UIView? AddGemInfo() => Overlay(VIEW_GEM_INFO);
    public static UIView? AddHomeCampaignView(IReadOnlyList<Api.DataCampaign.Campaign> context) => Overlay(VIEW_HOME_CAMPAIGN, context);
    public static UIView? AddHomeLayoutCardSettingView(object context) => Overlay(VIEW_HOME_LAYOUT_CARD, context);
    public static UIView? AddHomeLayoutCharaSettingView(object context) => Overlay(VIEW_HOME_LAYOUT_CHARA, context);
    public static UIView? AddHomeLayoutSettingTopView() => Overlay(VIEW_HOME_LAYOUT_TOP);
    public static UIView? AddItemListView() => Overlay(VIEW_ITEM_LIST);
    public static UIView? AddLessonSelectCharacterView(object context) => Overlay(VIEW_USER_TRAINING_CHARA_SELECT, context);
    public static UIView? AddLessonSelectItemView(object context) => Overlay(VIEW_USER_TRAINING_ITEM_SELECT, context);
    public static UIView? AddLimitedMissionView(object context) => Overlay(VIEW_LIMITED_MISSION_TOP, context);
    public static UIView? AddLimitedQuestRewardView(object context) => Overlay(VIEW_QUEST_LMT_REWARD, context);
    public static UIView? AddLoginBonusView(object context) => Overlay(VIEW_LOGINBONUS_NOMAL_TOP, context);
    public static UIView? AddMissionView(object context) => Overlay(VIEW_MISSION_TOP, context);
    public static UIView? AddNoticeView(NoticePresenter.AwakeData context) => Overlay(VIEW_NOTICE_TOP, context);
    public static UIView? AddPresentBoxView(Api.Presentbox.ResponseGet context) => Overlay(VIEW_PRESENTBOX_TOP, context);
    public static UIView? AddPurchaseHistoryView(object context) => Overlay(VIEW_SHOP_HISTORY, context);
    public static UIView? AddPvPRankRewardsView(object context) => Overlay(VIEW_PVP_RANK_REWARDS, context);
    public static UIView? AddPvPYellListView(object context) => Overlay(VIEW_PVP_YELL_LIST, context);
    public static UIView? AddQuestEnemyView(object context) => Overlay(VIEW_QUEST_ENEMY, context);
    public static UIView? AddQuestFirstRewardView(object context) => Overlay(VIEW_QUEST_FIRST_REWARD, context);
    public static UIView? AddQuestInfoView(object context) => Overlay(VIEW_QUEST_INFO, context);
    public static UIView? AddQuestMemorySelectView(object context) => Overlay(VIEW_QUEST_MEMORY_SELECT, context);
    public static UIView? AddQuestMemoryView(object context) => Overlay(VIEW_QUEST_MEMORY, context);
    public static UIView? AddQuestMissionRewardView(object context) => Overlay(VIEW_QUEST_MISSION_REWARD, context);
    public static UIView? AddQuestScenarioOptionView(object context) => Overlay(VIEW_QUEST_SCENARIO_OPTION, context);
    public static UIView? AddQuestSkiExpResultView(object context) => Overlay(VIEW_QUEST_SKIP_EXP_RESULT, context);
    public static UIView? AddQuestSkipMissionView(object context) => Overlay(VIEW_QUEST_SKIP_MISSION, context);
    public static UIView? AddQuestSkipRewardResultView(object context) => Overlay(VIEW_QUEST_SKIP_REWARD_RESULT, context);
    public static UIView? AddRankingResultView(object context) => Overlay(VIEW_RANKING_RESULT, context);
    public static UIView? AddRankingRewardView(object context) => Overlay(VIEW_RANKING_REWARD, context);
    public static UIView? AddSellWeaponConfirm(object context) => Overlay(VIEW_SELL_WEAPON_CONFIRM, context);
    public static UIView? AddSellWeaponResult(int moneyData) => Overlay(VIEW_SELL_WEAPON_RESULT, moneyData);
    public static UIView? AddSerialInputView() => Overlay(VIEW_SERIAL_INPUT);
    public static UIView? AddSimpleAutoFormationView(object context) => Overlay(VIEW_SIMPLE_AUTO_FORMATION, context);
    public static UIView? AddStrengthenAbilityConfirm(object context) => Overlay(VIEW_STRENGTHEN_ABILITY_CONFIRM, context);
    public static UIView? AddStrengthenAbilityResult(object context) => Overlay(VIEW_STRENGTHEN_ABILITY_RESULT, context);
    public static UIView? AddStrengthenCardConfirm(object context) => Overlay(VIEW_STRENGTHEN_CARD_CONFIRM, context);
    public static UIView? AddStrengthenCardResult(object context) => Overlay(VIEW_STRENGTHEN_CARD_RESULT, context);
    public static UIView? AddStrengthenCharaConfirm(object context) => Overlay(VIEW_STRENGTHEN_CHARA_CONFIRM, context);
    public static UIView? AddStrengthenCharaResult(object context) => Overlay(VIEW_STRENGTHEN_CHARA_RESULT, context);
    public static UIView? AddStrengthenLimitBreakConfirm(object context) => Overlay(VIEW_STRENGTHEN_LIMITBREAK_CONFIRM, context);
    public static UIView? AddStrengthenLimitBreakResult(object context) => Overlay(VIEW_STRENGTHEN_LIMITBREAK_RESULT, context);
    public static UIView? AddStrengthenWeaponConfirm(object context) => Overlay(VIEW_STRENGTHEN_WEAPON_CONFIRM, context);
    public static UIView? AddStrengthenWeaponResult(object context) => Overlay(VIEW_STRENGTHEN_WEAPON_RESULT, context);
    public static UIView? AddSupportCompareView(object context) => Overlay(VIEW_SUPPORT_COMPARE, context);
    public static UIView? AddSupportDetailView(object context) => Overlay(VIEW_FORMATION_DETAIL_SUPPORT, context);
    public static UIView? AddSupportEffectDetail(object context) => Overlay(VIEW_FORMATION_SUPPORTEFFECT_INFO, context);
    public static UIView? AddTarskParticipantsView(object context) => Overlay(VIEW_TARSK_PARTICIPANTS, context);
    public static UIView? AddTarskResultView(object context) => Overlay(VIEW_TARSK_RESULT, context);
    public static UIView? AddUnitElementSortView(object context) => Overlay(VIEW_FORMATION_SORT_MULTI, context);
    public static UIView? AddUserProfileBirthdaySettingView() => Overlay(VIEW_USER_PROFILE_BIRTHDAY_SETTING);
    public static UIView? AddUserProfileCommentTemplateSelectView(int data) => Overlay(VIEW_USER_PROFILE_COMMENT_TEMPLATE_SELECT, data);
    public static UIView? AddUserProfileCommentTopView(Api.User.UserData context) => Overlay(VIEW_USER_PROFILE_COMMENT_TOP, context);
    public static UIView? AddUserProfileCommentWordSelectView(int data) => Overlay(VIEW_USER_PROFILE_COMMENT_WORD_SELECT, data);
    public static UIView? AddUserProfileSelectTitleView(Api.Title.ResponseGet context) => Overlay(VIEW_USER_PROFILE_SELECT_TITLE, context);
    public static UIView? AddUserSupport() => Overlay(VIEW_USER_SUPPORT);
    public static UIView? AddWeaponCompareView(object context) => Overlay(VIEW_WEAPON_COMPARE, context);
    public static UIView? AddWeaponDetailView(object context) => Overlay(VIEW_FORMATION_DETAIL_WEAPON, context);
    public static UIView? AddWeaponMaterialSelectView(object context) => Overlay(VIEW_WEAPON_CREATE_MATERIAL_SELECT, context);

    // Animations that close by themselves

    public static UIView? AddBattlePassAcquiredAnim(object context) => Animation(VIEW_BATTLEPASS_ACQUIRED_ANIM, context);
    public static UIView? AddBattlePassBuyAnim(object context) => Animation(VIEW_BATTLEPASS_BUY_ANIM, context);
    public static UIView? AddBattleRareDropAnim(object context) => Animation(VIEW_BATTLE_RARE_DROP_ANIM, context);
    public static UIView? AddCardGetAnim(object context) => Animation(VIEW_CARD_GET_ANIM, context);
    public static UIView? AddChallengeAnimView() => Animation(VIEW_ANIM_ADD_CHALLENGE);
    public static UIView? AddCharacterGetAnim(object context) => Animation(VIEW_CHARACTER_GET_ANIM, context);
    public static UIView? AddDatePresent(object context) => Animation(VIEW_USER_DATE_PRESENT, context);
    public static UIView? AddDateSpotComplete(object context) => Animation(VIEW_USER_DATE_SPOT_COMPLETE, context);
    public static UIView? AddDateSpotOpen(object context) => Animation(VIEW_USER_DATE_SPOT_OPEN, context);
    public static UIView? AddDateSpotRankUp(object context) => Animation(VIEW_USER_DATE_SPOT_RANK_UP, context);
    public static UIView? AddGetHexAnim(object context) => Animation(VIEW_HEART_SCOPE_GETHEX, context);
    public static UIView? AddGetLoginBonusAllCompleteView(GeneralViewRewards.AwakeData context) =>
        Animation(VIEW_GET_LOGINBONUS_ALL_COMPLETE_ANIM, context);
    public static UIView? AddGetLoginBonusView(object context) => Animation(VIEW_GET_LOGINBONUS_NOMAL, context);
    public static UIView? AddGetMemorabilia(object context) => Animation(VIEW_USER_MEMORABILIA, context);
    public static UIView? AddHeroineExpGet(object context) => Animation(VIEW_USER_HEROINE_EXP_GET, context);
    public static UIView? AddHeroineLvUp(HeroineLvUpArgument context) => Animation(VIEW_USER_HEROINE_LV_UP, context);
    public static UIView? AddLessonResultView(object context) => Animation(VIEW_USER_TRAINING_RESULT, context);
    public static UIView? AddMissionAllClear(object context) => Animation(VIEW_MISSION_ALL_CLEAR, context);
    public static UIView? AddMissionClear(object context) => Animation(VIEW_MISSION_CLEAR, context);
    public static UIView? AddPieceExchangeAnimView(object context) => Animation(VIEW_PIECE_EXCHANGE_ANIM, context);
    public static UIView? AddPresentAllGetAnim(object context) => Animation(VIEW_PRESENTBOX_ALL_ANIM, context);
    public static UIView? AddPresentBoxAnimationView(object context) => Animation(VIEW_PRESENTBOX_ANIM, context);
    public static UIView? AddQuestSkipAnimView() => Animation(VIEW_QUEST_SKIP_ANIM);
    public static UIView? AddRewardGetView(object context) => Animation(VIEW_REWARD_GET, context);
    public static UIView? AddSerialGetView(object context) => Animation(VIEW_SERIAL_GET, context);
    public static UIView? AddShopBuyAnimView(object context) => Animation(VIEW_SHOP_BUY_ANIM, context);
    public static UIView? AddStrengthenAbilityAnim(object context) => Animation(VIEW_STRENGTHEN_ABILITY_ANIM, context);
    public static UIView? AddStrengthenCardAnim(object context) => Animation(VIEW_STRENGTHEN_CARD_ANIM, context);
    public static UIView? AddStrengthenCharaAnim(object context) => Animation(VIEW_STRENGTHEN_CHARA_ANIM, context);
    public static UIView? AddStrengthenLimitBreakAnim(object context) => Animation(VIEW_STRENGTHEN_LIMITBREAK_ANIM, context);
    public static UIView? AddStrengthenWeaponAnim(object context) => Animation(VIEW_STRENGTHEN_WEAPON_ANIM, context);
    public static UIView? AddTradeAnimView(object context) => Animation(VIEW_TRADE_ANIM, context);
    public static UIView? AddWeaponCreateCompleteView(object context) => Animation(VIEW_WEAPON_CREATE_COMPLETE, context);

    // Presentations of growth

    public static UIView? AddAcquirePassive() => Direction(VIEW_CHARA_ACQUIRE_PASSIVE);
    public static UIView? AddCardLevelUp(object context) => Direction(VIEW_CARD_LEVEL_UP, context);
    public static UIView? AddCardLimitBreak(object context) => Direction(VIEW_CARD_LIMIT_BREAK, context);
    public static UIView? AddCharacterLevelUp() => Direction(VIEW_CHARA_LEVEL_UP);
    public static UIView? AddCharacterRarityUp() => Direction(VIEW_CHARA_RARITY_UP);
    public static UIView? AddCharacterScopeOpen() => Direction(VIEW_CHARA_IVREL_SCOPE_OPEN);
    public static UIView? AddMissionPlanView(object context) => Direction(VIEW_MISSION_PLAN, context);
    public static UIView? AddWeaponLevelUp(object context) => Direction(VIEW_WEAPON_LEVEL_UP, context);

    // Screens whose opening takes a decision

    public static UIView? AddHeroineContents(Contents contents, object context) =>
        Overlay(contents is Contents.CharacterScenario or Contents.CardScenario ? VIEW_HEROINEs_SCENARIO : VIEW_HEROINEs_VOICE, context);

    public static UIView? AddOverlayPurchaseView(object context)
    {
        NotBuilt.Yet("telling the products that their shop is an overlay");
        return Overlay(VIEW_PURCHASE, context);
    }

    public static UIView? AddBattlePassReceiveAnim(object? context) => Animation(VIEW_BATTLEPASS_TIER_GET_ANIM, context);

    /// <summary>Shows the first three rewards of each tier over the screen of the pass.</summary>
    public static UIView? AddBattlePassReceiveAnim(IReadOnlyList<TierReward> tiers, UIView passView)
    {
        var sets = tiers
            .Select(static tier => new RewardSet { BaseReward = At(tier, 0), Reward1 = At(tier, 1), Reward2 = At(tier, 2) }).ToList();
        return AddBattlePassReceiveAnim(sets.Count == 0 ? null : (sets, passView));

        static Api.DataReward.Reward? At(TierReward tier, int index) => tier.RewardList.ElementAtOrDefault(index) is { } reward
            ? new() { RewardId = reward.RewardId, RewardType = reward.RewardType, Quantity = reward.Quantity }
            : null;
    }

    static UIView? Content(string name, object? context = null) => Open(CanvasLayer.Content, VIEW_NEW + name, context);

    static UIView? Overlay(string name, object? context = null) => Open(CanvasLayer.Overlay, VIEW_NEW + name, context);

    static UIView? Animation(string name, object? context = null) => Open(CanvasLayer.Overlay, ANIM_VIEW + name, context);

    static UIView? Direction(string name, object? context = null) => Open(CanvasLayer.Overlay, VIEW + name, context);

    internal static UIView? Open(CanvasLayer layer, string path, object? context)
    {
        if (ResourceLoader.Load<Scenode>(path) is { } template)
            return Instance.AddView(layer, template, context);
        Log.Warn($"There is no screen at \"{path}\"; a plain sheet stands in for it.");
        return Instance.Load(layer, PlaceholderPresenter.Template, path);
    }
}
