/*
 * Starts a story whose prefab has not been downloaded yet, over a connection that the test can
 * hold, break and restore. The story must stay behind the loading screen while the request hangs,
 * show the connection dialog when it fails, and go on with the thing in place once the dialog is
 * confirmed.
 */
using Nerith.Download;
using Nerith.Game.Tests.Title;
using Nerith.UI;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

public sealed class LateThingTests
{
    /// <summary>A thing that isn't there before home opens.</summary>
    static readonly string late = Catalog.Read(File.ReadAllBytes(Path.Combine(ContentFolder.Public, "catalog"))).Bundles
        .Where(static bundle => !bundle.Labels.Contains("initial"))
        .SelectMany(static bundle => bundle.Assets.Keys).First(static name => name.Contains("EventMacro/Prefab/") && name.EndsWith(".xml"));

    [Fact]
    public async Task A_story_loads_until_its_things_are_there_also_over_a_line_that_breaks()
    {
        var line = new TestLine();
        await using var player = await Session.LoggedIn(options: new(ContentFolder.Public, Throttle: line));
        await player.Fetch(eDownloadType.Initialized);
        // Set only after login and the first download, which need a free connection.
        line.HoldsAfter = 0;
        var arguments = new Dictionary<string, object?>();
        arguments.AddScenarioSceneArgument(new ScenarioData
        {
            id = -1, sceneType = SceneType.Date, Callback = static _ => { },
            Script = Story.Rows($"""
                SCENARIO | START
                LOADING | 0 | Tips
                SET_PREFAB name=thing | {late}
                FI
                TALK name=1 | | | | これを。
                SCENARIO | END
                """)
        });
        LevelManager.Instance.ChangeTo(SceneType.ADVScenario, arguments);
        await player.WaitFor(() => line.IsHolding, "the request for the thing");
        // The further wait shows that the loading screen stays, and was not just about to go.
        await player.Wait(3);
        Assert.Equal((true, null), (Loading.IsShown, Reader.Line));

        line.IsDown = true;
        await player.Read("通信環境が不安定");
        (line.IsDown, line.HoldsAfter) = (false, long.MaxValue);
        // The connection is restored before this, so that the new attempt succeeds.
        await player.Confirm("通信環境が不安定");
        Assert.Equal("これを。", await player.WaitForLine());
        // The line alone would not prove that the thing had arrived.
        Assert.NotNull(Story.Host.PrefabManager.GetPrefabScript("thing"));
        Assert.False(Loading.IsShown);
    }
}
