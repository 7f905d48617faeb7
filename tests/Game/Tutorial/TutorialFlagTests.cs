using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.Game.Tests.Tutorial;

public sealed class TutorialFlagTests
{
    static TutorialFlag Flags => TutorialFlag.Instance;

    [Theory]
    [InlineData("", "Forced_FirstQuest Condition_QuestPortal")]
    [InlineData("1", "Forced_FirstBattle Condition_BattleTutorial")]
    [InlineData("1 2 3", "Forced_Strengthen")]
    [InlineData("1 2 3 4 5 7", "Forced_End Forced_AssetBundleDownload NonForced_SelectAssist Condition_BattleTutorial")]
    [InlineData("1 2 3 4 5 7 8 12", "Forced_End NonForced_FollowAssist")]
    [InlineData("1 2 3 4 5 14 18", "Forced_End NonForced_LessonCharaSet")]
    [InlineData("1 2 3 4 5 14 17 18", "Forced_End NonForced_LessonEnd")]
    [InlineData("1 2 3 4 5 14 17 18 37 20", "Forced_End")]
    [InlineData("1 2 3 4 5 13 19 20", "Forced_End NoticeUnlock_SkipAndAuto Condition_QuestPortal")]
    [InlineData("1 2 3 4 5 32 22 36", "Forced_End NonForced_RankMatch")]
    public async Task A_step_is_due_between_its_prerequisite_and_its_own_bit(string steps, string due)
    {
        await using var player = await Session.Offline();
        const string silenced = " 24 25 26 29 30 34 35";
        var bits = (steps + silenced).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        LocalUser.Instance.UpdateTutorialFlags(bits.Sum(bit => 1L << int.Parse(bit)));
        Flags.SaveFlag(Local_Flag.LIMIT_BREAK);
        Assert.Equal(due, string.Join(' ', Enum.GetValues<CustomFlag>().Where(Flags.IsFlag)));
    }

    [Fact]
    public async Task The_server_keeps_a_step_that_is_set_and_setting_it_again_changes_nothing()
    {
        await using var player = await Session.LoggedIn();
        var before = LocalUser.Instance.TutorialFlags.CurrentValue;
        Assert.True(Flags.IsNotFlag(Flag.Flag015_F011_Dialog));
        for (var time = 0; time < 2; time++)
        {
            var setting = Routine.Start(Flags.Set(Flag.Flag015_F011_Dialog));
            await player.WaitFor(() => setting.IsDone, "the flag");
            Assert.True(Flags.IsFlag(CustomFlag.NonForced_Ivrel));
        }
        var stored = await player.WaitFor(API.UserGet());
        Assert.Equal(before | 1L << 15, stored.Response.UserData.TutorialFlags);
    }

    [Fact]
    public async Task The_device_remembers_hints_under_their_own_keys_until_they_are_deleted()
    {
        await using var player = await Session.Offline();
        Flags.SaveFlag(Local_Flag.LIMIT_BREAK);
        Flags.SaveFlag(Local_Flag.LIMITED_QUEST_FIRST, 4021);
        Flags.SetForceNumSelectPlus(true, 3);
        Assert.Equal((172, 4021), (Preferences.Game.GetInt("limitBreak", 0), Flags.GetFlagValue(Local_Flag.LIMITED_QUEST_FIRST)));
        Flags.DeleteFlag(Local_Flag.LIMIT_BREAK);
        Assert.Equal([Local_Flag.LIMITED_QUEST_FIRST], Enum.GetValues<Local_Flag>().Where(flag => flag >= 0 && Flags.IsFlag(flag)));
        Flags.DeleteAllLocalFlags();
        Assert.Equal((false, true), (Flags.IsFlag(Local_Flag.LIMITED_QUEST_FIRST), Flags.IsForceNumSelectPlus()));
        Flags.SetForceNumSelectPlus(false, 5);
        Assert.Equal(0, Flags.GetForceNumSelectPlus());
        Assert.Throws<ArgumentOutOfRangeException>(() => Flags.SaveFlag(Local_Flag.NONE));
    }
}
