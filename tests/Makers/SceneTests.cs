using System.Xml.Linq;
using Nerith.Formats;
using Nerith.Makers.Scenes;

namespace Nerith.Makers.Tests;

public sealed class SceneTests : IDisposable
{
    const string Opening = "place meadow noon;cast riese at=-1,0;cast karin at=1,0;";

    static readonly SceneAssets assets = SceneMaker.AssetsOf(ContentFolder.Path, ContentFolder.Built);

    readonly string file = Path.Combine(Directory.CreateTempSubdirectory("scenes").FullName, "own.scene");

    [Theory]
    [InlineData("riese: 一;karin: 二;riese: 三", "riese karin riese")]
    [InlineData("riese: 一;riese: 二;you: 三;riese: 四", "riese")]
    [InlineData("riese: 一;riese: 二;riese: 三;riese: 四;riese: 五", "riese riese")]  // no shot is longer than four lines
    [InlineData("shot close karin;riese: 一;riese: 二;karin: 三", "karin karin")]
    [InlineData("shot wide holds;riese: 一;karin: 二", "riese+karin")]
    [InlineData("wait 2;riese: 一;karin stay: 二", "riese+karin riese")]
    [InlineData("riese: 一;karin over: 二;riese on karin: 三", "riese riese+karin karin")]
    public void The_camera_cuts_to_each_new_speaker_unless_a_shot_is_named(string lines, string shown) => Assert.Equal(shown,
        string.Join(' ', Make(lines).Descendants("StoryShotClip")
            .Select(shot => string.Join('+', shot.Descendants("Subject").Select(subject => subject.Attribute("who")!.Value)))));

    [Fact]
    public void Two_who_talk_keep_their_sides_of_the_screen()
    {
        var scene = Make("riese turns karin;karin turns riese;riese to karin: 一;karin: 二");

        var places = scene.Descendants("StoryShotClip").Skip(1).Select(shot => (float)shot.Element("from")!.Attribute("x")!);

        Assert.Equal([-1, 1], places.Select(MathF.Sign));
    }

    [Fact]
    public void The_reader_is_not_waited_for_while_somebody_walks()
    {
        var scene = Make("riese: 一;  karin walks 1,5");

        var arrival = scene.Descendants("TrackGroup").Last().Descendants("Transform2Clip").Max(Start);
        Assert.InRange(arrival, 4, 6);
        Assert.Equal(arrival, Start(scene.Descendants("ScenarioPauseClip").Single()));
    }

    [Fact]
    public void A_branch_begins_as_things_stood_at_the_choice()
    {
        var scene = Make("riese smile;choose;  option: 一;    riese angry;    riese draws;    dark;    effect Snow 0,0;    finish;"
            + "  option: 二;    wait 1");

        var second = Start(scene.Descendants("LabelClip").Single(label => (string?)label.Attribute("name") == "choice1_2"));
        var playing = scene.Descendants()
            .Where(clip => clip.Attribute("duration") is not null && Start(clip) <= second && second < End(clip))
            .ToLookup(clip => clip.Name.LocalName);
        Assert.Equal(55, (int)playing["FacialClip"].First().Attribute("eye")!);
        Assert.All(["WeaponClip", "BlackOutClip", "FyrexClip", "VeilClip"], kind => Assert.Empty(playing[kind]));
    }

    [Theory]
    [InlineData("sylvie: 一", 4, "\"sylvie\"")]
    [InlineData("riese smiel: 一", 4, "Her faces are calm, smile")]
    [InlineData("wait 1;jump 3", 5, "neither cast nor a verb")]
    [InlineData("place moon noon", 4, "there is no stage \"moon\"")]
    [InlineData("riese walks 1,1 sped=2", 4, "\"sped\" is not an option")]
    [InlineData("riese draws quickly", 4, "\"quickly\" means nothing here")]
    [InlineData("wait 1;  first flash", 5, "has no impact")]
    [InlineData("wait 1;  riese: 一", 5, "nobody can talk during")]
    [InlineData("cast adele;shot close adele", 5, "adele is not on the stage")]
    [InlineData("riese: 一|二|三|四", 4, "lines")]
    [InlineData("sound 99999", 4, "there is no sound")]
    [InlineData("choose;  riese: 一", 4, "option")]
    [InlineData("choose;  option: 一;    riese walks 0,2;  option: 二", 4, "riese in different places")]
    [InlineData("finish;wait 1", 5, "the scene is over")]
    public void A_fault_is_told_with_its_line(string lines, int line, string told)
    {
        var message = Assert.Throws<InvalidDataException>(() => Make(lines)).Message;

        Assert.StartsWith($"own.scene:{line}: ", message);
        Assert.Contains(told, message);
    }

    public void Dispose() => Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);

    static double Start(XElement clip) => (double)clip.Attribute("start")!;

    static double End(XElement clip) => Start(clip) + (double)clip.Attribute("duration")!;

    XElement Make(string lines)
    {
        File.WriteAllText(file, (Opening + lines).Replace(';', '\n'));
        return new SceneBuilder(assets).Write(file);
    }
}
