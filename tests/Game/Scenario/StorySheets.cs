using Nerith.ADV;
using Nerith.Makers.Screenplays;
using Nerith.Makers.Tools;

namespace Nerith.Game.Tests;

/// <summary>The stories that players read, each through all of its answers, with sheets in build/pictures/story.</summary>
public sealed class StorySheets
{
    /// <summary>
    /// How many stories are read in one sitting. An outing has as many: how they meet, what happens at four ranks of the spot, and
    /// how they go home.
    /// </summary>
    const int StoriesAtOnce = 6;

    const string Result = FlashVariable.SYS_VARIABLE_NAME_DATE_RESULT;

    /// <summary>
    /// Ids of the only stories to read, as in "10401 10433": each line is then pictured, in high quality, at three moments.
    /// </summary>
    static readonly string[] chosen = (System.Environment.GetEnvironmentVariable("MIRAVALE_STORIES") ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static string Folder => ContentFolder.At("Scenario/Story");

    public static IEnumerable<object[]> Scenarios =>
        from file in Directory.GetFiles(Folder, "*.play", SearchOption.AllDirectories)
        let name = Path.ChangeExtension(Path.GetRelativePath(Folder, file), null)
        from scenarios in Screenplay.Split(TextLine.Read(file)).Chunk(chosen.Length > 0 ? 1 : StoriesAtOnce)
        where chosen.Length == 0 || chosen.Contains($"{scenarios[0].Id}")
        select new object[] { name, scenarios[0].Id, scenarios.Length };

    [Theory, MemberData(nameof(Scenarios))]
    public async Task Every_line_of_a_story_is_reached_and_fits_its_window(string file, int first, int count)
    {
        var scenarios = Screenplay.Split(TextLine.Read(Path.Combine(Folder, $"{file}.play")));
        await using var player = await Story.Play("NOP");
        if (chosen.Length > 0)
            GameQualitySettings.Instance.SetQuality(QualityLevels.HIGH);
        // An outing goes home from where it has begun, with no other story between.
        var inTurn = scenarios.SkipWhile(scenario => scenario.Id != first).Take(count).OrderBy(static scenario => scenario.Id / 1000 != 61);
        foreach (var (id, lines) in inTurn)
        {
            var read = await Read(id, $"story/{file}/{id}");
            // What an outing hands over, whose words depend on how it went.
            if (lines.Exists(static line => line.Words.Contains(Result)))
                read = [.. read, .. await Read(id, answer: 1, result: "S"), .. await Read(id, result: "D")];
            else if (lines.Exists(static line => line.Words[0] == "choose"))
                read = [.. read, .. await Read(id, answer: 1)];

            // A line is known by its last words: the window breaks it, and puts the player's name in.
            var endings = from line in Certain(lines)
                          where line.Words[0] != "option:" && line.Words.Any(static word => word.EndsWith(':'))
                          select line.Words[^1].Split('|', '@')[^1];
            Assert.All(endings, ending => Assert.Contains(read, text => Unbroken(text).EndsWith(Unbroken(ending))));
        }

        async Task<List<string>> Read(int scenario, string? pictures = null, int answer = 0, string? result = null)
        {
            await player.WaitForEnd();
            Story.Begin(scenario, result is null ? null : new() { [Result] = result });
            await player.WaitFor(static () => Reader.Line is not null, "the first line");
            var isChosen = chosen.Length > 0;
            var oneIn = file.StartsWith("Outings") ? 2 : 3;
            return await player.ReadToEnd(pictures, isChosen ? 1 : oneIn, answer, isHurried: true, isFilm: isChosen);
        }

        // Of what is left to chance only some is read.
        static IEnumerable<TextLine> Certain(List<TextLine> lines)
        {
            var isChance = false;
            return lines.Where(line => !(isChance = line.Words[0] == "random" || isChance && line.Words[0] != "end"));
        }

        static string Unbroken(string text) => text.Replace("\n", "").Replace("　", "");
    }
}
