namespace Nerith.General;

/// <summary>Every error that the game shows or tests, its own and those of the server.</summary>
public enum ErrorCode
{
    None = 0,
    Error = 500,

    MasterLoadFailed = 1000,
    MasterMismatch = 1001,
    AssetBundleNotFound = 2000,
    SoundNotFound = 2001,
    WebImageNotFound = 2002,
    SceneInitializeFailed = 3000,
    AssetBundleNotLoaded = 3001,
    ResponseHeaderParseFailed = 4000,
    ResponseBodyParseFailed = 4001,
    DiskSpaceShortage = 5000,
    UnsupportedRewardType = 6000,
    StaminaShortage = 7000,
    InsufficientCandy = 7001,
    GoldShortage = 7002,

    // Connection and login
    ConnectionTimeout = 8000,
    ConnectionNotReachable = 8001,
    ForceUpdate = 8002,
    Maintenance = 8003,
    MasterUpdate = 8004,
    AnotherLogin = 8005,
    AccountBan = 8006,
    UnknownError = 8500,
    UnknownServerError = 8501,

    // Payment service
    Paxora_ERROR_UNKNOWN = 9000,
    Paxora_ERROR_USER_NOT_FOUND = 9001,
    Paxora_ERROR_AUTH_USER_FAILED = 9002,
    PaxoraUnknownFailed = 9000,
    PaxoraUserNotFound = 9001,
    PaxoraAuthUserFailed = 9002,
    PaxoraGetPaymentFailed = 9003,
    PaxoraPostPaymentFailed = 9004,
    PaxoraReceiptVerificationFailed = 9005,
    PaxoraSignatureVerificationFailed = 9006,
    PaxoraInputFailed = 9010,
    PaxoraErrorValidatePayloadISS = 9101,
    PaxoraErrorValidateAud = 9102,
    PaxoraErrorValidateSub = 9103,
    PaxoraErrorValidateNonce = 9104,
    PaxoraErrorValidateAtHash = 9105,
    PaxoraErrorValidateExp = 9106,

    // Accounts
    UserGeneratedRetryCountExceeded = 10000,
    AlreadyUserGenerated = 10001,
    InvalidUserGeneratedAccess = 10002,
    AccessUsersNotFound = 10003,
    NoPurchaseHistory = 10003,
    ErrorWarningWord = 10014,

    // Weapons and inventory
    IllegalWeaponGeneration = 20000,
    WeaponCannotBeGenerated = 20001,
    InvalidInventoryOperation = 30000,

    // Quests
    QuestAlreadyStarted = 40000,
    InvalidQuestTerminationRequest = 40001,
    UndefinedQuestTerminationTypeWasSpecified = 40002,
    ImpossibleQuest = 40003,
    DungeonQuestAlreadyStarted = 41000,
    InvalidDungeonQuestTerminationRequest = 41001,
    UndefinedDungeonQuestTerminationTypeWasSpecified = 41002,
    ImpossibleProgressDungeonQuest = 41003,
    DungeonQuestDataNotFound = 41004,
    ImpossibleDungeonQuest = 41005,
    MismatchDungeonQuestData = 41006,
    CharacterQuestAlreadyStarted = 42000,
    InvalidCharacterQuestTerminationRequest = 42001,
    UndefinedCharacterQuestTerminationTypeWasSpecified = 42002,
    ImpossibleCharacterQuest = 42003,

    // Battles
    BattleDataNotFound = 50000,
    BattleUserDataNotFound = 50001,
    InvalidBattleEnd = 50002,
    InvalidBattleStart = 50003,

    // Purchases
    InsufficientFundsOrvexPoints = 70002,
    ChargedStonesAreRunningShort = 80000,

    // Request checks
    RequestParameterIsIncomplete = 99996,
    GpbParseErrorInResponseArray = 99997,
    JsonRequestNotAllowed = 99998,
    UserAuthenticationError = 99999,

    // Friends
    FriendErrorMyself = 160000,
    FriendErrorAlready = 160001,
    FriendErrorFollowMax = 160002,
    FriendErrorFollowerMax = 160003,
    FriendErrorNotFollow = 160004,
    FriendErrorUserBAN = 160005,

    // Store platform
    OrvexCheckLoginFailed = 190000,
    OrvexErrorNotInstalled = 190001,
    OrvexUpdateTokenFailed = 190002,
}
