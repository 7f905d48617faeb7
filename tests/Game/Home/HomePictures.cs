using Nerith.Figures;
using Nerith.Home;
using Nerith.Server;
using static Nerith.Game.Tests.Home.AtHome;
using static Nerith.General.GameDefine;

namespace Nerith.Game.Tests.Home;

/// <summary>Every camera of the terrace, to be looked at in build/pictures/home.</summary>
public sealed class HomePictures
{
    [Theory]
    [InlineData(2, false)]
    [InlineData(ID_TITLE_STORY_END, true)]
    public async Task The_Great_Facet_shines_and_the_guide_is_there_for_whoever_has_read_the_story_to_its_end(int title, bool shines)
    {
        await using var player = await Session.AtHome(account => account.Give(eRewardTypes.Title, title, 1));
        var stage = Scenes.FindFirst<HomeStageManager>()!.GetStageObject!.Scene!;
        Assert.Equal(shines, stage.Roots.Single(static root => root.Name == "litFacet").ActiveSelf);
        Assert.Equal(shines, Scenes.FindAll<LiveFigure>().Any(static figure => figure.Node.Name.Contains("NPC_00")));
        await player.Picture($"home/story-{(shines ? "read" : "unread")}");
    }

    [Theory]
    [InlineData(eTimezoneTypes.NOON_Summer, "noon")]
    [InlineData(eTimezoneTypes.NIGHT, "night")]
    public async Task Every_place_is_reached_by_a_swipe_and_focused_by_a_tap_and_its_heroine_answers(eTimezoneTypes zone, string mood)
    {
        await using var player = await Session.LoggedIn();
        GamePlayerPrefs.Instance.SetInt(GamePlayerPrefs.ePlayerPrefsType.Timezone, (int)zone);
        await player.ComeHome();
        Assert.Equal(mood, Atmosphere.Current!.Mood);
        await player.WaitFor(static () => Scenes.FindAll<ParticleEffect>().Any(static drifting => drifting is { IsPlaying: true, IsLoaded: true }),
            "what floats over the terrace");

        foreach (var (index, id) in Cast.Index())
        {
            Assert.Equal(index, Locator.BaseCameraPos);
            await player.Wait(1.6);
            await player.Picture($"home/{mood}/{index + 1}-far");

            await player.TapHeroine(index);
            Assert.Equal((id, id), (Heroines.FocusedCharaId, ResumeSettings.Instance.NowHomeCharacterId.Value));
            Assert.Single(Locator.ListCharacterData, static entry => entry.CharacterPosParent.ActiveSelf);
            await player.Wait(0.6);
            await player.TapHeroine(index);
            await player.Wait(1);
            var heroine = MasterData.GetMCharacter(id)!.HeroineId;
            var said = player.Texts().Select(static text => text.Replace("\n", "")).ToList();
            Assert.Contains(MasterData.GetMHomeVoiceAll(), line => line.HeroineId == heroine && said.Contains(line.Name));
            await player.Picture($"home/{mood}/{index + 1}-near");

            await player.TapSky();
            Assert.Equal((-1, false), (Heroines.FocusedCharaId, Locator.IsCameraFocused));
            await player.Swipe(1);
        }
        Assert.Equal(0, Locator.BaseCameraPos);
    }

    [Fact]
    public async Task Pictures_of_each_place_with_its_pastime_close_up_and_menu()
    {
        const int moments = 4;
        await using var player = await Session.AtHome();
        Display.Current!.Resize(500, 281);
        await player.Tap("hideUIButton");
        using var sheet = new PictureGrid(Cast.Count * (moments + 2), moments + 2, 500, 281);
        foreach (var id in Cast)
        {
            Heroines.Get(id)!.InvokeOnclick();
            await player.Rest();
            Manager.ZoomCharacterCamera();
            await Take("close-up", 1);
            Manager.ZoomCharacterUICamera();
            await Take("menu", 0.6);
            Manager.HomeCharacterCamera(isInit: true);
            Heroines.ActivateCharacters(isInit: true, id);
            for (var moment = 0; moment < moments; moment++)
                await Take("pastime", 1.55);
        }
        sheet.Save("home/pastimes");

        async Task Take(string label, double after)
        {
            await player.Wait(after);
            sheet.Add(await player.Look(), label);
        }
    }
}
