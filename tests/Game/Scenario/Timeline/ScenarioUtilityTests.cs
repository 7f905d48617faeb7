/*
 * Checks the text helpers of ScenarioUtility against fixed strings, its weapon tables against
 * master data and resources, and the shake of a still picture at two points. Tests that need game
 * state open their own Session and dispose of it at the end.
 */
using System.Numerics;
using Nerith.Scenario;

namespace Nerith.Game.Tests;

public class ScenarioUtilityTests
{
    /// <summary>
    /// A "&lt;" that is never closed counts in the length with what follows it, while the plain
    /// text stops before it: "a&lt;1" gives 3 and "a".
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
        Assert.Equal("＜b＞アさん", ScenarioUtility.ReplaceToUserSettingWords("$$主人公$$さん"));
        Assert.Equal("PC_01_Face_a", ScenarioUtility.GetVowl("PC_01", 'ア'));
        // A heroine added to the master data needs an entry in both tables, two parts joined by a
        // slash, and an "R" resource at the path they form.
        foreach (var heroine in MasterData.GetMScenarioCharacterAll().Where(static row => row.Prefix.StartsWith("PC_")))
            foreach (var table in new[] { ScenarioUtility.UserWeaponDic, ScenarioUtility.DefaultWeaponDic })
            {
                var parts = table[heroine.Name].Split('/');
                Assert.True(ResourceLoader.IsExistAddress<Scenode>(ScenarioDefine.WeaponPath(parts[0], parts[1], "R")), table[heroine.Name]);
            }
    }

    [Fact]
    public async Task A_quake_zooms_a_still_and_leaves_it_in_its_place()
    {
        await using var player = await Session.Offline();
        var quad = new Quadnode();
        _ = new Scenode("still", quad, null);
        var quake = new StillAnimation(quad);
        var parameters = quake.GetAnimationParameter();
        // No frame passes between the calls, so each must place the picture from
        // parameters.duration alone: 0 gives an offset of 50 × cos 1, about 27, and 1 gives rest.
        parameters.duration = 0;
        quake.VibrationAnimation(parameters);
        Assert.Equal(1.4, quad.LocalScale.X, 4);
        Assert.Equal(new Vector2(0, 50 * MathF.Cos(1)), quad.AnchoredPosition);
        parameters.duration = 1;
        quake.VibrationAnimation(parameters);
        Assert.Equal((Vector2.Zero, Vector3.One), (quad.AnchoredPosition, quad.LocalScale));
    }
}
