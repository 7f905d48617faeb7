/*
 * Fills what all derived profiles share from one server answer. Init hands the argument to the
 * profile element and the rank list, and sets the icon and the comment itself. Later changes of
 * the favourite character come back through the element's event, while the tabs switch the pages.
 */
using Nerith.Api.User;

namespace Nerith.UI;

/// <summary>The base of all profiles: the favourite heroine with the player's comment, and three tabs.</summary>
public abstract class ProfileView : UIView
{
    const int DefaultHeroine = 2;

    [Authored] readonly HeroineIcon charaIcon = null!;
    [Authored] readonly Text txt_comment = null!;
    [Authored] readonly ToggleGroupEx tabs = null!;
    [Authored] readonly Scenode pages = null!;
    [Authored] readonly ProfileElement profile = null!;
    [Authored] readonly HeroineRankList heroineRankList = null!;

    public virtual void Init(UserProfileArgument argument)
    {
        var user = argument.Response.UserData ?? new();
        SetFavoriteCharacterIcon(user.FavoriteCharacterId);
        SetComment(user.CommentId, user.WordId1, user.WordId2);
        profile.Set(argument);
        profile.ChangeFavoriteCharaAction += SetFavoriteCharacterIcon;
        heroineRankList.Set(argument);
        // The tab's place among its siblings picks the page: the third tab, index 2, shows the
        // page with index 2. Both must stand in the same order.
        tabs.OnChange += toggle => ShowPage(toggle!.Node.SiblingIndex);
        ShowPage(0);
    }

    public void SetComment(int commentId, int wordId1, int wordId2) =>
        txt_comment.Value = UserComment.GetComment(commentId, wordId1, wordId2);

    void SetFavoriteCharacterIcon(int characterId) =>
        charaIcon.SetHeroine(MasterData.GetMCharacter(characterId)?.HeroineId ?? DefaultHeroine);

    void ShowPage(int shown)
    {
        foreach (var page in pages.Children)
            page.ActiveSelf = page.SiblingIndex == shown;
    }
}

public sealed record UserProfileArgument(bool IsEditable, ResponseInfo Response);
