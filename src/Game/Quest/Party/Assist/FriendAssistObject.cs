using Nerith.Api.DataUserFriend;

namespace Nerith.UI;

/// <summary>A row of the list of assists. A tap chooses the player; holding the row shows the lent character.</summary>
public sealed class FriendAssistObject : Component
{
    const string DefaultTitle = "比類なきリーダー";

    [Authored] readonly TextEx playerName = null!;
    [Authored] readonly Text playerTitle = null!, playerLevel = null!, lastLogin = null!;
    [Authored] readonly UISwitch relationshipSwitch = null!, friendPointSwitch = null!;
    [Authored] readonly Scenode selectedObject = null!;

    Friend? friend;
    Action<Friend>? onSelect;

    [Authored] public ButtonEx Button { get; } = null!;
    [Authored] public ItemIcon CharaIcon { get; } = null!;
    [Authored] public ItemIcon SkillIcon { get; } = null!;

    public void Set(Friend shown, IEnumerable<Friend> followerList, Action<Friend>? selected)
    {
        friend = shown;
        onSelect = selected;
        playerName.SetLiteral(shown.Name);
        playerTitle.Value = MasterData.GetMTitle(shown.TitleId)?.Name is { Length: > 0 } title ? title : DefaultTitle;
        playerLevel.Value = $"{shown.Level}";
        lastLogin.Value = TimeUtility.GetLastTime(TimeUtility.FromUnixTime(shown.LoginAt));

        var isFollowed = shown.IsFollow == 1;
        relationshipSwitch.SetMode((isFollowed, followerList.Any(other => other.FollowCode == shown.FollowCode)) switch
        {
            (false, false) => SwitchMode.PatternA,
            (false, true) => SwitchMode.PatternB,
            (true, false) => SwitchMode.PatternC,
            (true, true) => SwitchMode.PatternD
        });
        friendPointSwitch.SetMode(isFollowed && shown.TodayAssistCount == 0 ? SwitchMode.PatternC : SwitchMode.PatternB);

        var lent = shown.FriendCharacter;
        CharaIcon.SetItem(lent);
        var skillId = MasterData.GetMCharacter(lent?.CharacterId ?? 0)?.SkillId ?? 0;
        SkillIcon.SetItem(MasterData.GetMSkill(skillId), lent?.SkillLevel ?? 1);
    }

    public void SetSelect(bool isSelected) => selectedObject.ActiveSelf = isSelected;

    protected override void OnCreate()
    {
        // The tutorial points at a copy of a row, which has no friend and no action.
        Button.Clicked.Subscribe(_ => onSelect?.Invoke(friend!)).AddTo(this);
        Button.OnLongPointerDownAsObservable().Where(isHeld => isHeld && friend is not null)
            .Subscribe(_ => MainCanvas.AddFriendAssistDetailView(new(friend))).AddTo(this);
    }
}
