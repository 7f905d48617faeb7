using Nerith.Api.DataUserBattlepass;
using Nerith.Battle;
using Nerith.UI;

namespace Nerith.Game.Tests.Dialogs;

public sealed class ChoiceTests
{
    [Fact]
    public async Task The_back_key_keeps_the_player_in_her_battle()
    {
        await using var player = await Session.Offline();
        List<string> heard = [];
        var question = Dialog.Instance.AddRetireYesNoDialog([1, 2, 3, 4], BattleType.Raid,
            () => heard.Add("closed"), () => heard.Add("retire"), () => heard.Add("stay"));
        question.Subscribe(isYes => heard.Add($"{isYes}"));
        question.Subscribe(isYes => heard.Add($"{isYes}"));
        await player.WaitFor("dropObj");
        await player.Back();
        await player.WaitFor(() => heard.Count == 3, "the first answer");
        await player.Tap("btnOk");
        await player.WaitFor(() => heard.Count == 6, "the second answer");
        Assert.Equal(["closed", "stay", "False", "closed", "retire", "True"], heard);
    }

    [Fact]
    public async Task The_chooser_tells_which_of_her_characters_was_offered()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        List<int> chosen = [];
        Dialog.Instance.AddHeroineSelectDialog(static row => row.Rare == 3, static row => row.HeroineId != 2, chosen.Add).Subscribe();
        await player.Wait(Dialog.DIALOG_ANIMATION_TIME);
        Assert.False(Dialog.Instance.AddDialogPresenter!.Node.FindBelow("heroine-2")!.Get<HeroineSelectTab>()!.Button.Interactable);
        await player.Tap("heroine-3");
        Assert.Equal([51], chosen);
    }

    [Fact]
    public async Task Tier_rewards_do_not_hold_up_quests_that_repeat_by_themselves()
    {
        await using var player = await Session.LoggedIn();
        ResumeSettings.Instance.remainAutoQuestTimes.Value = 2;
        Assert.Equal(DialogResponse.Confirm, await player.WaitFor(Dialog.Instance.AddTierRewardDialog([new TierReward { Tier = 3 }])));
    }
}
