using Nerith.Game.Tests.Home;
using Nerith.Game.Tests.Rewards;
using Nerith.Home;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

// What a player does at home, in its windows and in the side menu.
sealed partial class Beginner
{
    /// <summary>Takes what waits in the present box, and the rewards of the missions that were cleared on the way.</summary>
    public async Task TakeGifts()
    {
        await GoTo("home");
        await Take("present", "allButton");
        for (var tab = 1; tab <= 3; tab++)
            await Take("mission", "collectiveReceipt", $"UI_parts_missionTab{tab}");
        await Take("beginnerMission", "allReceive");
        // An event's missions come with the event, which opens later in the story.
        if (player.CanTap("limitedMissionButton"))
            await Take("limitedMission", "allReceive");
        Note("takes gifts");

        async Task Take(string tile, string button, string? tab = null)
        {
            await Open($"{tile}Button");
            if (tab is not null)
                await player.Tap(tab);
            await player.Wait(0.3);
            if (player.CanTap(button))
                await player.Tap(button);
            await player.Wait(0.5);
            await GoOn();
        }
    }

    /// <summary>Greets a heroine on the terrace, hangs a card up there, and looks at news, pass and ranking.</summary>
    public async Task SpendTimeAtHome()
    {
        await GoTo("home");
        await player.TapHeroine(0);
        await player.WaitFor("messageObject");
        await Remember("greeting");
        await player.TapSky();
        await Open("homeSettingButton");
        await Open("card1/placeholder");
        await player.Tap("cell0/icon");
        await TapEither("decisionButton", "okButton");
        await player.Tap("okButton");
        await player.WaitForHome();
        await player.SwitchDisplay();
        await Remember("card-at-home");
        await player.SwitchDisplay();
        foreach (var tile in (string[])["news", "battlePass", "ranking"])
        {
            await Open($"{tile}Button");
            await player.Back();
            await GoOn();
        }
        Note("spends time at home");
    }

    /// <summary>Writes a profile, follows another player, and changes the settings.</summary>
    public async Task MeetPeople()
    {
        await GoTo("home");
        await player.OpenFromMenu("playerButton");
        await player.WaitForFront<PlayerProfileView>();
        await player.Tap("titleButton");
        await player.WaitFor("requirementText");
        await player.TapRow(1);
        await player.Tap("okButton");
        await player.Wait(1);
        await Remember("profile");
        await GoTo("home");
        await player.OpenFromMenu("friendButton");
        await player.WaitForFront<FriendTopView>();
        await player.Tap("UI_TGL_search");
        await player.TapRow(0);
        await player.WaitForFront<FriendProfileView>();
        await player.Tap("followButton");
        await player.Tap("btnOk");
        await player.Confirm("フォローしました");
        await GoTo("home");
        await player.OpenFromMenu("settingButton");
        await player.Wait(1);
        await Remember("options");
        await GoTo("home");
        Note("meets people");
    }

    /// <summary>The next day begins with the stamps of its login bonuses.</summary>
    public async Task ComeBackTomorrow()
    {
        Session.Clock.Advance(TimeSpan.FromDays(1));
        await player.Tap("homeToggle");
        await player.WaitFor(static () => Front is LoginBonusView, "the login bonus");
        await Remember("tomorrow");
        await GoOn();
        await TakeGifts();
        Assert.IsType<HomeTopView>(Front);
    }
}
