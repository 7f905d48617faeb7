using Nerith.Api.DataEventStatus;
using Nerith.Api.DataHomeMember;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserPvpChallenge;
using Nerith.Api.DataUserStamina;
using Nerith.Api.Myhome;
using Nerith.Api.User;
using Nerith.Networking;

namespace Nerith.General;

/// <summary>
/// The player's account as the server last told it. Screens read it through views that tell of changes; only the update
/// methods change it, each called by the feature whose answer carries the record. Nothing here is computed by game rules.
/// It ends with the login.
/// </summary>
public sealed partial class LocalUser : IDisposable
{
    static readonly PerLogin<LocalUser> instance = new(static () => new LocalUser());
    readonly List<IDisposable> held = [];
    Observable<Unit>? loading;

    public static LocalUser Instance => instance.Value;

    /// <summary>Whether the account and the inventories have come once.</summary>
    public bool Loaded { get; set; }

    // Profile

    readonly ReactiveProperty<string> userName = new("");
    readonly ReactiveProperty<string> userNickName = new("");
    readonly ReactiveProperty<int> userCommentId = new();
    readonly ReactiveProperty<int> userWord1Id = new();
    readonly ReactiveProperty<int> userWord2Id = new();
    readonly ReactiveProperty<int> titleId = new();
    readonly ReactiveProperty<string> userBirthday = new("");
    readonly ReactiveProperty<string> followCode = new("");
    readonly ReactiveProperty<int> favoriteCharacterId = new();
    readonly ReactiveProperty<int> friendCharacterId = new();
    readonly ReactiveProperty<int> playerLv = new();
    readonly ReactiveProperty<int> playerExp = new();

    public ReadOnlyReactiveProperty<string> UserName => userName;
    public ReadOnlyReactiveProperty<string> NickName => userNickName;
    public ReadOnlyReactiveProperty<int> CommentId => userCommentId;
    public ReadOnlyReactiveProperty<int> Word1 => userWord1Id;
    public ReadOnlyReactiveProperty<int> Word2 => userWord2Id;
    public ReadOnlyReactiveProperty<int> TitleId => titleId;
    public ReadOnlyReactiveProperty<string> Birthday => userBirthday;
    public ReadOnlyReactiveProperty<string> FollowCode => followCode;
    public ReadOnlyReactiveProperty<int> FavoriteCharacterId => favoriteCharacterId;
    public ReadOnlyReactiveProperty<int> FriendCharacterId => friendCharacterId;
    public ReadOnlyReactiveProperty<int> PlayerLv => playerLv;
    public ReadOnlyReactiveProperty<int> PlayerExp => playerExp;

    // What can be spent

    readonly ReactiveProperty<int> freeCrystal = new();
    readonly ReactiveProperty<int> paidCrystal = new();
    readonly ReactiveProperty<int> purchaseMonth = new();
    readonly ReactiveProperty<int> gold = new();
    readonly ReactiveProperty<int> friendPoint = new();
    readonly ReactiveProperty<int> stamina = new();
    readonly ReactiveProperty<int> staminaMax = new();
    readonly ReactiveProperty<int> staminaRecoveryTime = new();
    readonly ReactiveProperty<int> staminaRecoverySpecifiedTime = new();
    readonly ReactiveProperty<int> staminaRecoveryMaxTime = new();
    readonly ReactiveProperty<int> hardQuestChallengeRights = new();
    readonly ReactiveProperty<int> hardQuestChallengeRightsMax = new();

    public ReadOnlyReactiveProperty<int> FreeCrystal => freeCrystal;
    public ReadOnlyReactiveProperty<int> PaidCrystal => paidCrystal;
    public int TotalCrystal => freeCrystal.Value + paidCrystal.Value;
    public ReadOnlyReactiveProperty<int> PurchaseMonth => purchaseMonth;
    public ReadOnlyReactiveProperty<int> Gold => gold;
    public ReadOnlyReactiveProperty<int> FriendPoint => friendPoint;
    public ReadOnlyReactiveProperty<int> Stamina => stamina;
    public ReadOnlyReactiveProperty<int> StaminaMax => staminaMax;
    public ReadOnlyReactiveProperty<int> StaminaRecoveryTime => staminaRecoveryTime;
    public ReadOnlyReactiveProperty<int> StaminaRecoverySpecifiedTime => staminaRecoverySpecifiedTime;
    public ReadOnlyReactiveProperty<int> StaminaRecoveryMaxTime => staminaRecoveryMaxTime;
    public ReadOnlyReactiveProperty<int> HardQuestChallengeRights => hardQuestChallengeRights;
    public ReadOnlyReactiveProperty<int> HardQuestChallengeRightsMax => hardQuestChallengeRightsMax;

    /// <summary>The <see cref="Time.Real"/> from which the times of the stamina count.</summary>
    public double StaminaCountedAt { get; private set; }

    // Shops, season pass, events

    readonly ReactiveProperty<int> openLimitedShopCount = new();
    readonly ReactiveProperty<long> closeAtLimitedShop = new();
    readonly ReactiveProperty<bool> isOpenLimitedShop = new();
    readonly ReactiveProperty<int> tierRank = new();
    readonly ReactiveProperty<int> tierXp = new();
    readonly ReactiveProperty<long> tierAt = new();
    readonly ReactiveProperty<long> accelerationAt = new();
    readonly List<long> offerLimitAtList = [];

    public ReadOnlyReactiveProperty<int> OpenLimitedShopCount => openLimitedShopCount;
    public ReadOnlyReactiveProperty<long> CloseAtLimitedShop => closeAtLimitedShop;
    public ReadOnlyReactiveProperty<bool> IsOpenLimitedShop => isOpenLimitedShop;
    public DateTime CloseAtLimitedShopDateTime => TimeEx.UnixTimeToDateTime(closeAtLimitedShop.Value);

    /// <summary>When each running special offer ends, in Unix seconds.</summary>
    public ReactiveCollection<long> ValidSpecialOfferIdList { get; } = [];
    public ReadOnlyReactiveProperty<int> TierRank => tierRank;
    public ReadOnlyReactiveProperty<int> TierXp => tierXp;
    public ReadOnlyReactiveProperty<long> TierAt => tierAt;
    public ReadOnlyReactiveProperty<long> AccelerationAt => accelerationAt;
    public ReactiveCollection<int> EventList { get; } = [];
    public ReactiveCollection<EventStatus> EventStatusList { get; } = [];
    public List<TSoulPoint> SoulPoints { get; } = [];

    // Home

    readonly ReactiveProperty<long> tutorialFlags = new();
    readonly ReactiveProperty<int> receiveMissionCount = new();
    readonly ReactiveProperty<int> receiveBeginnerMissionCount = new();
    readonly ReactiveProperty<bool> isUpdateGacha = new();
    readonly ReactiveProperty<int> receivePresentCount = new();
    readonly ReactiveProperty<GameDefine.eTimezoneTypes> timezone = new(GameDefine.eTimezoneTypes.NONE);
    readonly List<Reward> questRewards = [];

    /// <summary>Flag n is bit n.</summary>
    public ReadOnlyReactiveProperty<long> TutorialFlags => tutorialFlags;
    public ReadOnlyReactiveProperty<int> ReceiveMissionCount => receiveMissionCount;
    public ReadOnlyReactiveProperty<int> ReceiveBeginnerMissionCount => receiveBeginnerMissionCount;
    public ReadOnlyReactiveProperty<bool> IsUpdateGacha => isUpdateGacha;
    public ReadOnlyReactiveProperty<int> ReceivePresentCount => receivePresentCount;
    public ReadOnlyReactiveProperty<GameDefine.eTimezoneTypes> Timezone => timezone;
    public List<LoginBonus> LoginBonusList { get; } = [];
    public ReactiveCollection<int> HomeMemberCharacterList { get; } = [];
    public ReactiveCollection<int> HomeMemberCardList { get; } = [];

    LocalUser()
    {
        // Every view ends with the mirror, so that no screen waits for a player who has left.
        foreach (var field in GetType().GetFields(System.Reflection.BindingFlags.Instance | System.Reflection.BindingFlags.NonPublic))
            if (field.GetValue(this) is IDisposable view)
                held.Add(view);
    }

    /// <summary>Ends the mirror; the next use begins an empty one.</summary>
    public static void Reset() => instance.Reset();

    public void Dispose() => held.ForEach(static view => view.Dispose());

    /// <summary>
    /// Fetches the inventories and the account. Unforced, it does so once; whoever asks while a load runs waits for that one.
    /// </summary>
    public Observable<Unit> Load(bool force)
    {
        if (Loaded && !force)
            return Observable.Return(Unit.Default);
        return Observable.Defer(() => loading ??= SharedFetch());
    }

    /// <summary>It is over before its subscribers hear so: one of them may ask for the next.</summary>
    Observable<Unit> SharedFetch()
    {
        Observable<Unit>? shared = null;
        return shared = Fetch().Do(_ => End(), onDispose: End).Publish().RefCount();

        void End()
        {
            if (loading == shared)
                loading = null;
        }
    }

    Observable<Unit> Fetch() => API.UserGetInventories()
        .SelectMany(inventories =>
        {
            UpdateInventory(inventories.Response);
            return API.UserGet();
        })
        .Select(account =>
        {
            UpdateUser(account.Response.UserData ?? throw new InvalidDataException("The server has sent no account."));
            UpdateDeckSet(account.Response.DeckSet);
            Loaded = true;
            return Unit.Default;
        })
        .OnErrorResumeAsFailure();

    // The account record

    public void UpdateUser(UserData user)
    {
        UpdateUserName(user.Name);
        userNickName.Value = user.Nickname;
        userCommentId.Value = user.CommentId;
        UpdateUserCommentWord(user.WordId1, user.WordId2);
        titleId.Value = user.TitleId;
        userBirthday.Value = user.Birthday;
        followCode.Value = user.FollowCode;
        playerLv.Value = user.Level;
        playerExp.Value = user.Exp;
        UpdateStamina(user.Stamina);
        gold.Value = user.Money;
        friendPoint.Value = user.FriendPoint;
        UpdateRankMatch(user);
        UpdatePvPChallengeTicket(user.PvpChallengeTicket);
        favoriteCharacterId.Value = user.FavoriteCharacterId;
        friendCharacterId.Value = user.FriendCharacterId;
        tutorialFlags.Value = user.TutorialFlags;
        openLimitedShopCount.Value = user.OpenLimitedCount;
        UpdateLimitedShopCloseAt(user.CloseLimitedAt);
        Refill(ValidSpecialOfferIdList, user.OfferLimitAtList);
        UpdateCrystal(user.PaidCrystal, user.FreeCrystal);
        purchaseMonth.Value = user.PurchaseMonth;
        UpdateTier(user.Tier, user.Xp, user.BattleLimitAt);
        accelerationAt.Value = user.AccelerationLimitAt;
        Refill(EventStatusList, user.EventStatusList);
        hardQuestChallengeRights.Value = user.HardQuestRights;
        hardQuestChallengeRightsMax.Value = user.HardQuestRightsMax;
    }

    public void UpdateStamina(Stamina? record)
    {
        if (record is null)
            return;
        UpdateStamina(record.Stamina_, record.StaminaRecoveryTime, record.StaminaRecoverySpecifiedTime, record.StaminaRecoveryMaxTime);
        staminaMax.Value = record.StaminaMax;
    }

    /// <param name="countedAt">The <see cref="Time.Real"/> at which these were true, if not the present.</param>
    public void UpdateStamina(int value, int recoveryTime, int recoverySpecifiedTime, int recoveryMaxTime, double? countedAt = null)
    {
        StaminaCountedAt = countedAt ?? Time.Real;
        stamina.Value = value;
        staminaRecoveryTime.Value = recoveryTime;
        staminaRecoverySpecifiedTime.Value = recoverySpecifiedTime;
        staminaRecoveryMaxTime.Value = recoveryMaxTime;
    }

    public void UpdateStamina(int value) => stamina.Value = value;

    public void UpdateCrystal(int paid, int free)
    {
        freeCrystal.Value = free;
        paidCrystal.Value = paid;
    }

    /// <summary>The name is kept on the device too, where the title and the support form find it.</summary>
    public void UpdateUserName(string name)
    {
        userName.Value = name;
        if (!string.IsNullOrEmpty(name))
            GamePlayerPrefs.Instance.SetString(GamePlayerPrefs.ePlayerPrefsType.UserName, name);
    }

    public void UpdateUserNickName(string name) => userNickName.Value = name;
    public void UpdateUserBirthday(string birthday) => userBirthday.Value = birthday;
    public void UpdateUserComment(int id) => userCommentId.Value = id;

    public void UpdateUserCommentWord(int first, int second)
    {
        userWord1Id.Value = first;
        userWord2Id.Value = second;
    }

    public void UpdateUserTitleId(int id) => titleId.Value = id;
    public void UpdatePlayerLv(int level) => playerLv.Value = level;
    public void UpdateGold(int amount) => gold.Value = amount;
    public void UpdateFavoriteHeroine(int id) => favoriteCharacterId.Value = id;
    public void UpdateFriendCharacterId(int id) => friendCharacterId.Value = id;
    public void UpdateTutorialFlags(long flags) => tutorialFlags.Value = flags;
    public void UpdateTimezone(GameDefine.eTimezoneTypes zone) => timezone.Value = zone;

    public void UpdateTier(int tier, int xp, long passEnd)
    {
        tierRank.Value = tier;
        tierXp.Value = xp;
        tierAt.Value = passEnd;
    }

    public void UpdateLimitedShopCloseAt(long unixSeconds)
    {
        closeAtLimitedShop.Value = unixSeconds;
        isOpenLimitedShop.Value = TimeEx.NowUnixTime < unixSeconds;
    }

    /// <summary>Whether the paid season pass runs.</summary>
    public bool IsBattlePass() => tierAt.Value > TimeEx.NowUnixTime;

    public bool IsMe(string code) => code == followCode.Value;

    // Home

    public void UpdateHomeBadge(int beginnerMissions, int missions, int gachaNews, int presents)
    {
        receiveBeginnerMissionCount.Value = beginnerMissions;
        receiveMissionCount.Value = missions;
        isUpdateGacha.Value = gachaNews > 0;
        receivePresentCount.Value = presents;
    }

    public void UpdateHomeMember(HomeMember? members)
    {
        if (members is not null)
            UpdateHomeMember([members.CharacterId1, members.CharacterId2, members.CharacterId3, members.CharacterId4],
                [members.CardId1, members.CardId2, members.CardId3, members.CardId4]);
    }

    public void UpdateHomeMember(IEnumerable<int> characters, IEnumerable<int> cards)
    {
        Refill(HomeMemberCharacterList, characters);
        Refill(HomeMemberCardList, cards);
    }

    /// <summary>The day's bonuses, last first; none once they have been shown.</summary>
    public void RegistryLoginBonus(IEnumerable<LoginBonus>? bonuses)
    {
        LoginBonusList.Clear();
        LoginBonusList.AddRange(bonuses?.Reverse() ?? []);
    }

    public void UpdateEventList(IEnumerable<int> events) => Refill(EventList, events);

    public void UpdateSoulPoint(IEnumerable<TSoulPoint> points)
    {
        SoulPoints.Clear();
        SoulPoints.AddRange(points.Select(static point => point.Clone()));
    }

    // Rewards and offers that wait to be shown

    public void SetQuestRewards(IEnumerable<Reward> rewards) => questRewards.AddRange(rewards);
    public IReadOnlyList<Reward> GetQuestReward() => questRewards;
    public void ClearQuestRewardList() => questRewards.Clear();
    public void AddOfferLimitAt(long end) => offerLimitAtList.Add(end);
    public IReadOnlyList<long> GetOfferLimitAtList() => offerLimitAtList;
    public void CleartOfferLimitAtList() => offerLimitAtList.Clear();

    static void Refill<T>(ReactiveCollection<T> collection, IEnumerable<T> items)
    {
        collection.Clear();
        collection.AddRange(items);
    }
}
