using Nerith.ADV;
using Nerith.Auralis;
using Nerith.Robot;
using Nerith.Scenario;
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
    [InlineData(10433, 45)]
    [InlineData(10423, 38)]
    [InlineData(60011, 12)]
    [InlineData(10309, 30)]
    public async Task A_story_goes_on_where_it_was_left_with_everything_as_it_was(int scenario, int lines)
    {
        await using var player = await Story.Play(scenario);
        await ReadLines(player, lines);
        var (line, before) = (Reader.Line, await Describe(player));
        using var first = await player.Look();

        await Reopen(player, scenario);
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

    static async Task ReadLines(TestPlayer player, int lines)
    {
        for (var read = 0; ; )
        {
            await player.WaitFor(() => Reader.Line is not null || player.CanTap("choice1"), "the story to go on");
            if (player.CanTap("choice1"))
            {
                await player.Tap("choice1");
                continue;
            }
            await player.WaitForLine();
            if (++read >= lines && Reader.Timeline is null)
                break;
            await player.TapPicture();
        }
    }

    static async Task Reopen(TestPlayer player, int scenario)
    {
        var arguments = new Dictionary<string, object?>();
        arguments.AddScenarioSceneArgument(new ScenarioData { id = scenario });
        LevelManager.Instance.ChangeTo(SceneType.ADVScenario, arguments);
        await player.Read(Question);
    }

    /// <summary>What a player sees and hears, and what later rows depend on.</summary>
    static async Task<string> Describe(TestPlayer player)
    {
        // Gestures end and walkers arrive.
        await player.Wait(8);
        var host = Story.Host;
        var lines = new List<string>();
        foreach (var (key, who) in host.CharacterModel.ModelInfo.OrderBy(static pair => pair.Key))
        {
            var place = who.Position.Transform;
            lines.Add(who.Model.ActiveSelf ? FormattableString.Invariant(
                $"{key}: {who.Model.Name} {place.LocalPosition:F2} {place.LocalAngles:F0} {who.BaseMotion} {who.SimpleAnimatorController?.BodyClip?.Name}") : $"{key}: hidden");
        }
        lines.AddRange(host.MapModel.ModelInfo.Select(static pair => $"{pair.Key} {pair.Value.Top.ActiveSelf}").Order());
        lines.AddRange(host.StageRoot.AllBelow<EventMacro.PrefabScript>().Select(static thing => $"{thing.Node.Parent!.Name}/{thing.Node.Name}").Order());
        lines.Add($"music {string.Join(' ', SoundManager.Instance.AudioPlayer.Sounds.Where(static sound => !sound.IsStopping()).Select(static sound => sound.SoundData.Id))}");
        lines.AddRange(host.FlashVariable.VariableList.Select(static pair => $"{pair.Key} = {pair.Value}").Order());
        lines.AddRange(host.CommonUI.LogManager.Datas.Select(static entry => $"{entry.name}: {entry.text}"));
        return string.Join('\n', lines);
    }
}
