namespace Nerith.General;

/// <summary>What a reward, a cost or an owned thing is. Together with an id it names one thing.</summary>
public enum eRewardTypes
{
    None = 0, WeaponMaterial = 1, Item = 2, Weeapon = 3, Card = 4, Character = 5, CardSkill = 6, PassiveSkill = 7,
    ExchangePoint = 8, GachaTicket = 9, Title = 10, Scenario = 11, Parameter = 1001, Poem = 1003, Voice = 1004,
    MainSkillLevel = 1005, HeroineStory = 1010, CharaStory = 1002, FacialMotion = 2005, BodyMotion = 2006, Stage = 2007,
    SubScription = 8000, Fragment = 9991, FriendPoint = 9992, RankMedal = 9994, SoulPoint = 9995, EventPoint = 9996, Money = 9997,
    Drop = 9998, Crystal = 9999
}

/// <summary>Kinds of items that rules ask for; items have further kinds that no rule knows.</summary>
public enum eItemType
{
    RecoverItemStamina = 1100, RecoverItemPvP = 1101, RecoverItemDungeon = 1102, RecoverItemEventStamina = 1110,
    RecoverItemEventPvP = 1111, CharaGrowNormal = 1200, CharaGrowFire = 1201, CharaGrowWater = 1202, CharaGrowEarth = 1203,
    CharaGrowWind = 1204, CardGrowNormal = 1210, CardGrowFire = 1211, CardGrowWater = 1212, CardGrowEarth = 1213,
    CardGrowWind = 1214, CardGrowSkill = 1220, WeaponGrowNormal = 1230, HeartItem = 1300, HeartKeyGeneral = 1310,
    DateTicketNormal = 1400, DatePresentNormal = 1410, BattleSkipTicketNormal = 1500, LessonChargeNormal = 1600,
    LessonLimitNormal = 1610, CharaGachaTicketNormal = 2000, CharaGachaTicket10Normal = 2010, CharaGachaTicketBitNormal = 2020,
    CardGachaTicketNormal = 2050, CardGachaTicket10Normal = 2060, CardGachaTicketBIT_NORMAL = 2070, CharaPieceGeneral = 2100,
    ExchangeMaterialNormal = 3000, ExchangeMaterialWeapon = 3100, ChallengeRecoverDungeon = 4000, ChallengeRecoverRank = 4100
}

/// <summary>Statuses and resistances of a unit.</summary>
public enum eStatusType
{
    None, MaxHP, PATK, MATK, PDEF, MDEF, SPD, CTR, CDAM, ISP, RSP, Sleep, Poison, Stun, Freeze, Burn, SPPoison, SealedSkill,
    Paralyze, Void, Fire, Water, Earth, Wind, RES, ELM, POWER
}

public enum eElementType { Normal, Fire, Water, Earth, Wind, MAX }

public enum eWeaponType { None, Sword, Spear, Knuckle, Bit, Scythe, Num }

public enum eCardRarity { None, R, SR, ER, UR, Num }

public enum eCharacterRarity { None, STAR_1, STAR_2, STAR_3, STAR_4, STAR_5, Num }

/// <summary>Curves of experience.</summary>
public enum eExpType { None, Player, Heroine, Character, Card, Skill, Weapon, Dating }

/// <summary>What a mission asks for.</summary>
public enum eMissionCategory
{
    None = 0, Login = 1, HaveCard = 2, DrawGacha = 3, OrderClearQuest = 4, OrderClearDungeon = 5, ClearMission = 6,
    ArrivalPlayerLevel = 7, ArrivalCountCard = 8, OrderFormation = 9, GrowCard = 10, ArrivalLevelCard = 11, BreakthroughCard = 12,
    BuyShop = 13, UnlockSphere = 14, GenerateWeapon = 15, CompleteLesson = 16, DoDate = 17, ArrivalRankPvP = 18, DoPvP = 19,
    GrowWeapon = 20, CharacterGrow = 21, PanelComplete = 22, OrderClearEventQuest = 23, ArrivalEventPoint = 24, HaveChara = 25,
    ArrivalLevelChara = 26, BreakthroughChara = 27, ArrivalCardSkill = 28, OrvexLogin = 99
}

/// <summary>The set that a mission belongs to; the last three are those of events.</summary>
public enum eMissionType { None, Beginer, Daily, Weekly, Normal, low, middle, high }

public enum eEventTypes { None, Season, MarathonA, PvP, Tarsk, MarathonB, MainQuestDropBonus, DungeonQuestDropBonus }

/// <summary>Why a battle's result lists a reward.</summary>
public enum eQuestRewardReason
{
    None, QuestClear, BronzeTreasure, SilverTreasure, GoldTreasure, RainbowTreasure, BattleMission1, BattleMission2,
    BattleMission3, BattleMissionAll
}

public enum eGachaConditionType { None, Quest, Limited }

public enum eQuestType { None, MainQuest, EventQuest }

public enum eScenarioType { None = 0, Heroine = 2, Card = 3, Character = 1 }

public enum eShopConditionType { None, StartGame, ClearQuest, PlayerLevel, CampaignOffer }

public enum ePresentType { Present, History }

/// <summary>Why a present came; most reasons name a row by an id of their own.</summary>
public enum ePresentReasonType
{
    Other = 1, InventoryOver = 2, CrystalBonus = 3, ShopBuy = 4, TierUp = 5, RankUp = 6, QuestClear = 7, Acceleration = 8,
    LoginBonus = 9, MissionClear = 10, Dating = 11, Heartscope = 12, HeroineLevelUp = 13, CrystalOver = 14, SerialCode = 15,
    All = 16, BattleMission = 17, DungeonClear = 18, Marathon = 19, EventPoint = 20, Exchange = 21, Gacha = 22, Ranking = 23,
    Tower = 24
}

/// <summary>What a ranked match is for.</summary>
public enum PvPType { NormalRank = 1, BountyChallenge, EventRank }

public enum RankingType { Invalid, Heroine, PvPEvent }

public enum eRaidState { NotHelpRequest, HelpRequestForFriends, HelpRequestForAll, Defeated, TimeUp }

/// <summary>How much of what was asked for could be taken out of the present box.</summary>
public enum eNotReceiveType { None, AllReceived, PartNotReceived, AllNotReceived }
