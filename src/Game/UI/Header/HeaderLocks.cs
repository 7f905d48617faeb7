namespace Nerith.UI;

/// <summary>The steps of the tutorial for which parts of the header wait.</summary>
static class HeaderLocks
{
    public static bool HasDrawnGacha => IsDone(3);

    public static bool HasSeenHome => IsDone(7);

    public static bool SealedHeroineToggle => !IsDone(13);

    public static bool AvailableHardQuestChallengeRights => IsDone(29);

    /// <summary>What opens the heroines' section.</summary>
    public static string HeroineCondition => MessageUtility.GetMessage(MessageDefine.eMessageIds.OPEN_CONDITION_CASE_0);

    static bool IsDone(int step) => (LocalUser.Instance.TutorialFlags.CurrentValue >> step & 1) == 1;
}
