using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Gacha;
using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Units;
using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>
/// The window may have any shape: what can be pressed and read in the usual one can be in the others too. Their pictures are in
/// build/pictures/shapes.
/// </summary>
public sealed class WindowShapeTests
{
    /// <summary>The widest comes last: a map that shows more of its way there does not scroll back.</summary>
    static readonly (string Name, int Width, int Height)[] shapes = [("4x3", 1000, 750), ("double", 2668, 1500), ("21x9", 1750, 750)];

    readonly List<string> faults = [];

    [Fact]
    public async Task Home_and_every_section()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Collector.OwnsEverything(account);
            Travel.Before(301)(account);
            account.User.TutorialFlags = -1;
        });
        foreach (var tutorial in Enum.GetValues<TutorialFlag.Local_Flag>().Where(static flag => flag >= 0))
            TutorialFlag.Instance.SaveFlag(tutorial);
        await TryShapes(player, "home");
        await player.Tap("menuButton");
        await TryShapes(player, "side-menu");
        await player.Back();
        foreach (var section in new[] { "growup", "formation", "quest", "heroine", "shop", "gacha" })
        {
            await player.Tap($"{section}Toggle");
            await player.WaitFor(static () => !HeaderParts.View.GrandMenu.IsChangingSection && !Loading.IsShown
                && MainCanvas.Instance.CurrentView is { IsOpen: true, IsAnimation: false }, section);
            await TryShapes(player, section);
        }
        Assert.Empty(faults);
    }

    [Fact]
    public async Task From_a_map_to_a_party()
    {
        await using var player = await Outset.InChapter(2);
        await TryShapes(player, "map");
        await player.OpenInfo(202);
        await TryShapes(player, "quest");
        await player.OpenParty();
        await TryShapes(player, "party");
        Assert.Empty(faults);
    }

    [Fact]
    public async Task A_battle_and_its_result()
    {
        await using var player = await (HudScenes.Ordinary with { Waves = [[Foe.Wolf]], FoeLevel = 1 }).Start(HudScenes.Taught);
        await player.WaitForTurn();
        await player.Tap("skill1");
        await TryShapes(player, "battle");
        await player.Tap("btnMenu");
        await TryShapes(player, "battle-menu");
        await player.Back();
        await player.FightToEnd();
        await player.Reach(Nerith.Battle.ResultPresenter.State.Point);
        await TryShapes(player, "result-experience");
        await player.ReachDrops();
        await TryShapes(player, "result-drops");
        Assert.Empty(faults);
    }

    [Fact]
    public async Task A_story_and_its_choices()
    {
        await using var player = await Story.Play(10101);
        await player.WaitForLine();
        await TryShapes(player, "talk");
        while (!player.CanTap("choice0"))
        {
            await player.TapPicture();
            await player.WaitFor(() => Reader.Line is not null || player.CanTap("choice0"), "the story to go on");
            await player.Wait(0.3);
        }
        await TryShapes(player, "choice");
        Assert.Empty(faults);
    }

    [Fact]
    public async Task Ten_cards_and_a_dialog()
    {
        await using var player = await Gambler.At(Gambler.Pickup, static account => account.User.FreeCrystal = 9000);
        await player.TurnTo(Gambler.Pickup);
        await player.Tap("drawTen");
        await player.Read("Varciteを1500個使用して");
        await TryShapes(player, "dialog");
        await player.Tap("okButton");
        await player.WaitForResult();
        await player.Wait(8);
        await TryShapes(player, "gacha-result");
        Assert.Empty(faults);
    }

    [Fact]
    public async Task The_title()
    {
        await using var player = await Session.AtTitle();
        await TryShapes(player, "title");
        Assert.Empty(faults);
    }

    /// <summary>Looks at what is open in every shape, and comes back to the usual one.</summary>
    async Task TryShapes(TestPlayer player, string name)
    {
        await player.Wait(0.7);
        await player.WaitFor(static () => !PendingWork.Any && !Achievement.IsShown, "the screen to rest");
        var usual = player.Controls();
        foreach (var (shape, width, height) in shapes)
        {
            Display.Current!.Resize(width, height);
            await player.Wait(0.3);
            (await player.Picture($"shapes/{name}-{shape}")).Dispose();
            faults.AddRange(Legibility.Faults().Select(fault => $"{name}, {shape}: {fault}"));
            faults.AddRange(usual.Except(player.Controls()).Select(control => $"{name}, {shape}: {control} is out of reach"));
        }
        Display.Current!.Resize(GameDefine.WIDTH, GameDefine.HEIGHT);
        await player.Wait(0.3);
    }
}
