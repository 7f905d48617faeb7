using Nerith.ADV;
using Nerith.Makers.Screenplays;
using Nerith.Makers.Tools;
using Nerith.Robot;

namespace Nerith.Game.Tests;

/// <summary>The stories that players read, each through all of its answers, with sheets in build/pictures/story.</summary>
[Collection("Game")]
public sealed class StorySheets
{
    const string Result = FlashVariable.SYS_VARIABLE_NAME_DATE_RESULT;

    static string Folder => ContentFolder.At("Scenario/Story");

    public static IEnumerable<object[]> Scenarios =>
        from file in Directory.GetFiles(Folder, "*.play", SearchOption.AllDirectories)
        from scenario in Screenplay.Split(TextLine.Read(file))
        select new object[] { Path.GetRelativePath(Folder, file), scenario.Id };

    [Theory, MemberData(nameof(Scenarios))]
    public async Task Every_line_of_a_story_is_reached_and_fits_its_window(string file, int scenario)
    {
        var lines = Screenplay.Split(TextLine.Read(Path.Combine(Folder, file))).Single(one => one.Id == scenario).Lines;
        await using var player = await Story.Play(scenario);
        var read = await player.ReadToEnd($"story/{scenario}", oneIn: lines.Count > 30 ? 3 : 2);
        // What an outing hands over, whose words depend on how it went.
        foreach (var result in lines.Exists(static line => line.Words.Contains(Result)) ? new[] { "S", "D" } : [""])
            if (result != "" || lines.Exists(static line => line.Words[0] == "choose"))
            {
                Story.Begin(scenario, new() { [Result] = result });
                await player.WaitFor(static () => Reader.Line is not null, "the next reading");
                read.AddRange(await player.ReadToEnd(answer: 1));
            }

        // A line is known by its last words: the window breaks it, and puts the player's name in.
        var endings = from line in Certain(lines)
                      where line.Words[0] != "option:" && line.Words.Any(static word => word.EndsWith(':'))
                      select line.Words[^1].Split('|', '@')[^1];
        Assert.All(endings, ending => Assert.Contains(read, text => Unbroken(text).EndsWith(Unbroken(ending))));

        // Of what is left to chance only some is read.
        static IEnumerable<TextLine> Certain(List<TextLine> lines)
        {
            var isChance = false;
            return lines.Where(line => !(isChance = line.Words[0] == "random" || isChance && line.Words[0] != "end"));
        }

        static string Unbroken(string text) => text.Replace("\n", "").Replace("　", "");
    }
}
