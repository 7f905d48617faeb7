/*
 * Checks small parts that scenes and windows are built from: text helpers, the history of chosen
 * answers, the shake of a still, groups of tweeners, and the switching of sets and mouths. The
 * pure ones are called directly; the others run inside a Session, where the test lets time pass
 * with player.Wait and then compares the state. Waiting times are chosen to fall clearly before or
 * after the durations written in the markup.
 */
using System.Numerics;
using Nerith.Game.Tests.Controls;
using Nerith.Migrate;
using Nerith.QuarnScriptEngine;
using Nerith.Robot;
using Nerith.Scenario;
using Nerith.UiTools;

namespace Nerith.Game.Tests;

public class SceneComponentTests
{
    /// <summary>
    /// Only a closed pair of brackets is a tag: a lone "&gt;" stays in the text, and in
    /// "&lt;b&gt;3&lt;/b&gt; &gt; 2" just the five characters of "3 &gt; 2" count.
    /// </summary>
    [Theory]
    [InlineData("a<1>c<2>e", 3, "ace")]
    [InlineData("<1>", 0, "")]
    [InlineData("a<1", 3, "a")]
    [InlineData("a>b<", 4, "a>b")]
    [InlineData("<b>3</b> > 2", 5, "3 > 2")]
    public void Tags_are_neither_counted_nor_kept(string text, int length, string plain) =>
        Assert.Equal((length, plain), (ScenarioUtility.stringLengthWithoutTag(text), ScenarioUtility.TagRemover(text)));

    [Fact]
    public async Task A_name_opens_no_tag_and_every_heroine_has_her_weapons()
    {
        await using var player = await Session.As(static account => account.User.Name = "<b>ア");
        ScenarioUtility.AddUserName();
        // The brackets of the name come out as full-width characters, so that the text display
        // cannot read them as a tag. AddUserName has to run first, as it supplies the word that is
        // replaced.
        Assert.Equal("＜b＞アさん", ScenarioUtility.ReplaceToUserSettingWords("$$主人公$$さん"));
        Assert.Equal("PC_01_Face_a", ScenarioUtility.GetVowl("PC_01", 'ア'));
        foreach (var heroine in MasterData.GetMScenarioCharacterAll().Where(static row => row.Prefix.StartsWith("PC_")))
            foreach (var table in new[] { ScenarioUtility.UserWeaponDic, ScenarioUtility.DefaultWeaponDic })
            {
                var parts = table[heroine.Name].Split('/');
                Assert.True(ResourceLoader.IsExistAddress<Scenode>(ScenarioDefine.WeaponPath(parts[0], parts[1], "R")), table[heroine.Name]);
            }
    }

    [Fact]
    public void A_history_ranks_answers_and_survives_its_text()
    {
        var history = new History(4);
        history.Add(1);
        // Merging adds to what is there: one choice of answer 1 from Add and two from the JSON
        // make the 3 that GetCount returns below.
        history.Merge("""[{"Index":1,"Count":2},{"Index":7,"Count":1}]""");
        var read = new History(history.ToJson());

        // Answer 4 was given to the constructor and never added, and it still ranks as FirstSelect
        // after the round trip, so the JSON has to carry it besides the counts.
        Assert.Equal([History.Status.FirstSelect, History.Status.MostSelected, History.Status.Selected, History.Status.NotSelected],
            new[] { 4, 1, 7, 2 }.Select(read.Check));
        Assert.Equal(3, read.GetCount(1));
    }

    [Fact]
    public async Task A_quake_zooms_a_still_and_leaves_it_in_its_place()
    {
        await using var player = await Session.Offline();
        var quad = new Quadnode();
        _ = new Scenode("still", quad, null);
        var quake = new StillAnimation(quad);
        var parameters = quake.GetAnimationParameter();
        // The same parameters object is used twice, first at 0, where the still is enlarged and
        // displaced, then at 1, where position and scale must be exactly those of rest.
        parameters.duration = 0;
        quake.VibrationAnimation(parameters);
        Assert.Equal(1.4, quad.LocalScale.X, 4);
        Assert.Equal(new Vector2(0, 50 * MathF.Cos(1)), quad.AnchoredPosition);
        parameters.duration = 1;
        quake.VibrationAnimation(parameters);
        Assert.Equal((Vector2.Zero, Vector3.One), (quad.AnchoredPosition, quad.LocalScale));
    }

    [Fact]
    public async Task Groups_of_tweeners_play_in_turn_and_a_loop_holds_nobody_up()
    {
        await using var player = await Session.Offline();
        var node = Exhibit.Show("""
            <UiTweenControl tws="rise, grow, spin">
              <UiTweenTransform name="rise" duration=".2" to="0 1 0"/>
              <UiTweenTransform name="grow" group="1" duration=".2" changes="Scale" from="1 1 1" to="2 2 2"/>
              <UiTweenTransform name="spin" group="1" style="Loop" changes="Rotation" to="0 360 0"/>
            </UiTweenControl>
            """);
        var (control, ends) = (node.Get<UiTweenControl>()!, 0);
        await player.Wait(0.5);
        // Half a second is more than the 0.2 of the first group, so "rise" has arrived. "grow"
        // still has its scale of 1, since the second group waits for PlayNext.
        Assert.Equal((1, 1), (node.Find("rise")!.Transform.LocalPosition.Y, node.Find("grow")!.Transform.LocalScale.Y));

        control.PlayNext();
        control.SetEndCB(_ => ends++);
        await player.Frames(2);
        Assert.Equal(0, ends);
        await player.Wait(0.5);
        // The end is reported once "grow" is done, although "spin" of the same group loops and has
        // no end of its own.
        Assert.Equal((1, 2), (ends, node.Find("grow")!.Transform.LocalScale.Y));
    }

    [Fact]
    public async Task One_set_is_shown_and_a_mouth_that_is_started_again_ends_once_and_later()
    {
        await using var player = await Session.Offline();
        var node = Exhibit.Show("""
            <CADSetlist with="Animator FacialEvent">
              <cadsets><Data id="a" cads="hat"/><Data id="b" cads="hood"/></cadsets>
              <Node each="hat, hood" name="{each}"/>
            </CADSetlist>
            """);
        Assert.Equal([true, false], node.Children.Select(static child => child.ActiveSelf));
        node.Get<CADSetlist>()!.Set("b");
        Assert.Equal([false, true], node.Children.Select(static child => child.ActiveSelf));

        var (face, ends) = (node.Get<FacialEvent>()!, "");
        face.FacialShape("smile");
        face.StartMouth(1, () => ends += "first");
        // A second start lengthens the running mouth and replaces its callback: 1 + 0.5 gives 1.5
        // seconds, so it still plays at 1.3, has ended at 1.7, and "first" is not heard.
        face.StartMouth(0.5f, () => ends += "last");
        await player.Wait(1.3);
        Assert.True(face.IsMouthPlaying());
        await player.Wait(0.4);
        Assert.Equal("last", ends);
    }
}
