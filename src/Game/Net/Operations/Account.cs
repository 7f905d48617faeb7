/*
 * Turns typed arguments into calls to the server for accounts, payments and the player's profile.
 * A method fills a Protobuf request, pairs it with a path and the parser for its answer, and
 * passes all three to Read, Post or Spend; the caller gets back a RequestObject typed to that
 * answer. Spend marks calls that take something from the player, so the choice of helper is part
 * of a call's meaning. Local state matters in one place: the short UserUpdate starts from
 * LocalUser's profile and hands the result to the full one.
 */
using Nerith.Api.User;

namespace Nerith.Networking;

/// <summary>Login, the payment account, and the player's own record.</summary>
public static partial class API
{
    public static RequestObject<Api.Env.ResponseGetUrl> EnvGetUrl() =>
        Read("api/env/get_url", new Api.Env.RequestGetUrl(), Api.Env.ResponseGetUrl.Parser);

    /// <summary>
    /// Protobuf's string properties throw on null, so uid and name must be set before the request
    /// can be built; the same holds for the other plain string arguments here.
    /// </summary>
    public static RequestObject<Api.Regist.ResponseCreateSmartphone> RegistCreateSmartphone(string uid, string name,
        bool isSkip) =>
        Post("api/regist/create_smartphone",
            new Api.Regist.RequestCreateSmartphone { UserCode = uid, Name = name, SkipFlag = isSkip },
            Api.Regist.ResponseCreateSmartphone.Parser);

    public static RequestObject<Api.Alignment.ResponseConnectUser> ConnectUser(string userCode, string password) =>
        Post("api/alignment/connect_user",
            new Api.Alignment.RequestConnectUser { UserCode = userCode, Password = password },
            Api.Alignment.ResponseConnectUser.Parser);

    public static RequestObject<Api.Orvex.ResponseCheckLogin> OrvexCheckLogin(int elapsedSeconds) =>
        Read("api/orvex/check_login", new Api.Orvex.RequestCheckLogin { OffsetTimeSec = elapsedSeconds },
            Api.Orvex.ResponseCheckLogin.Parser);

    public static RequestObject<Api.Paxora.ResponseCreateUser> RegistPaxoraCreateUser() =>
        Post("api/paxora/create_user", new Api.Paxora.RequestCreateUser(), Api.Paxora.ResponseCreateUser.Parser);

    public static RequestObject<Api.Paxora.ResponseGetAccessToken> GetPaxoraAccessToken(string password) =>
        Post("api/paxora/get_access_token", new Api.Paxora.RequestGetAccessToken { ExPassword = password },
            Api.Paxora.ResponseGetAccessToken.Parser);

    /// <param name="message">For the server's log: who asks, and in what state.</param>
    public static RequestObject<Api.Paxora.ResponseCheckTransaction> CheckTransaction(
        string? message, int attempts = RequestObject.DefaultAttempts) =>
        Read("api/paxora/check_transaction", new Api.Paxora.RequestCheckTransaction { Message = message ?? "" },
            Api.Paxora.ResponseCheckTransaction.Parser, attempts);

    /// <summary>
    /// With attempts: 1 the default number of tries does not apply, so a failed commit goes back to
    /// the caller to decide on. Contrast CheckTransaction, which lets its caller choose the number.
    /// All three strings must be non-null; where there is no signature, pass empty text.
    /// </summary>
    public static RequestObject<Api.Paxora.ResponseCommitTransaction> CommitTransaction(
        string paxoraId, string receipt, string signature) =>
        Post("api/paxora/commit_transaction", new Api.Paxora.RequestCommitTransaction
        {
            PaymentIdForPaxora = paxoraId, PlatformReceipt = receipt, AndroidSignature = signature
        }, Api.Paxora.ResponseCommitTransaction.Parser, attempts: 1);

    /// <summary>
    /// A null message becomes empty text, because the Protobuf field would throw on null.
    /// </summary>
    public static RequestObject<Api.Paxora.ResponseDeletePayment> DeletePayment(string? message) =>
        Post("api/paxora/delete_payment", new Api.Paxora.RequestDeletePayment { Message = message ?? "" },
            Api.Paxora.ResponseDeletePayment.Parser);

    public static RequestObject<ResponseGet> UserGet(int attempts = RequestObject.DefaultAttempts) =>
        Read("api/user/get", new RequestGet(), ResponseGet.Parser, attempts);

    /// <summary>
    /// Has no path of its own: it is UserGet with the default attempts, so the answer is the
    /// player's record and a change to UserGet also changes this.
    /// </summary>
    public static RequestObject<ResponseGet> CharacterMissionAccept() => UserGet();

    public static RequestObject<ResponseGetInventories> UserGetInventories() =>
        Read("api/user/get_inventories", new RequestGetInventories(), ResponseGetInventories.Parser);

    public static RequestObject<ResponseSetTutorialFlag> UserSetTutorialFlag(int flagNo) =>
        Post("api/user/set_tutorial_flag", new RequestSetTutorialFlag { FlagNo = flagNo },
            ResponseSetTutorialFlag.Parser);

    /// <summary>
    /// Splits the pairs into two lists that match by position: [(7, 2), (9, 1)] becomes ids [7, 9]
    /// and quantities [2, 1]. Both are read from the same list in the same order, which keeps each
    /// quantity with its id.
    /// </summary>
    public static RequestObject<ResponseUseItem> UseItem(IReadOnlyList<(int InventoryId, int Quantity)> items) =>
        Spend("api/user/use_item", new RequestUseItem
        {
            UserItemInventoryIdList = { items.Select(item => item.InventoryId) },
            ItemQuantityList = { items.Select(item => item.Quantity) }
        }, ResponseUseItem.Parser);

    public static RequestObject<ResponseInfo> UserInfo(string followCode) =>
        Read("api/user/info", new RequestInfo { FollowCode = followCode }, ResponseInfo.Parser);

    /// <summary>
    /// Copies the profile field by field, changed or not, so pass a complete record. A new editable
    /// field must be added here too, or it is not sent.
    /// </summary>
    public static RequestObject<ResponseUpdate> UserUpdate(UserData user) =>
        Post("api/user/update", new RequestUpdate
        {
            Name = user.Name,
            Nickname = user.Nickname,
            CommentId = user.CommentId,
            WordId1 = user.WordId1,
            WordId2 = user.WordId2,
            TitleId = user.TitleId,
            Birthday = user.Birthday,
            FavoriteCharacterId = user.FavoriteCharacterId,
            FriendCharacterId = user.FriendCharacterId
        }, ResponseUpdate.Parser);

    /// <summary>Changes parts of the profile. Null leaves a value as it is.</summary>
    public static RequestObject<ResponseUpdate> UserUpdate(string? name, string? nickname, int? commentId)
    {
        // Starting from the local profile lets words, title, birthday and favourites go out with
        // their present values, since the full UserUpdate sends them too.
        var profile = LocalUser.Instance.EditableProfile();
        // Only null keeps the old name; empty text is not null and replaces it.
        profile.Name = name ?? profile.Name;
        profile.Nickname = nickname ?? profile.Nickname;
        // Zero counts as a value here: passing 0 sends 0, passing null keeps the present comment.
        profile.CommentId = commentId ?? profile.CommentId;
        return UserUpdate(profile);
    }

    public static RequestObject<ResponseSetAlignmentPassword> SetPassoard(string password) =>
        Post("api/user/set_alignment_password", new RequestSetAlignmentPassword { Password = password },
            ResponseSetAlignmentPassword.Parser);

    public static RequestObject<ResponseGetKilnetInfo> GetKilnetInfo() =>
        Post("api/user/get_kilnet_info", new RequestGetKilnetInfo(), ResponseGetKilnetInfo.Parser);

    /// <summary>
    /// One request carries the whole count: RecoverStamina(3) is a single call with Count 3, not
    /// three calls.
    /// </summary>
    public static RequestObject<ResponseRecoverStamina> RecoverStamina(int count) =>
        Spend("api/user/recover_stamina", new RequestRecoverStamina { Count = count }, ResponseRecoverStamina.Parser);
}
