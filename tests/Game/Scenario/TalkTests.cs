using System.Numerics;
using Nerith.ADV;

namespace Nerith.Game.Tests;

/// <summary>Movements of speakers before their lines.</summary>
public class TalkTests
{
    const string Two = """
        SCENARIO |START||3D
        STAY name=1 position=L1 ||||0
        STAY name=3 position=R1 ||||0
        """;

    static CharacterModel Cast => Story.Host.CharacterModel;

    [Fact]
    public async Task The_speaker_is_in_her_place_and_in_view_when_the_window_opens()
    {
        await using var player = await Story.Play($"""
            {Two}
            OUT name=1
            TALK name=1 position=L2 eye=3 |nod|Smile||歩いた
            TALK name=3 position=F+2 eye=上 ||||寄った
            TALK name=4 position=DEF eye=1 ||||いない
            """);
        await player.WaitFor(static () => Reader.Line is not null, "her line");
        var host = Story.Host;
        Assert.True(Cast.IsVisible("chara001"));
        Assert.InRange(Vector3.Distance(host.Locator.GetPoint("L2").Position, Cast.GetPosition("chara001")), 0, 0.01);

        var camera = host.CameraSettings.Transform!.Node.Below<Camera>()!;
        var lens = camera.FieldOfView;
        await player.ReadTo("寄った");
        Assert.Equal(lens / 2, camera.FieldOfView, 0.1);
        Assert.Equal(["寄った", "いない"], await player.ReadToEnd());
    }

    [Fact]
    public async Task Whoever_is_only_heard_stays_hidden_even_if_an_earlier_story_has_left_her_there()
    {
        await using var player = await Story.Play($"{Two}\nOUT name=1");
        await player.WaitForEnd();
        Story.Begin("TALK name=1 heard=only |nod|Smile||声だけ\nTALK name=1 |nod|Smile||ここに");
        await player.ReadTo("声だけ");
        Assert.Equal(["chara003"], Cast.VisibleCast().Keys);
        await player.ReadTo("ここに");
        Assert.True(Cast.IsVisible("chara001"));
    }

    [Fact]
    public async Task Who_listens_closes_her_lips_unless_she_laughs_and_speaks_with_her_own_again()
    {
        await using var player = await Story.Play($"""
            {Two}
            TALK name=3 ||Joy||ははは
            TALK name=1 ||Surprise||おや
            TALK ||||どうした
            TALK name=1 ||||なんでも
            """);
        await player.ReadTo("おや");
        await player.WaitFor(static () => Shown("chara001", "mouth.surprised") == 1, "her open mouth");
        await player.ReadTo("どうした");
        await player.Wait(0.5);
        Assert.Equal((0, 1), (Shown("chara001", "mouth.surprised"), Shown("chara001", "eyes.surprised")));
        Assert.Equal(1, Shown("chara003", "mouth.joy"));
        await player.ReadTo("なんでも");
        await player.WaitFor(static () => Shown("chara001", "mouth.surprised") == 1, "her open mouth");
    }

    [Fact]
    public async Task A_line_whose_speaker_is_still_walking_does_not_come_after_a_skip()
    {
        await using var player = await Story.Play($"{Two}\nWAIT |TAP\nTALK name=1 position=L2 ||||おそい");
        await player.WaitFor(static () => Story.Host.ScenarioExecutor.IsWaiting(WaitKind.ByClick), "the cast");
        await player.Tap("menuToggle");
        await player.TapPicture();
        await player.SkipScenario();
        await player.Wait(3);
        Assert.Null(Reader.Line);
    }

    /// <summary>How far a shape of a character's face is shown, from 0 to 1.</summary>
    static float Shown(string cid, string shape)
    {
        var face = Cast.Find(cid)!.Model.AllBelow<MeshRenderer>().First(mesh => mesh.Mesh!.Morphs.Any(morph => morph.Name == shape));
        return face.Morphs[face.Mesh!.Morphs.Index().Single(morph => morph.Item.Name == shape).Index];
    }
}
