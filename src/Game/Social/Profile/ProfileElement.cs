using Nerith.Api.DataUserInventory;
using Nerith.Api.User;
using Nerith.Home;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// The name, title, birthday and characters of a player. On their own profile, players can change them here.
/// </summary>
public sealed class ProfileElement : Component
{
    const int DefaultFavorite = 2;

    [Authored] readonly TextEx userName = null!, birthday = null!;
    [Authored] readonly Text code = null!, titleName = null!, level = null!;
    [Authored] readonly ItemIcon favoriteIcon = null!, assistIcon = null!;
    [Authored] readonly List<ItemIcon> deckIcons = [];
    [Authored] readonly Scenode birthdayButton = null!;

    /// <summary>The edit buttons, which only the player's own profile has.</summary>
    [Authored] readonly List<Scenode> editors = [];

    public event Action<int>? ChangeFavoriteCharaAction;

    static LocalUser User => LocalUser.Instance;

    public void Set(UserProfileArgument argument)
    {
        var info = argument.Response;
        var isMe = info.UserData is not null && User.IsMe(info.UserData.FollowCode);
        editors.ForEach(editor => editor.ActiveSelf = isMe);
        if (info.UserData is not { } shown)
            return;
        code.Value = shown.FollowCode;
        level.Value = $"{shown.Level}";
        ShowTexts(shown);
        Show(favoriteIcon, info.FavoriteCharacter, DefaultFavorite);
        Show(assistIcon, info.FriendCharacter, DefaultFavorite);
        foreach (var (index, icon) in deckIcons.Index())
            Show(icon, info.DeckMembers.ElementAtOrDefault(index), index + 1);
    }

    static void Show(ItemIcon icon, TUserCharacterInventory? owned, int otherwise)
    {
        icon.LongClick = null;
        if (owned is null)
            icon.SetItem(MasterData.GetMCharacter(otherwise));
        else
            icon.SetItem(owned);
    }

    void ShowTexts(UserData shown)
    {
        userName.SetLiteral(shown.Name);
        titleName.Value = PlayerUtility.GetTitleString(shown.TitleId);
        birthday.SetLiteral(shown.Birthday == "" ? "未設定" : shown.Birthday);
        // A birthday can be set only once.
        birthdayButton.ActiveSelf &= shown.Birthday == "";
    }

    void Refresh() => ShowTexts(User.EditableProfile());

    void EditName() => Dialog.Instance.AddInputUserNameDialog(new(User.UserName.CurrentValue, IsView: true), dialog =>
    {
        GamePlayerPrefs.Instance.SetString(GamePlayerPrefs.ePlayerPrefsType.UserName, dialog.GetText());
        GamePlayerPrefs.Instance.Save();
        Refresh();
    }).Subscribe().AddTo(this);

    void EditTitle() => API.TitleGet()
        .Answered(titles => MainCanvas.AddUserProfileSelectTitleView(titles)?.BeforeClose += Refresh)
        .Subscribe().AddTo(this);

    void EditBirthday() => MainCanvas.AddUserProfileBirthdaySettingView()?.BeforeClose += Refresh;

    void ChangeFavoriteCharacter() => Pick(favoriteIcon, User.EditableProfile().FavoriteCharacterId,
        static (profile, id) => profile.FavoriteCharacterId = id,
        Word.EQUIP_FAVO_CHARA_DECISION, id => ChangeFavoriteCharaAction?.Invoke(id));

    void ChangeFriendCharacter() => Pick(assistIcon, User.EditableProfile().FriendCharacterId,
        static (profile, id) => profile.FriendCharacterId = id, Word.EQUIP_FRIEND_CHARA_DECISION);

    void Pick(ItemIcon icon, int current, Action<UserData, int> change, string toast, Action<int>? changed = null)
    {
        int[] slot = [current > 0 ? current : MemberSlot.Empty];
        MainCanvas.AddHomeLayoutCharaSettingView(new(0, slot))?.BeforeClose += () =>
        {
            var id = slot[0];
            if (id > 0 && id != current)
                ProfileEdit.Save(profile => change(profile, id)).Subscribe(_ => Announce(id));
        };

        void Announce(int id)
        {
            UIManager.CreateToast(toast);
            if (!IsAlive)
                return;
            icon.SetItem(User.GetTUserCharacterInventoryByCharaId(id));
            changed?.Invoke(id);
        }
    }
}
