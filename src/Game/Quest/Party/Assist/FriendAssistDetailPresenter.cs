using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>The character that another player lends.</summary>
public sealed partial class FriendAssistDetailPresenter
{
    /// <param name="IsShowRemoveButton">Offers to go into the battle without her.</param>
    public sealed record Context(Friend? Friend, bool IsShowRemoveButton = false);
}
