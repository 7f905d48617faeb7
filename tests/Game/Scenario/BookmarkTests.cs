using Nerith.ADV;
using Nerith.Auralis;
using Nerith.UI;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests;

/// <summary>Going on with a story that was left in its middle.</summary>
public sealed class BookmarkTests
{
    const string Question = "続きから読みますか";

    /// <summary>
    /// Behind answers, draws, conditions, changes of the place, walks, things in hands and a timeline scene. The pictures of both
    /// times are in build/pictures/bookmark.
    /// </summary>
    [Theory]
    [InlineData(10105, 36)]
    [InlineData(10315, 50)]
    [InlineData(10101, 26)]
    [InlineData(10423, 38)]
    [InlineData(60011, 7)]
    [InlineData(10309, 30)]
    public async Task A_story_goes_on_where_it_was_left_with_everything_as_it_was(int scenario, int lines)
    {
        await using var player = await Story.Play(scenario);
        await ReadLines(player, lines);
        var (line, before) = (Reader.Line, await Describe(player));
        using var first = await player.Look();

        await Open(player, scenario);
        await player.Read(Question);
        if (scenario == 10105)
            await player.Screenshot("scenario/go-on");
        await player.Confirm(Question);
        Assert.Equal(line, await player.WaitForLine());
        var after = await Describe(player);
        using var second = await player.Look();
        using (var sheet = new PictureGrid(2, columns: 2, width: 1334, height: 750))
        {
            sheet.Add(first);
            sheet.Add(second);
            sheet.Save($"bookmark/{scenario}");
        }
        Assert.Equal(before, after);
    }

    [Fact]
    public async Task A_line_is_kept_from_the_moment_in_which_it_is_shown()
    {
        await using var player = await Story.Play(10105);
        await ReadLines(player, 6);
        var line = Reader.Line;
        Road.Agree();
        await player.Fetch(Download.eDownloadType.Initialized);
        player.Kill();
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await Open(player, 10105);
        await player.Confirm(Question);
        Assert.Equal(line, await player.WaitForLine());
    }

    [Fact]
    public async Task A_story_begins_at_its_first_line_when_the_player_wishes_when_it_has_changed_and_when_it_was_read_or_skipped()
    {
        const int scenario = 10105;
        await using var player = await Story.Play(scenario);
        var first = await player.WaitForLine();
        await ReadLines(player, 5);
        await Open(player, scenario);
        await player.Confirm(Question, "btnCancel");
        Assert.Equal(first, await player.WaitForLine());

        await ReadLines(player, 5);
        const string key = "Bookmark10105";
        Preferences.Game.Set(key, $"0123{Preferences.Game.GetString(key)[4..]}");
        await Open(player, scenario);
        Assert.Equal(first, await player.WaitForLine());

        await ReadLines(player, 5);
        await player.SkipScenario();
        await player.WaitForHome();
        await Open(player, scenario);
        Assert.Equal(first, await player.WaitForLine());
    }

    static async Task ReadLines(TestPlayer player, int lines)
    {
        for (var read = 0; ; )
        {
            await player.WaitFor(() => Reader.Line is not null || player.CanTap("choice0"), "the story to go on");
            if (player.CanTap("choice0"))
            {
                await player.Tap(player.CanTap("choice1") ? "choice1" : "choice0");
                continue;
            }
            await player.WaitForLine();
            if (++read >= lines && Reader.Timeline is null)
                break;
            await player.TapPicture();
        }
    }

    /// <summary>Starts a story, also from the middle of another.</summary>
    static async Task Open(TestPlayer player, int scenario)
    {
        var former = ADVCmds.Reference;
        var arguments = new Dictionary<string, object?>();
        arguments.AddScenarioSceneArgument(new ScenarioData { id = scenario });
        LevelManager.Instance.ChangeTo(SceneType.ADVScenario, arguments);
        await player.WaitFor(() => ADVCmds.Reference is { } host && host != former, "the story");
    }

    /// <summary>What a player sees and hears, and what later rows depend on.</summary>
    static async Task<string> Describe(TestPlayer player)
    {
        // Gestures end, and the camera comes to rest.
        for (var halves = 0; halves < 2; halves++)
            await player.Wait(16);
        var host = Story.Host;
        var lines = new List<string>();
        foreach (var (key, who) in host.CharacterModel.ModelInfo.OrderBy(static pair => pair.Key))
        {
            var place = who.Position.Transform;
            lines.Add(who.Model.ActiveSelf
                ? FormattableString.Invariant($"{key}: {who.Model.Name} {place.LocalPosition:F2} {place.LocalAngles:F0} ") +
                    FormattableString.Invariant($"{who.Head.EndAngles:F0} {who.Neck.EndAngles:F0} {who.Spine.EndAngles:F0} ") +
                    $"{who.BaseMotion} {who.SimpleAnimatorController?.BodyClip?.Name}"
                : $"{key}: hidden");
        }
        var camera = host.CameraSettings.Transform!;
        lines.Add(FormattableString.Invariant($"camera {camera.LocalPosition:F1} {camera.LocalAngles:F0}"));
        lines.AddRange(host.MapModel.ModelInfo.Select(static pair => $"{pair.Key} {pair.Value.Top.ActiveSelf}").Order());
        var things = host.StageRoot.AllBelow<EventMacro.PrefabScript>();
        lines.AddRange(things.Select(static thing => $"{thing.Node.Parent!.Name}/{thing.Node.Name}").Order());
        var music = SoundManager.Instance.AudioPlayer.Sounds.Where(static sound => !sound.IsStopping());
        lines.Add($"music {string.Join(' ', music.Select(static sound => sound.SoundData.Id))}");
        lines.AddRange(host.FlashVariable.VariableList.Select(static pair => $"{pair.Key} = {pair.Value}").Order());
        // What was said in a timeline scene is not repeated.
        lines.AddRange(host.CommonUI.LogManager.Datas.TakeLast(6).Select(static entry => $"{entry.name}: {entry.text}"));
        return string.Join('\n', lines);
    }
}
