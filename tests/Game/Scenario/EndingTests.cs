/*
 * Checks the ways out of a scenario: skipping it, running out of rows, and failing for want of an
 * asset, a script or the server's consent. A normal end leads to the Main scene and reports the
 * scenario as seen, while a failure shows a dialog whose button leads to Title. The tests start a
 * story through Story.Play or by changing the scene themselves, and then follow the player's taps
 * until the expected scene is there.
 */
using Nerith.ADV;
using Nerith.Server;
using Nerith.UI;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

/// <summary>Leaving the scenario scene.</summary>
public class EndingTests
{
    /// <summary>
    /// The two numbers belong to the same episode: the first is what an account owns and what its
    /// watch count is found by, the second is the scenario that gets played.
    /// </summary>
    const int Episode = 11, ItsScenario = 30011;

    /// <summary>
    /// Ownership decides only about the watch count: without the episode there is no inventory
    /// entry, hence null. The scenario counts as executed in both cases.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task An_episode_is_reported_if_the_player_owns_it_and_its_callback_runs_once(bool isOwned)
    {
        var calls = 0;
        var story = new ScenarioData { id = ItsScenario, Script = Story.Rows("TALK ||||おはよう"), Callback = _ => calls++ };
        await using var player = await Story.Play(story, account =>
        {
            if (isOwned)
                account.Give(eRewardTypes.Scenario, Episode, 1);
        });
        Assert.False(LocalUser.Instance.IsExecutedScenario(ItsScenario));
        await player.TapInMenu("btnSkip");
        await player.Read(MasterData.GetMScenario(ItsScenario)!.Summary);
        await player.Wait(0.4);
        await player.Picture("scenario/skip");
        // Keeps the host at hand for the second call of EndScenario below. That call comes after
        // the executor has stopped, and the callback must still have run just once.
        var host = Story.Host;
        await player.Tap("btnOk");
        await player.WaitFor(() => host.ScenarioExecutor.CurrentStatus != ScenarioExecutor.Status.Running, "the end");
        host.EndScenario();
        await player.WaitForScene(nameof(SceneType.Main));

        Assert.Equal(1, calls);
        Assert.True(LocalUser.Instance.IsExecutedScenario(ItsScenario));
        Assert.Equal(isOwned ? 1 : null, LocalUser.Instance.GetTUserScenarioInventoryByHeroineScenarioID(Episode)?.WatchCnt);
    }

    /// <summary>
    /// When the answer is lost the report has to go out twice, yet the watch count must be 1, so
    /// the repetition may not be counted again. After a refusal the scenario must not be marked as
    /// executed.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_lost_answer_to_the_report_counts_once_and_a_refusal_leads_to_the_title(bool isRefused)
    {
        const string report = "api/scenario/complete";
        var story = new ScenarioData { id = ItsScenario, Script = Story.Rows("TALK ||||おはよう") };
        await using var player = await Story.Play(story, static account => account.Give(eRewardTypes.Scenario, Episode, 1));
        // The wire has to be prepared before the scenario is skipped, because skipping is what
        // sends the report.
        var wire = new Wiretap(player);
        if (isRefused)
            wire.Refuse(report);
        else
            wire.LoseAnswer(report);
        await player.SkipScenario();
        if (isRefused)
        {
            await player.Read(Wiretap.Refusal);
            await player.Tap("btnOk");
            await player.WaitForScene(nameof(SceneType.Title));
            Assert.False(LocalUser.Instance.IsExecutedScenario(ItsScenario));
            return;
        }
        await player.WaitForScene(nameof(SceneType.Main));
        Assert.Equal(2, wire.Sent<Api.Scenario.RequestComplete>(report).Count);
        Assert.Equal(1, LocalUser.Instance.GetTUserScenarioInventoryByHeroineScenarioID(Episode)!.WatchCnt);
    }

    /// <summary>
    /// Each row asks for something that does not exist. Either outcome is accepted, a story that
    /// goes on to its line or a dialog that leads to Title; only getting stuck fails.
    /// </summary>
    [Theory]
    [InlineData("STAY name=99")]
    [InlineData("STAY name=1 ||Smile\nCHARA_MOTION name=1 |nothing")]
    [InlineData("LOAD_NPC name=who ||||NPCs/nobody")]
    [InlineData("STAGE name=999 |main")]
    [InlineData("SET_BG |nothing.png")]
    [InlineData("SET_PREFAB name=it |nothing")]
    [InlineData("SET_EFF name=it |nothing")]
    [InlineData("MOVIE |nothing")]
    [InlineData("PLAY |VOICE|nothing/at_all")]
    public async Task Without_an_asset_the_story_continues_or_the_player_is_told_and_returns_to_the_title(string row)
    {
        await using var player = await Story.Play($"LOADING |0|Tips\n{row}\nTALK ||||つづき");
        await player.WaitFor(() => Reader.Line is not null || player.CanTap("btnOk"), "the story or a dialog");
        if (Dialog.Instance.DialogCount > 0)
        {
            await player.Tap("btnOk");
            await player.WaitForScene(nameof(SceneType.Title));
        }
        else
            await player.ReadToEnd();
        // Takes the errors out of the log without judging them, since the cases differ in what
        // they log.
        Logged.TakeErrors();
    }

    [Theory]
    [InlineData("[]")]
    [InlineData("no script")]
    public async Task A_script_without_rows_ends_at_once(string script)
    {
        await using var player = await Story.Play(new ScenarioData { Script = script });
        await player.WaitForScene(nameof(SceneType.Main));
        Logged.TakeErrors();
    }

    /// <summary>
    /// The cases lack a script in different ways: no scenario argument at all, an unknown number,
    /// and rows of their own that call or switch to an unknown number. The text awaited says that
    /// loading failed.
    /// </summary>
    [Theory]
    [InlineData(null, null)]
    [InlineData(99999, null)]
    [InlineData(-1, "CALL |99999")]
    [InlineData(-1, "EXEC |99999")]
    public async Task Without_a_script_the_player_is_told_and_returns_to_the_title(int? scenario, string? rows)
    {
        await using var player = await Session.LoggedIn();
        var arguments = new Dictionary<string, object?>();
        if (scenario is { } id)
            arguments.AddScenarioSceneArgument(new() { id = id, Script = rows is null ? null : Story.Rows(rows) });
        // Changes the scene directly, since the first case needs arguments without any scenario in
        // them.
        LevelManager.Instance.ChangeTo(SceneType.ADVScenario, arguments);
        await player.Read("読み込めませんでした");
        await player.Tap("btnOk");
        await player.WaitForScene(nameof(SceneType.Title));
        Assert.NotEmpty(Logged.TakeErrors());
    }
}
