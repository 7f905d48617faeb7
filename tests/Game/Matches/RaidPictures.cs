using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Matches.Raiding;

namespace Nerith.Game.Tests.Matches;

/// <summary>They are in build/pictures/raids.</summary>
public sealed class RaidPictures
{
    [Fact]
    public async Task The_raids_screens_with_nothing_yet()
    {
        await using var player = await AtRaids(Veteran);
        await player.Screenshot("raids/top-empty");
        await player.Tap("newTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Screenshot("raids/new");
        await player.Back();
        await player.WaitForFront<TarskTopView>();
        await player.Tap("inProgressTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Screenshot("raids/in-progress-empty");
    }

    [Fact]
    public async Task The_raids_screens_with_many_raids_and_the_longest_names()
    {
        await using var player = await AtRaids(static account =>
        {
            Veteran(account);
            account.User.Name = "ながいなまえのたびびと";
            account.State<Raids.RaidLog>().MaxDifficulty = 6;
            account.GainEventPoints(4, points: 12345, medals: 6789);
            FoughtBy(account, account, difficulty: 5, seats: 14, share: 0.7);
            for (var difficulty = 1; difficulty <= 6; difficulty++)
                FoughtBy(account, NewFinder(account, $"おなじくながい{difficulty}人"), difficulty, seats: 3, share: difficulty / 7.0);
            Slain(account, NewFinder(account, "エメラルドの旅人たち"));
        });
        await player.Screenshot("raids/top-full");
        await player.Tap("inProgressTargetsListButton");
        await player.WaitForFront<TarskTargetsView>();
        await player.Screenshot("raids/in-progress");
        await player.Tap("participantsDetailButton");
        await player.WaitForFront<UIView>();
        await player.Screenshot("raids/participants");
        await player.Tap("Shape[1]/followButton");
        await player.Read("フォローする");
        await player.Screenshot("raids/follow");
    }

    [Fact]
    public async Task What_belongs_to_the_event_is_a_tap_away()
    {
        await using var player = await AtRaids(static account =>
        {
            Veteran(account);
            account.GainEventPoints(4, points: 700, medals: 700);
        });
        foreach (var (button, words, picture) in new[]
        {
            ("missionButton", "晶竜を1体討伐する", "missions"), ("rewardListButton", "ポイント報酬", "point-rewards"),
            ("bonusButton", "50%", "bonus"), ("shopButton", "イベントショップ", "shop")
        })
        {
            await player.Tap(button);
            await player.Read(words);
            await player.Screenshot($"raids/{picture}");
            await player.Back();
            await player.WaitForFront<TarskTopView>();
        }
        await player.Tap("missionButton");
        await player.WaitForFront<LimitedMissionView>();
        await player.TapAt(916, 287);
        await player.WaitForFront<TarskTopView>();
        await player.Tap("scenarioButton");
        await player.Tap("confirmButton");
        Assert.Equal(20400, (await player.ReadScenario()).id);
        await player.WaitForFront<TarskTopView>();
    }

    [Fact]
    public async Task Once_the_event_is_over_its_rewards_and_its_shop_are_left()
    {
        await using var player = await AtRaids(Veteran);
        Session.Clock.Advance(TimeSpan.FromDays(21));
        await player.Back();
        await player.WaitForFront<QuestPortalView>();
        QuestUtility.TransitionTarskGrell();
        await player.WaitForFront<TarskTopView>();
        await player.Screenshot("raids/top-ended");
        Assert.Equal([false, false, false, true, true], new[]
        {
            "newTargetsListButton", "inProgressTargetsListButton", "missionButton", "shopButton", "rewardListButton"
        }.Select(player.CanTap));
    }
}
