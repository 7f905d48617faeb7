using Nerith.Home;
using Nerith.Robot;
using Nerith.UI;
using static Nerith.General.GameDefine;

namespace Nerith.Game.Tests.Home;

[Collection("Game")]
public sealed class HomeSceneTests
{
    [Theory]
    [InlineData(5, eTimezoneTypes.MORNING, "morning")]
    [InlineData(16, eTimezoneTypes.NOON_Summer, "noon")]
    [InlineData(17, eTimezoneTypes.EVENING, "evening")]
    [InlineData(21, eTimezoneTypes.NIGHT, "night")]
    public async Task The_terrace_has_the_light_of_the_hour_and_the_first_party(int hour, eTimezoneTypes zone, string mood)
    {
        await using var player = await Session.LoggedIn();
        Session.Clock.Advance(TimeSpan.FromHours(24 + hour - TestClock.Start.Hour));
        await GoHome(player);

        Assert.Equal(zone, LocalUser.Instance.Timezone.CurrentValue);
        Assert.Equal(mood, Atmosphere.Current!.Mood);
        Assert.Equal(4, Places.Count(place => place.IsTaken));
        await player.Picture($"home/{mood}");
    }

    [Fact]
    public async Task A_heroine_who_is_tapped_greets_the_player()
    {
        await using var player = await Session.LoggedIn();
        await GoHome(player);
        var heroine = MasterData.GetMCharacter(LocalUser.Instance.GetDeckEquipMainCharacterId(1)[0])!.HeroineId;

        await player.TapAt(720, 375);
        await player.Wait(1);

        await player.Read(SoundUtility.RandomSoundData(SoundKinds.Home, SoundDefine.eSoundTags.HOME_TOUCH_1, heroine)!.Name);
        await player.Picture("home/greeting");
    }

    [Fact]
    public async Task The_terrace_rests_behind_another_window_and_comes_back_as_it_was()
    {
        await using var player = await Session.LoggedIn();
        await GoHome(player);
        var before = Clips();

        WindowManager.Instance.ChangeTo(WindowType.Simple);
        await player.Frames(2);
        Assert.Null(Atmosphere.Current);
        WindowManager.Instance.ChangeTo(WindowType.Home);
        await player.Wait(1);

        Assert.NotNull(Atmosphere.Current);
        Assert.Contains("sit", before);
        Assert.Equal(before, Clips());

        static List<string> Clips() => Places.ConvertAll(place => place.Node.Below<Animator>()!.CurrentClips().First().Name);
    }

    static List<HomeCharacter> Places => HomeManager.Instance.HomeStageManager.GetMapLocator!.Places;

    static async Task GoHome(Player player)
    {
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitFor(static () => HomeManager.IsInstance && HomeManager.Instance.IsReady, "the home");
        await player.Wait(1.5);
    }
}
