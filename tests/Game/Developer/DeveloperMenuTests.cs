using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using Nerith.Date;
using Nerith.Developer;
using Nerith.Gacha;

namespace Nerith.Game.Tests.Developer;

public sealed class DeveloperMenuTests
{
    [Fact]
    public async Task A_release_build_has_no_way_to_the_tools()
    {
        await using var player = await Session.Offline();
        await player.Press(Key.F12);
        await player.Frames(2);
        Assert.Null(Scenes.FindFirst<DebugWindow>());
    }

    [Fact]
    public void The_released_program_does_not_know_the_menu()
    {
        var framework = new DirectoryInfo(AppContext.BaseDirectory).Name;
        using var program = new PEReader(File.OpenRead(
            Path.Combine(ContentFolder.Path, "..", "src", "Desktop", "bin", "Release", framework, "miravale.dll")));
        var metadata = program.GetMetadataReader();
        var known = metadata.TypeReferences.Select(type => metadata.GetString(metadata.GetTypeReference(type).Name)).ToList();
        Assert.Contains(nameof(Application), known);
        Assert.DoesNotContain(nameof(DeveloperMenu), known);
    }

    [Fact]
    public async Task The_key_opens_the_menu_over_everything_and_closes_it_again()
    {
        await using var player = await Tools.Open();
        await player.Picture("developer/menu");
        await player.Press(Key.F12);
        Assert.Null(Scenes.FindFirst<DebugWindow>());
    }

    [Fact]
    public async Task Options_of_a_page_are_those_that_the_game_asks()
    {
        await using var player = await Tools.Open("Options:Outings");
        await player.Tap("IsAddPresent:ON");
        await player.Tap("ForceSpotLevel:LV3");
        await player.Tap("ForceResultRank:S");
        await player.Picture("developer/options outings");
        Assert.True(DateDevopt.Instance.IsAddPresent);
        Assert.Equal((3, DateResultRank.S), (DateDataUtility.GetLevel(0), DateDevopt.Instance.ForceResultRank));
    }

    [Fact]
    public async Task The_gacha_window_chooses_and_counts()
    {
        await using var player = await Tools.Open("Windows:Gacha");
        var window = Scenes.FindFirst<GachaDebugWindow2>()!;
        for (var i = 0; i < 3; i++)
            await player.Tap("ID:-20");
        await player.Tap("ID:+");
        await player.Tap("種類:カード");
        await player.Picture("developer/gacha");
        Assert.Equal(("-18", GachaItemType.Card), (window.GachaFlg.id, window.GachaFlg.type()));
    }
}
