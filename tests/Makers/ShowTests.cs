using System.Xml.Linq;
using Nerith.Formats;
using Nerith.General;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.MasterData;
using Nerith.Makers.Shows;

namespace Nerith.Makers.Tests;

public sealed class ShowTests : IDisposable
{
    const string Cast = "figure *  reach=1 blades=none\n";

    static readonly RequestedTimeline request = new("own", ["own", "Attack_One"], new SkillUser("riese", "PC_01"),
        eElementType.Fire, Events: 2);
    static readonly Dictionary<string, ClipTiming> clips = new() { ["skill"] = new(2, [0.5f, 1, 1.5f], []),
        ["dash"] = new(0.4f, [], []) };

    readonly string file = Path.Combine(Directory.CreateTempSubdirectory("shows").FullName, "lines.txt");

    [Theory]
    [InlineData("play skill", "hits", "0.5 1 1.5")]
    [InlineData("play skill", "early+.1", "0.6 1.1")]
    [InlineData("play skill from=first-.1 speed=2", "last", "0.55")]
    [InlineData("play skill until=first+.1", "hits", "0.5")]
    [InlineData("play skill within=1", "first", "0.25")]
    [InlineData("play skill within=3", "first", "0.5")]
    [InlineData("play dash lasts=.2| play skill", "50%", "1.2")]
    public void Blows_are_raised_where_the_clip_marks_them(string plays, string moment, string times) => Assert.Equal(times,
        string.Join(' ', Raises($"show own| {plays}| {moment} hit| end then", 0).Select(clip => clip.Attribute("start")!.Value)));

    [Fact]
    public void Several_blows_share_the_damage_and_the_last_says_that_it_is() => Assert.Equal(
        [(250, false), (250, false), (500, true)],
        Raises("show own| play skill| hits hit| end then", 0)
            .Select(clip => ((int)clip.Attribute("value")!, (bool)clip.Attribute("isLastEvent")!)));

    [Fact]
    public void A_skill_without_lines_gets_the_plain_show_in_its_element() => Assert.Contains("SKL_0000_Erupt_Fire",
        Build("piece burst what=Nova| last effect {what}_{element} target|"
            + "show Attack_One| play skill| use burst what=Erupt| 1 hit| 2 then")
            .ToString());

    [Theory]
    [InlineData("show own| play skill| hits hit", 1, "effect 2 of own is never shown")]
    [InlineData("show own| play skill| end then", 1, "effect 1 of own is never shown")]
    [InlineData("show own| play skill| 0 move near| 1 hit| 2 then", 1, "lead her home")]
    [InlineData("show own| play waltz", 2, "no clip \"waltz\"")]
    [InlineData("show own| play dash| last hit", 3, "has no impact")]
    [InlineData("show own| play skill| soon hit", 3, "is not a moment")]
    [InlineData("show own| play skill| 3 hit", 3, "is done 1.00 s before")]
    [InlineData("show own| play skill| 0 dance", 3, "no verb \"dance\"")]
    [InlineData("show own| play skill| 0 effect Sparkle target", 3, "no effect \"Sparkle\"")]
    [InlineData("show own| play skill| 0 effect Dawn moon", 3, "\"moon\"")]
    [InlineData("show own| play skill| 0 sound quack", 3, "\"quack\"")]
    [InlineData("show own| play skill| 0 voice Song", 3, "no voice \"Song\"")]
    [InlineData("show own| play skill| 0 shot user jaw=3", 3, "\"jaw\" is not an option")]
    [InlineData("show own| play skill| 0 sound {swing}", 3, "no value \"swing\"")]
    [InlineData("show own| use dash", 2, "no piece \"dash\"")]
    [InlineData("show own| use again|piece again| use again", 4, "uses itself")]
    [InlineData("show own|show own", 2, "already")]
    [InlineData("show own| play skill| 1 hit| 2 then|show onw", 5, "no skill is shown by \"onw\"")]
    public void A_fault_is_told_with_its_line(string lines, int number, string told)
    {
        var message = Assert.Throws<InvalidDataException>(() => Build(lines)).Message;

        Assert.StartsWith($"lines.txt:{number}: ", message);
        Assert.Contains(told, message);
    }

    public void Dispose() => Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);

    IEnumerable<XElement> Raises(string lines, int id) =>
        Build(lines).Descendants("RaiseEventClip").Where(clip => (int)clip.Attribute("eventID")! == id);

    XElement Build(string lines)
    {
        File.WriteAllText(file, $"{lines.Replace('|', '\n')}\n{Cast}");
        var master = MasterSet.Load(Path.Combine(ContentFolder.Public, "masterdata"));
        var timelines = new SkillTimelines(new ShowLibrary([file]), master,
            (_, clip) => Tools.Wording.Named(clips, clip, "clip"));
        var show = timelines.Build(request);
        timelines.Library.CheckAllArePlayed([request]);
        return show;
    }
}
