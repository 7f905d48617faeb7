namespace Nerith.UI;

/// <summary>The player's own profile.</summary>
public sealed class PlayerProfilePresenter : UIPresenter<UserProfileArgument>
{
    [Authored] readonly PlayerProfileView view = null!;

    protected override void OnAwake(UserProfileArgument data) => view.Init(data);

    void EditComment()
    {
        var user = LocalUser.Instance;
        MainCanvas.AddUserProfileCommentTopView(user.EditableProfile())?.BeforeClose += () =>
            view.SetComment(user.CommentId.CurrentValue, user.Word1.CurrentValue, user.Word2.CurrentValue);
    }
}

public sealed class PlayerProfileView : ProfileView
{
    [Authored] readonly UserRecord userRecord = null!;

    public override void Init(UserProfileArgument argument)
    {
        base.Init(argument);
        userRecord.Set(argument);
    }
}
