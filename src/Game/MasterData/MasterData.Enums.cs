namespace Nerith.General;

/// <summary>The codes that the server, the master data and the client share. Their values are fixed, gaps included.</summary>
public sealed partial class MasterData
{
    /// <summary>What a reward, a cost or an owned thing is; together with an id it names one thing.</summary>
    public enum eRewardTypes
    {
        None, WeaponMaterial, Item, Weeapon, Card, Character, CardSkill, PassiveSkill, ExchangePoint, GachaTicket, Title,
        Scenario, Parameter = 1001, Poem = 1003, Voice, MainSkillLevel, HeroineStory = 1010, CharaStory = 1002,
        FacialMotion = 2005, BodyMotion, Stage, SubScription = 8000, Fragment = 9991, FriendPoint, RankMedal = 9994,
        SoulPoint, EventPoint, Money, Drop, Crystal
    }

    /// <summary>The kinds of items that features tell apart.</summary>
    public enum eItemType
    {
        RecoverItemStamina = 1100, RecoverItemPvP, RecoverItemDungeon, RecoverItemEventStamina = 1110,
        RecoverItemEventPvP, CharaGrowNormal = 1200, CharaGrowFire, CharaGrowWater, CharaGrowEarth, CharaGrowWind,
        CardGrowNormal = 1210, CardGrowFire, CardGrowWater, CardGrowEarth, CardGrowWind, CardGrowSkill = 1220,
        WeaponGrowNormal = 1230, HeartItem = 1300, HeartKeyGeneral = 1310, DateTicketNormal = 1400,
        DatePresentNormal = 1410, BattleSkipTicketNormal = 1500, LessonChargeNormal = 1600, LessonLimitNormal = 1610,
        CharaGachaTicketNormal = 2000, CharaGachaTicket10Normal = 2010, CharaGachaTicketBitNormal = 2020,
        CardGachaTicketNormal = 2050, CardGachaTicket10Normal = 2060, CardGachaTicketBIT_NORMAL = 2070,
        CharaPieceGeneral = 2100, ExchangeMaterialNormal = 3000, ExchangeMaterialWeapon = 3100,
        ChallengeRecoverDungeon = 4000, ChallengeRecoverRank = 4100
    }

    /// <summary>A status of a unit or a resistance.</summary>
    public enum eStatusType
    {
        None, MaxHP, PATK, MATK, PDEF, MDEF, SPD, CTR, CDAM, ISP, RSP, Sleep, Poison, Stun, Freeze, Burn, SPPoison,
        SealedSkill, Paralyze, Void, Fire, Water, Earth, Wind, RES, ELM, POWER
    }

    /// <summary>The element of a unit, a skill or an enemy.</summary>
    public enum eElementType { Normal, Fire, Water, Earth, Wind, MAX }

    /// <summary>The kind of a weapon.</summary>
    public enum eWeaponType { None, Sword, Spear, Knuckle, Bit, Scythe, Num }

    /// <summary>How rare a support card is.</summary>
    public enum eCardRarity { None, R, SR, ER, UR, Num }

    /// <summary>How rare a character is, one to five stars.</summary>
    public enum eCharacterRarity { None, STAR_1, STAR_2, STAR_3, STAR_4, STAR_5, Num }

    /// <summary>Six kinds of effects of cards.</summary>
    public enum eEffectType { ATK = 1, INT, DEF, MGR, CTR, CDAM }

    /// <summary>Whose levels a growth curve gives.</summary>
    public enum eExpType { None, Player, Heroine, Character, Card, Skill, Weapon, Dating }

    /// <summary>What a mission asks for.</summary>
    public enum eMissionCategory
    {
        None, Login, HaveCard, DrawGacha, OrderClearQuest, OrderClearDungeon, ClearMission, ArrivalPlayerLevel,
        ArrivalCountCard, OrderFormation, GrowCard, ArrivalLevelCard, BreakthroughCard, BuyShop, UnlockSphere,
        GenerateWeapon, CompleteLesson, DoDate, ArrivalRankPvP, DoPvP, GrowWeapon, CharacterGrow, PanelComplete,
        OrderClearEventQuest, ArrivalEventPoint, HaveChara, ArrivalLevelChara, BreakthroughChara, ArrivalCardSkill,
        OrvexLogin = 99
    }

    /// <summary>The kind of an event.</summary>
    public enum eEventTypes { None, Season, MarathonA, PvP, Tarsk, MarathonB, MainQuestDropBonus, DungeonQuestDropBonus }

    /// <summary>Why a battle result lists a reward.</summary>
    public enum eQuestRewardReason
    {
        None, QuestClear, BronzeTreasure, SilverTreasure, GoldTreasure, RainbowTreasure, BattleMission1, BattleMission2,
        BattleMission3, BattleMissionAll
    }

    /// <summary>The battle and gacha lines of a heroine, in the order of her voice list.</summary>
    public enum eCharacterVoiceType
    {
        BtlStart_1, BtlStart_2, BtlStartBoss_1, BtlEnd_1, BtlEnd_2, BtlEnd_3, BtlDown_1, BtlDamage_1, BtlDamage_2,
        BtlGetSupport_1, BtlSupport_1, BtlNormalAttack_1, BtlNormalAttack_2, BtlSupportAttack_1, BtlAttackFire_1,
        BtlAttackWater_1, BtlAttackEarth_1, BtlAttackWind_1, BtlAttackNormal_1, BtlAttackNormal_2, BtlSupportRecover_1,
        BtlSupportRecover_2, BtlSupportBuf_1, BtlSupportDebuf_1, BtlUnique00_1, BtlUnique01_1, BtlUnique02_1,
        BtlUnique03_1, BtlUnique04_1, BtlUnique05_1, BtlUnique06_1, GachaCard_1, GachaCard_2, GachaCard_3, GachaCard_4
    }

    /// <summary>When a gacha can be drawn.</summary>
    public enum eGachaConditionType { None, Quest, Limited }

    /// <summary>The kind of a story quest.</summary>
    public enum eQuestType { None, MainQuest, EventQuest }

    /// <summary>Whose story a scenario tells.</summary>
    public enum eScenarioType { None, Heroine = 2, Card, Character = 1 }

    /// <summary>What opens a shop item.</summary>
    public enum eShopConditionType { None, StartGame, ClearQuest, PlayerLevel, CampaignOffer }

    /// <summary>The two lists of the present box.</summary>
    public enum ePresentType { Present, History }

    /// <summary>Why a present has come.</summary>
    public enum ePresentReasonType
    {
        Other = 1, InventoryOver, CrystalBonus, ShopBuy, TierUp, RankUp, QuestClear, Acceleration, LoginBonus,
        MissionClear, Dating, Heartscope, HeroineLevelUp, CrystalOver, SerialCode, All, BattleMission, DungeonClear,
        Marathon, EventPoint, Exchange, Gacha, Ranking, Tower
    }

    /// <summary>How a raid battle stands.</summary>
    public enum eRaidState { NotHelpRequest, HelpRequestForFriends, HelpRequestForAll, Defeated, TimeUp }

    /// <summary>What came of receiving presents.</summary>
    public enum eNotReceiveType { None, AllReceived, PartNotReceived, AllNotReceived }

    /// <summary>The item types of the candy shop's materials.</summary>
    public const int ENERGY_MATERIAL_TYPE = 10, BOOST_MATERIAL_TYPE = 11, CRYSTAL_MATERIAL_TYPE = 12;

    public const int SHOP_ID_LESSON_TICKET = 1, SHOP_ID_BOOST_PASS = 2, SHOP_ID_SKIP_TICKET = 3, SHOP_ID_DUNGEON_TICKET = 4;

    /// <summary>The premium currency as a reward: the free part or the paid one.</summary>
    public const int FREE_CRYSTAL_ID = 0, PAY_CRYSTAL_ID = 1;

    public const int HEROINE_RARITY = 1;
}
