/*
 * Presses random buttons and keys through a script that mixes lines, choices, captions, a dialog,
 * fades and a scene, and checks that it still ends. Each step starts one or two presses together
 * and then lets one to five frames pass, until the callback has noted an end. Fixed seeds repeat
 * the same choices, so a failure can be replayed.
 */
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

/// <summary>
/// A story can be read to its end whatever the player presses at any moment, even twice or two things at once.
/// </summary>
public class FidgetTests
{
    /// <summary>
    /// Targets are row numbers counted from 0: 8 and 10 are the ACT rows of the two answers, 12 is
    /// END |SEL. A row inserted above them shifts all of these. The last row sets $read$ and so
    /// proves that the script was read through.
    /// </summary>
    const string Rows = """
        SCENARIO |START||3D
        LOADING |0|Main
        STAGE name=1 |main|0,0,0
        STAY name=3 position=0,0,0
        FI |ALL|20
        TALK name=3 eye=上 ||Smile||ひとつめ
        SEL targets=8,10,12 ||||はい
        SEL ||||いいえ
        ACT targets=12
        SUBTITLE |20|||ふたつめ
        ACT targets=12
        TELOP |||20|みっつめ
        END |SEL
        DIALOG |INFO|||おしらせ
        WAIT |TAP|30
        FO |ALL|40
        SCENE |AssetBundle/Scenario/Scenes/tourHandOver|TRUE
        END |SCENE
        FI |ALL|20
        TALK name=3 ||||おわり
        SET_PARAM |FLASH|$read$|all
        """;

    /// <summary>The menu's toggle and its five buttons, the backlog's cross, the picture, and the left half of answers.</summary>
    static readonly (float X, float Y)[] places =
    [
        (1279, 48), (794, 48), (902, 48), (998, 48), (1093, 48), (1194, 48), (1169, 66),
        (120, 300), (120, 300), (512, 472), (512, 592), (512, 668)
    ];

    static readonly (float X, float Y) confirmation = (822, 472);

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(3, true)]
    [InlineData(4, true)]
    public async Task No_order_of_taps_and_keys_leaves_the_player_stuck(int seed, bool maySkip)
    {
        var (random, ends) = (new Random(seed), new List<string>());
        // Without the confirmation among the aims a skip can be asked for but not confirmed by a
        // tap, so those runs have to read every row.
        var aims = maySkip ? [.. places, confirmation] : places;
        await using var player = await Story.Play(new ScenarioData
        {
            Script = Story.Rows(Rows), Callback = host => ends.Add(host.FlashVariable.Get("$read$"))
        });
        for (var step = 0; ends.Count == 0; step++)
        {
            var script = Story.Host.ScenarioExecutor;
            Assert.True(step < 4000, $"Stuck before row {script.CurrentRow}, for {script.WaitingLog} {Reader.Timeline?.CurrentState}");
            await Task.WhenAll(Enumerable.Range(0, random.Next(1, 3)).Select(_ => Fidget()).ToList());
            await player.Frames(random.Next(1, 6));
        }
        await player.WaitForScene(nameof(SceneType.Main));
        await player.WaitFor(static () => !Loading.IsShown, "the home");

        // Assert.Single comes first, so even a run that may skip has to end exactly once.
        Assert.True(Assert.Single(ends) == "all" || maySkip);
        Assert.Equal((1, nameof(SceneType.Main)), (Time.Scale, Scenes.Active.Name));

        Task Fidget()
        {
            // Draws the aim even if the back key is pressed instead, which happens in one of six
            // cases.
            var (x, y) = aims[random.Next(aims.Length)];
            return random.Next(6) == 0 ? player.Back() : player.TapAt(x, y);
        }
    }
}
