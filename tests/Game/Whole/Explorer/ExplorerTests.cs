using Nerith.Game.Tests.Quests;
using Nerith.Robot;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>What she has done and found is in build/explorer.</summary>
public sealed class ExplorerTests
{
    const int MostPresses = 600;

    static readonly string folder = Path.GetFullPath("../explorer", ContentFolder.Built);

    [Fact]
    public async Task A_sign_that_is_off_and_looks_alive_is_noticed()
    {
        await using var player = await Travel.OnStoryMap(Travel.Before(302), chapter: 2);
        var link = Travel.Strip.Node.FindBelow("mapStart")!.Below<ButtonEx>()!;
        var choice = MainCanvas.Instance.CurrentView!.Node.FindBelow("caseSelectButton")!.Get<Button>()!;
        Assert.False(Explorer.IsDisguised(link));
        link.Interactable = choice.Interactable = false;
        Assert.Equal((true, false), (Explorer.IsDisguised(link), Explorer.IsDisguised(choice)));
    }

    [Fact]
    public async Task A_map_whose_places_cannot_be_seen_is_noticed()
    {
        await using var player = await Travel.OnStoryMap(Travel.Before(302), chapter: 2);
        var map = Travel.Strip.Node.Below<ScrollView>()!;
        Assert.False(Explorer.IsBlank(map));
        map.Node.FindBelow("contentCanvasGroup")!.Get<CanvasGroup>()!.Alpha = 0;
        Assert.True(Explorer.IsBlank(map));
    }

    [Theory]
    [InlineData(Section.Home)]
    [InlineData(Section.GrowUp)]
    [InlineData(Section.Formation)]
    [InlineData(Section.Quest)]
    [InlineData(Section.Heroine)]
    [InlineData(Section.Shop)]
    [InlineData(Section.Gacha)]
    [Trait("Length", "long")]
    public async Task Every_button_does_something_and_every_way_leads_back(Section section)
    {
        await using var player = await Session.As(Havoc.Accounts[1].Seed, static player =>
        {
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
            return player.WaitForHome();
        }, new ServerOptions(ContentFolder.Public, HasResidents: true));
        Road.Agree();
        Header.Instance.SetSection(section, isCallOnValueChanged: true);
        await player.Wait(1);
        var explorer = new Explorer(player, section, MostPresses);
        var watch = System.Diagnostics.Stopwatch.StartNew();
        try
        {
            await explorer.Explore();
        }
        catch (RobotException trap)
        {
            explorer.Faults.Add(trap.Message);
        }
        Directory.CreateDirectory(folder);
        await File.WriteAllLinesAsync(Path.Combine(folder, $"{section}.log"),
            [$"{watch.Elapsed.TotalSeconds:0} s", .. explorer.Faults, "", .. explorer.Findings, "", .. explorer.Trail]);
        Assert.Empty(explorer.Faults);
    }
}
