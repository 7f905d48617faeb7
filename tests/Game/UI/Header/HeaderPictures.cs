using Nerith.Api.DataUserInventory;
using Nerith.Training;
using Nerith.UI;
using SkiaSharp;

namespace Nerith.Game.Tests;

/// <summary>The header over the home, in all its forms.</summary>
public sealed class HeaderPictures
{
    static LocalUser User => LocalUser.Instance;

    [Fact]
    public async Task Bar_menu_and_ring()
    {
        await using var player = await Session.AtHome();
        await player.Tap("heroineToggle");
        await Shoot("locked");
        UIManager.DestroyToast();

        BeVeteran();
        await Shoot("home");
        await player.Tap("menuButton");
        await Shoot("menu");
        await player.Back();

        await ShootModes(player);

        Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
        Header.Instance.ChangeHeaderMode(HeaderMode.CharacterTop);
        using var badges = Header.Instance.ShowCharacterRingScenarioBadge();
        await player.Wait(0.5);
        await player.Hold("staminaButton", 0.1);
        await Shoot("popup");
        await player.Tap("showToggle");
        await player.WaitFor(() => Scenes.FindAll<HeroineChannelButton>().All(button => button.IsCharaLoaded), "the faces");
        await player.Wait(1);
        await Shoot("ring");
        await player.Back();
        Header.Instance.EmphasisGrandMenu(Section.Formation, null);
        await Shoot("emphasis");

        async Task Shoot(string name)
        {
            await player.Wait(0.6);
            await player.Picture($"header/{name}");
        }
    }

    /// <summary>One strip for each layout that a mode can choose, each time in another section.</summary>
    static async Task ShootModes(TestPlayer player)
    {
        const int strip = 90;
        var modes = Enum.GetValues<HeaderMode>().Where(mode => HeaderLayout.Of(mode) is not null).DistinctBy(HeaderLayout.Of).ToList();
        using var sheet = new PictureGrid(modes.Count, columns: 1, GameDefine.WIDTH, strip);
        foreach (var (row, mode) in modes.Index())
        {
            Header.Instance.SetSection((Section)(row * 3 % (int)Section.MAX), isCallOnValueChanged: false);
            Header.Instance.ChangeHeaderMode(mode);
            await player.Wait(0.3);
            using var picture = await player.Picture("header/modes");
            sheet.Add(picture, part: SKRect.Create(GameDefine.WIDTH, strip));
        }
        sheet.Save("header/modes");
    }

    /// <summary>Has everything open, and something waiting everywhere.</summary>
    static void BeVeteran()
    {
        User.UpdateTutorialFlags(-1);
        User.UpdateStamina(new Api.DataUserStamina.Stamina { StaminaMax = 140 });
        User.UpdateStamina(128, 185, 300, 3485);
        User.UpdateGold(1_284_500);
        User.UpdateCrystal(paid: 2_000, free: 10_850);
        User.UpdateLimitedShopCloseAt(TimeEx.NowUnixTime + 3600);
        var lessons = new TrainingData { StartTime = TimeEx.NowUnixTime };
        lessons.TrainingFrameDatas[0] = new() { CharacterID = 1, ProgressCount = 4 * 3600 };
        User.UpdateTrainingData(lessons);
        foreach (var id in Enumerable.Range(1, 8).Where(id => User.GetTUserHeroineInventoryByHeroineId(id) is null))
            User.AddTUserHeroineInventory(new() { Id = 900 + id, HeroineId = id, Level = 3 * id });
        User.GetTUserScenarioInventoryAll().Add(new TUserScenarioInventory { Id = 900, HeroineId = 3 });
    }
}
