using Nerith.Api.DataUserFriend;

namespace Nerith.General;

/// <summary>What must outlive a battle that breaks off.</summary>
public sealed class ResumeSettings
{
    public static ResumeSettings Instance { get; } = new();

    /// <summary>How often the current quest still repeats by itself.</summary>
    public ReactiveProperty<int> remainAutoQuestTimes { get; } = new();

    public ReactiveProperty<Friend> FriendAssist { get; } = new(new Friend());

    public ReactiveProperty<string> RivalFollowCode { get; } = new("");
}
