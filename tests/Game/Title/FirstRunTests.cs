using Nerith.Download;
using Nerith.Robot;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests.Title;

[Collection("Game")]
public sealed class FirstRunTests
{
    [Fact]
    public async Task A_regular_goes_straight_home()
    {
        await using var player = await Session.AtHome();
        Assert.Equal("アオバ", LocalUser.Instance.UserName.CurrentValue);
        Assert.True(Instance.HasKey(ePlayerPrefsType.FinishTutorial));
    }

    [Fact]
    public async Task Look()
    {
        await using var player = await Session.AtTitle();
        await player.Picture("road/00");
        await player.Wait(2);
        await player.Picture("road/01-title");
        await player.Tap("toggleMenu");
        await player.Wait(2);
        await player.Picture("road/menu");
    }
}
