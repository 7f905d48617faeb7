using Microsoft.AspNetCore.Http;
using Nerith.Gacha;
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Gacha.Gambler;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Gacha;

/// <summary>A draw that the server has booked is never lost.</summary>
public sealed class DrawMishapTests : IDisposable
{
    const int SureTicket = 3, Rarest = 3;

    readonly DirectoryInfo files = Directory.CreateTempSubdirectory("public");

    public void Dispose() => files.Delete(recursive: true);

    [Theory]
    [InlineData("Gmap_03_Gacha_Mix", null)]
    [InlineData(DrawNames.Pieces.Main, null)]
    [InlineData("Gacha_Fragment", null)]
    [InlineData(DrawNames.Pieces.Main, DrawNames.Pieces.Card)]   // it is there, but has none of its tracks
    public async Task A_missing_or_faulty_piece_leads_to_the_result(string piece, string? impostor)
    {
        await using var player = await Session.In(LevelManager.SceneType.Gacha, GiveTicket,
            static arguments => arguments.AddGachaID(Sure), ServerWithout(piece, impostor));

        await DrawWithTicket(player);
        await player.WaitForFront<ResultView>();
        await player.PassNewcomers();

        if (impostor is not null)
            Assert.Contains("has no track", $"{Assert.Single(Logged.TakeErrors())}");
        AssertPrizeIsBooked();
        Assert.Equal("Gacha", Assert.Single(Scenes.List).Name);
        Assert.Empty(Scenes.FindAll<GachaProductionObject>(inactive: true));
        await player.Back();
        await player.WaitForFront<TopView>();
    }

    [Fact]
    public async Task A_game_that_is_killed_twice_before_the_prize_is_seen_still_shows_it()
    {
        await using var player = await At(Sure, GiveTicket);
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
        await DrawWithTicket(player);
        await player.WaitFor("drawControls/skipButton");

        player.Kill();
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.WaitFor("drawControls/skipButton");
        player.Kill();
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.SkipPresentation();
        await player.WaitForFront<ResultView>();
        await player.PassNewcomers();
        AssertPrizeIsBooked();

        await player.Tap("backTop");
        await player.WaitForFront<TopView>();
        await player.Back();
        await player.WaitForHome();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_draw_without_an_answer_is_shown_after_the_next_login_if_the_server_has_made_it(bool isMade)
    {
        await using var player = await At(Sure, GiveTicket);
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
        var server = Environment.Server;
        var line = new Middleman(server,
            static (answer, context) => IsCutOff(context) ? Task.CompletedTask : Middleman.Forward(answer, context),
            context => Task.FromResult(!isMade && IsCutOff(context)));
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;

        await DrawWithTicket(player);
        await player.Confirm("通信状態が不安定です", "btnCancel");
        await player.WaitForTitle();
        Environment.Server = server;
        await player.Tap("btnTapStart");
        if (isMade)
        {
            await player.SkipPresentation();
            await player.PassNewcomers();
            AssertPrizeIsBooked();
        }
        else
        {
            await player.WaitForHome();
            Assert.Equal(1, LocalUser.Instance.GetTUserGachaTicketInventory(SureTicket)?.Quantity);
        }

        static bool IsCutOff(HttpContext context)
        {
            var isDraw = context.Request.Path == "/api/gacha/draw";
            if (isDraw)
                context.Abort();
            return isDraw;
        }
    }

    [Fact]
    public async Task A_newcomer_sees_the_first_draw_although_the_game_was_closed_in_it()
    {
        await using var player = await Session.In(LevelManager.SceneType.Gacha, static account =>
            account.User.TutorialFlags =
                BitOf(eTutorialIds.FIRST_SCENARIO_CLEAR_1) | BitOf(eTutorialIds.FIRST_BATTLE_CLEAR_2));
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
        await player.ObeyGuide(() => player.CanTap("drawControls/skipButton"));

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.SkipPresentation();
        await player.WaitFor(() => CardCount == 10, "the cards of the draw");
        var pointed = await player.ObeyGuide(static () => MainCanvas.Instance.CurrentView is StrengthenPortalView);
        Assert.Contains("growupToggle", pointed);
    }

    static void GiveTicket(Account account) => account.Give(eRewardTypes.GachaTicket, SureTicket, 1);

    static async Task DrawWithTicket(TestPlayer player)
    {
        await player.WaitForFront<TopView>();
        Assert.DoesNotContain(LocalUser.Instance.GetTUserCharacterInventoryAll(), static owned => owned.Rare == Rarest);
        await player.Tap("drawOne");
        await player.Confirm("★3確定チケット");
    }

    static void AssertPrizeIsBooked()
    {
        Assert.Single(LocalUser.Instance.GetTUserCharacterInventoryAll(), static owned => owned.Rare == Rarest);
        Assert.Equal(0, LocalUser.Instance.GetTUserGachaTicketInventory(SureTicket)?.Quantity ?? 0);
    }

    /// <summary>Its catalog lacks the pieces whose names begin so, or has another piece at their address.</summary>
    ServerOptions ServerWithout(string piece, string? impostor)
    {
        foreach (var folder in new DirectoryInfo(ContentFolder.Public).GetDirectories())
            Directory.CreateSymbolicLink(Path.Combine(files.FullName, folder.Name), folder.FullName);
        var bundles = Catalog.Read(File.ReadAllBytes(Path.Combine(ContentFolder.Public, "catalog"))).Bundles;
        var lost = bundles.SelectMany(static bundle => bundle.Assets.Keys)
            .Where(address => Path.GetFileName(address).StartsWith(piece, StringComparison.Ordinal)).ToList();
        Assert.NotEmpty(lost);
        File.WriteAllBytes(Path.Combine(files.FullName, "catalog"), new Catalog(Array.ConvertAll(bundles, Changed)).Write());
        return new(files.FullName);

        Bundle Changed(Bundle bundle)
        {
            var assets = bundle.Assets.ExceptBy(lost, static asset => asset.Key).ToDictionary();
            if (assets.Keys.FirstOrDefault(address => Path.GetFileNameWithoutExtension(address) == impostor) is { } other)
                lost.ForEach(address => assets[address] = assets[other]);
            return bundle with { Assets = assets };
        }
    }
}
