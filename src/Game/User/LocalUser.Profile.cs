namespace Nerith.General;

// The profile that other players see.
public sealed partial class LocalUser
{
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
    int? visitedHeroineId;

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

    /// <summary>Also stores the name on the device, where the title and the support form read it.</summary>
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
    public void UpdateFriendCharacterId(int id) => friendCharacterId.Value = id;

    /// <summary>
    /// The heroine whom the player visited last, at first the favourite character's. Only this device knows it until
    /// the login ends: the favourite character of the profile is chosen by the player alone.
    /// </summary>
    public int FavoriteHeroineId => visitedHeroineId ?? MasterData.GetMCharacter(favoriteCharacterId.Value)?.HeroineId
        ?? heroines.FirstOrDefault()?.HeroineId ?? 1;

    public void UpdateFavoriteHeroine(int heroineId) => visitedHeroineId = heroineId;

    /// <summary>A copy of everything in the profile that the player can change.</summary>
    public Api.User.UserData EditableProfile() => new()
    {
        Name = userName.Value, Nickname = userNickName.Value, Birthday = userBirthday.Value, TitleId = titleId.Value,
        CommentId = userCommentId.Value, WordId1 = userWord1Id.Value, WordId2 = userWord2Id.Value,
        FavoriteCharacterId = favoriteCharacterId.Value, FriendCharacterId = friendCharacterId.Value
    };

    public bool IsMe(string code) => code == followCode.Value;
}
