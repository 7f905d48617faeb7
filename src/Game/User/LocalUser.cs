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
    /// A forced load follows the one that runs, which may have been answered before what has changed since.
    /// </summary>
    public Observable<Unit> Load(bool force)
    {
        if (Loaded && !force)
            return Observable.Return(Unit.Default);
        var latest = Observable.Defer(() => loading ??= SharedFetch());
        return Observable.Defer(() => force && loading is { } running
            ? running.IgnoreElements().Catch(static (Exception _) => Observable.Empty<Unit>()).Concat(latest)
            : latest);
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
        HardQuestRightsDay = TimeEx.Today;
    }

    static void Refill<T>(ReactiveCollection<T> collection, IEnumerable<T> items)
    {
        collection.Clear();
        collection.AddRange(items);
    }
}
