using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>The character that another player lends.</summary>
public sealed class FriendAssistDetailPresenter : UIPresenter<FriendAssistDetailPresenter.Context>
{
    /// <param name="IsShowRemoveButton">Shows the button that removes the character from the party.</param>
    public sealed record Context(Friend? Friend, bool IsShowRemoveButton = false);

    [Authored] readonly FriendAssistDetailView view = null!;

    protected override void OnAwake(Context data) => view.Init(data);

    void Remove()
    {
        ChosenParty.Assist = null;
        view.Close();
    }
}

/// <summary>Shows the statuses and skills of the heroine who helps.</summary>
public sealed class FriendAssistDetailView : UIView
{
    [Authored] readonly FormationCommonItemInfo charaInfo = null!;
    [Authored] readonly StatusInfo statusInfo = null!;
    [Authored] readonly SkillInfo skillInfo = null!;
    [Authored] readonly Scenode removeButton = null!;

    public void Init(FriendAssistDetailPresenter.Context context)
    {
        removeButton.ActiveSelf = context.IsShowRemoveButton;
        if (context.Friend?.FriendCharacter is not { } lent)
            return;
        var unit = FriendSortModel.CharaData(context.Friend);
        charaInfo.SetFriendCharaInfo(lent);
        charaInfo.SetHoldAction(null);
        statusInfo.Set(unit, isAssist: true);
        skillInfo.SetSkillInfo(unit.MainSkill);
    }
}
