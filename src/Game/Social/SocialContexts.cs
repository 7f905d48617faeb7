namespace Nerith.UI;

// What the screens of friends and profiles are opened with.

public sealed partial class FriendTopPresenter
{
    public sealed record Context(Api.Friend.ResponseGet Response);
}

public sealed record UserProfileArgument(bool IsEditable, Api.User.ResponseInfo Response);
