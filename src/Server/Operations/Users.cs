using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>The player's own record and the profiles of others.</summary>
static class Users
{
    const int MostLettersInName = 12, MostLettersInBirthday = 20;

    [Operation("api/user/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        player.State<Friends.Presence>().LoginAt = player.Realm.Now;
        return new() { UserData = player.User, DeckSet = new DeckSet { DeckList = { player.Decks } } };
    }

    [Operation("api/user/get_inventories")]
    static ResponseGetInventories GetInventories(Player player, RequestGetInventories request) => new()
    {
        TUserCardInventoryList = { player.Cards },
        TUserItemInventoryList = { player.Items },
        TUserWeaponInventoryList = { player.Weapons },
        TUserHeroineInventoryList = { player.Heroines },
        TUserCharacterInventoryList = { player.Characters },
        TUserGachaTicketInventoryList = { player.All<TUserGachaTicketInventory>() },
        TUserScenarioInventoryList = { player.All<TUserScenarioInventory>() },
        TUserTitleInventoryList = { player.All<TUserTitleInventory>() },
        TUserVoiceInventoryList = { player.All<TUserVoiceInventory>() }
    };

    [Operation("api/user/set_tutorial_flag")]
    static ResponseSetTutorialFlag SetTutorialFlag(Player player, RequestSetTutorialFlag request)
    {
        player.User.TutorialFlags |= 1L << request.FlagNo;
        return player.Answer<ResponseSetTutorialFlag>();
    }

    /// <summary>An answer without a record says that nobody has this code.</summary>
    [Operation("api/user/info")]
    static ResponseInfo Info(Player player, RequestInfo request) =>
        player.Realm.ByFollowCode(request.FollowCode) is not { } other ? new() : new()
        {
            UserData = other == player ? player.User : Profile(other.User),
            IsRequest = player.Hindrance(other) is null ? 1 : 0,
            IsFollow = player.Follows(other) ? 1 : 0,
            IsRemove = other.Follows(player) ? 1 : 0,
            UserDatespotList = { other.All<DateSpot>() },
            FavoriteCharacter = other.Character(other.User.FavoriteCharacterId),
            FriendCharacter = other.Character(other.User.FriendCharacterId),
            DeckMembers = { Members(other) }
        };

    [Operation("api/user/update")]
    static ResponseUpdate Update(Player player, RequestUpdate request)
    {
        var user = player.User;
        var isOwn = (request.TitleId == user.TitleId || player.All<TUserTitleInventory>().Any(title => title.TitleId == request.TitleId))
            && MayShow(request.FavoriteCharacterId, user.FavoriteCharacterId) && MayShow(request.FriendCharacterId, user.FriendCharacterId);
        if (!isOwn)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "所持していません");
        (user.Name, user.Nickname, user.TitleId) = (Short(request.Name), Short(request.Nickname), request.TitleId);
        (user.CommentId, user.WordId1, user.WordId2) = (request.CommentId, request.WordId1, request.WordId2);
        (user.FavoriteCharacterId, user.FriendCharacterId) = (request.FavoriteCharacterId, request.FriendCharacterId);
        // A birthday is given once and for all.
        if (user.Birthday == "")
            user.Birthday = Short(request.Birthday, MostLettersInBirthday);
        var answer = player.Answer<ResponseUpdate>();
        answer.UserDatespotList.Add(player.All<DateSpot>());
        answer.FavoriteUserCharacterInventory = player.Character(user.FavoriteCharacterId);
        answer.FriendUserCharacterInventory = player.Character(user.FriendCharacterId);
        answer.DeckMembers.Add(Members(player));
        return answer;

        bool MayShow(int characterId, int shown) => characterId == shown || player.Character(characterId) is { GetAt: not "" };
    }

    [Operation("api/user/set_alignment_password")]
    static ResponseSetAlignmentPassword SetAlignmentPassword(Player player, RequestSetAlignmentPassword request)
    {
        if (request.Password == "")
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "パスワードを入力してください");
        player.Realm.SetPassword(player, request.Password);
        return new();
    }

    /// <summary>A text that other players will read; the call fails if it is longer than the game lets anybody type.</summary>
    public static string Short(string text, int mostLetters = MostLettersInName) =>
        text.EnumerateRunes().Count() <= mostLetters ? text : throw new GameError(ErrorCode.RequestParameterIsIncomplete, "文字数が多すぎます");

    /// <summary>What of a record is for anybody to see: nothing of her purse, her purchases or her age.</summary>
    static UserData Profile(UserData user) => new()
    {
        Name = user.Name, Nickname = user.Nickname, Birthday = user.Birthday, FollowCode = user.FollowCode, TitleId = user.TitleId,
        CommentId = user.CommentId, WordId1 = user.WordId1, WordId2 = user.WordId2,
        Level = user.Level, Exp = user.Exp, Tier = user.Tier, LoginDays = user.LoginDays, MyhomeLoginAt = user.MyhomeLoginAt,
        Rank = user.Rank, HighestRank = user.HighestRank, TotalWins = user.TotalWins, ContinuityWins = user.ContinuityWins,
        RaidRelief = user.RaidRelief, RaidSubjugation = user.RaidSubjugation,
        FavoriteCharacterId = user.FavoriteCharacterId, FriendCharacterId = user.FriendCharacterId
    };

    /// <summary>Who leads the units of the first party.</summary>
    static IEnumerable<TUserCharacterInventory> Members(Player player) =>
        from unit in player.Decks
        where unit.DeckNo == 1
        orderby unit.Idx
        let character = player.Character(unit.CharacterId)
        where character is not null
        select character;
}
