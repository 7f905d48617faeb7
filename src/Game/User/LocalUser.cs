using System.Reflection;
using Nerith.Api.User;
using Nerith.Networking;

namespace Nerith.General;

/// <summary>
/// The player's account as the server last sent it. Screens subscribe to its properties. Only the update methods change
/// it; each feature calls them with the records of its own answers. Game rules compute nothing here. The account is
/// dropped at the end of the login.
/// </summary>
public sealed partial class LocalUser : IDisposable
{
    static readonly PerLogin<LocalUser> instance = new(static () => new LocalUser());
    Observable<Unit>? loading;

    public static LocalUser Instance => instance.Value;

    /// <summary>Whether the account and the inventories have come once.</summary>
    public bool Loaded { get; set; }

    LocalUser() { }

    /// <summary>Drops the account; the next use creates an empty one.</summary>
    public static void Reset() => instance.Reset();

    /// <summary>
    /// Ends all streams of the account, so that no screen waits for a player who has logged out. Reflection
    /// finds them, because a list of so many would soon lack one.
    /// </summary>
    public void Dispose()
    {
        foreach (var field in GetType().GetFields(BindingFlags.Instance | BindingFlags.NonPublic))
            (field.GetValue(this) as IDisposable)?.Dispose();
    }

    /// <summary>
    /// Fetches the inventories and the account. Without <paramref name="force"/> this happens once, and callers during
    /// a load wait for it. A forced load begins after the running one, whose answers may be older than the latest
    /// changes.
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

    /// <summary>
    /// The shared load ends before its subscribers are called, because one of them may begin the next load.
    /// </summary>
    Observable<Unit> SharedFetch()
    {
        Observable<Unit>? shared = null;
        shared = Fetch().Do(_ => End(), onDispose: End).Publish().RefCount();
        return shared;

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
