using Nerith.Game.Tests.Quests;
using Nerith.Networking;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>What it has done and found is in build/explorer.</summary>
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

    [Fact]
    public async Task A_call_that_takes_something_and_is_not_declared_is_noticed()
    {
        await using var player = await Session.As(static account => account.Give(eRewardTypes.Money, 0, 100_000));
        var watch = new PurseWatch(player);
        await player.WaitFor(API.ShopBuy(304, 1), "a purchase");
        Assert.Empty(watch.Faults);
        var undeclared = new RequestObject<Api.Shop.ResponseBuy>(Environment.GameServerURLRoot + "api/shop/buy",
            new Api.Shop.RequestBuy { ShopId = 304, BuyCount = 1 }, Api.Shop.ResponseBuy.Parser);
        await player.WaitFor(undeclared, "another purchase");
        Assert.StartsWith("api/shop/buy isn't declared with Spend, and took money", Assert.Single(watch.Faults));
    }

    public static IEnumerable<object[]> Ways =>
        from account in Havoc.Accounts
        from section in Enum.GetValues<Section>()
        where section != Section.MAX
        select new object[] { account.Name, section };

    [Theory]
    [MemberData(nameof(Ways))]
    [Trait("Length", "long")]
    public async Task Every_button_does_something_and_every_way_leads_back(string account, Section section)
    {
        await using var player = await Session.As(Havoc.Accounts.Single(one => one.Name == account).Seed, static player =>
        {
            LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
            return player.WaitForHome();
        }, new ServerOptions(ContentFolder.Public, HasResidents: true));
        Road.Agree();
        Header.Instance.SetSection(section, isCallOnValueChanged: true);
        await player.Wait(1);
        var purse = new PurseWatch(player);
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
        explorer.Faults.AddRange(purse.Faults);
        Directory.CreateDirectory(folder);
        await File.WriteAllLinesAsync(Path.Combine(folder, $"{account}-{section}.log"),
            [$"{watch.Elapsed.TotalSeconds:0} s", .. explorer.Faults, "", .. explorer.Findings, "", .. explorer.Trail]);
        Assert.Empty(explorer.Faults);
    }
}
