using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;
using Nerith.Api.User;

namespace Nerith.Server;

/// <summary>The player's own record and the profiles of others.</summary>
static class Users
{
    [Operation("api/user/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        player.State<Friends.Presence>().LoginAt = player.Realm.Now;
        // Older versions of the server left the second episodes closed.
        foreach (var card in player.Cards)
            player.GiveEpisodesOf(card);
        return new()
        {
            UserData = player.User,
            DeckSet = new DeckSet { DeckList = { player.Decks }, DefenseDeckList = { player.Defence() } }
        };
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
        var step = (TutorialDefine.eTutorialIds)request.FlagNo;
        if (!Enum.IsDefined(step))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "チュートリアルの番号が正しくありません");
        player.Pass(step);
        return player.Answer<ResponseSetTutorialFlag>();
    }

    /// <summary>The answer has no record if nobody has the code.</summary>
    [Operation("api/user/info")]
    static ResponseInfo Info(Player player, RequestInfo request) =>
        player.Realm.ByFollowCode(request.FollowCode) is not { } other ? new() : new()
        {
            UserData = other == player ? player.User : Profile(other.User),
            IsRequest = player.Hindrance(other) is null ? 1 : 0,
            IsFollow = player.Follows(other) ? 1 : 0,
            IsRemove = other.Follows(player) ? 1 : 0,
            ScoreDataList = { other.Scores() },
            UserDatespotList = { other.All<DateSpot>() },
            FavoriteCharacter = other.Character(other.User.FavoriteCharacterId),
            FriendCharacter = other.Character(other.User.FriendCharacterId),
            DeckMembers = { Members(other) }
        };

    [Operation("api/title/get")]
    static Api.Title.ResponseGet Titles(Player player, Api.Title.RequestGet request) => new()
    {
        UserData = player.User,
        TUserTitleInventoryList =
        {
            from title in player.All<TUserTitleInventory>()
            select new Api.Title.TitleInventory { TitleId = title.TitleId, GetAt = title.GetAt }
        }
    };

    [Operation("api/user/update")]
    static ResponseUpdate Update(Player player, RequestUpdate request)
    {
        var user = player.User;
        var isOwn = MayWear(request.TitleId)
            && MayShow(request.FavoriteCharacterId, user.FavoriteCharacterId)
            && MayShow(request.FriendCharacterId, user.FriendCharacterId);
        if (!isOwn)
            throw GameError.NotOwned();
        UpdateTexts(player, request);
        user.TitleId = request.TitleId;
        user.FavoriteCharacterId = request.FavoriteCharacterId;
        user.FriendCharacterId = request.FriendCharacterId;
        var answer = player.Answer<ResponseUpdate>();
        answer.UserDatespotList.Add(player.All<DateSpot>());
        answer.FavoriteUserCharacterInventory = player.Character(user.FavoriteCharacterId);
        answer.FriendUserCharacterInventory = player.Character(user.FriendCharacterId);
        answer.DeckMembers.Add(Members(player));
        return answer;

        bool MayWear(int titleId) => titleId is 0 or GameDefine.ID_TITLE_UNSET || titleId == user.TitleId
            || player.All<TUserTitleInventory>().Any(title => title.TitleId == titleId);

        bool MayShow(int characterId, int shown) => characterId == shown || player.Joined(characterId) is not null;
    }

    /// <summary>
    /// The game sends all texts with every change. Those that have not changed are not checked again.
    /// </summary>
    static void UpdateTexts(Player player, RequestUpdate request)
    {
        var user = player.User;
        if (string.IsNullOrWhiteSpace(request.Name))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, Refusals.NothingTyped);
        foreach (var text in new[] { request.Name, request.Nickname }.Except([user.Name, user.Nickname]))
            if (!player.Realm.Master.IsDecent(ProfileTexts.Short(text)))
                throw new GameError(ErrorCode.ErrorWarningWord, Refusals.ForbiddenWord);
        if (!ProfileComments.Exists(request.CommentId, request.WordId1, request.WordId2))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "コメントが正しくありません");
        user.Name = request.Name;
        user.Nickname = request.Nickname;
        user.CommentId = request.CommentId;
        user.WordId1 = request.WordId1;
        user.WordId2 = request.WordId2;
        // A birthday is given once and for all.
        if (user.Birthday == "" && request.Birthday != "")
            user.Birthday = ProfileTexts.IsBirthday(request.Birthday) ? request.Birthday
                : throw new GameError(ErrorCode.RequestParameterIsIncomplete, "誕生日が正しくありません");
    }

    /// <summary>The part of a player's record that anybody may see: nothing of currencies, purchases or age.</summary>
    static UserData Profile(UserData user) => new()
    {
        Name = user.Name, Nickname = user.Nickname, Birthday = user.Birthday, FollowCode = user.FollowCode,
        TitleId = user.TitleId, CommentId = user.CommentId, WordId1 = user.WordId1, WordId2 = user.WordId2,
        Level = user.Level, Exp = user.Exp, Tier = user.Tier, LoginDays = user.LoginDays, MyhomeLoginAt = user.MyhomeLoginAt,
        Rank = user.Rank, HighestRank = user.HighestRank, TotalWins = user.TotalWins, ContinuityWins = user.ContinuityWins,
        RaidRelief = user.RaidRelief, RaidSubjugation = user.RaidSubjugation,
        FavoriteCharacterId = user.FavoriteCharacterId, FriendCharacterId = user.FriendCharacterId
    };

    /// <summary>The main characters of the player's first party.</summary>
    static IEnumerable<TUserCharacterInventory> Members(Player player) =>
        from unit in player.Party(1)
        let character = player.Character(unit.CharacterId)
        where character is not null
        select character;
}
