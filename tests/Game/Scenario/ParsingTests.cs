/*
 * Pins down how scripts and the small texts in their rows are read. JsonCommandList parses the
 * JSON, ScenarioRow wraps one entry with its index, and Utility turns texts into faces, vectors,
 * colours and names. Unusable input mostly gives a fallback or is skipped, in some cases with a
 * logged error that the tests collect through Logged.
 */
using System.Numerics;
using Nerith.ADV;
using Nerith.Ebbet;
using static Nerith.General.FacialDefine;
using Utility = Nerith.ADV.Utility;

namespace Nerith.Game.Tests;

public class ParsingTests
{
    [Fact]
    public void A_row_reads_only_texts_and_never_fails()
    {
        var script = new JsonCommandList();
        // Name is a number and the first parameter a list, so both read as empty, just like
        // parameter 9, which does not exist. Of the row text only the 17 after the comma is kept.
        script.Parse("""[{"cmd":"WAIT","row":"a.play,17","name":5,"param":[[30,"30"]],"targets":[12,null]},{"param":"x","targets":[]}]""");
        var (first, second) = (new ScenarioRow(script[0]), new ScenarioRow(script[1], 1));

        Assert.Equal(("", "", "30", "", 17), (first.Name, first.Param(0), first.Param(1), first.Param(9), first.RowInfo));
        Assert.Equal([12, 0], first.Targets);
        // The first row goes on at its first target, 12. The second has none and goes on at its
        // own index plus one, 1 + 1 = 2.
        Assert.Equal((12, 2), (first.NextIndex, second.NextIndex));

        var again = new JsonCommandList();
        again.Parse(script.ToString());
        Assert.Equal(script.ToString(), again.ToString());
    }

    [Theory]
    [InlineData("", 0, "JSON string is null!")]
    [InlineData("[{", 0, "Invalid JSON Format")]
    [InlineData("{}", 0, "Invalid Scenario Format")]
    [InlineData("[1,{}]", 1, "Command Type Invalid")]
    public void Invalid_scripts_and_rows_are_logged_and_skipped(string json, int rows, string error)
    {
        var script = new JsonCommandList();
        script.Parse(json);
        Assert.Equal(rows, script.Count);
        Assert.Contains(error, Assert.Single(Logged.TakeErrors()));
    }

    /// <summary>
    /// Cry is also the fallback passed in, so the three rows that expect it show texts that were
    /// not recognised. Names have to match in case.
    /// </summary>
    [Theory]
    [InlineData("910", eFacialTags.MouseA)]
    [InlineData("1239", eFacialTags.MouseU)]
    [InlineData("1254", eFacialTags.Really)]
    [InlineData("1269", eFacialTags.Cry)]     // between two runs
    [InlineData("1611", eFacialTags.MouseU)]
    [InlineData("1682", eFacialTags.Plot)]
    [InlineData("1795", eFacialTags.Surprise)]
    [InlineData("6", eFacialTags.Cry)]        // a tag's own number is not a code
    [InlineData("Smile", eFacialTags.Smile)]
    [InlineData("smile", eFacialTags.Cry)]
    public void A_face_is_a_name_or_a_code(string text, eFacialTags face) => Assert.Equal(face, Utility.ParseFacialTag(text, eFacialTags.Cry));

    [Fact]
    public void Vectors_and_colours_fall_back()
    {
        // An empty text gives zero and not the passed 7 and 8, which stand in only when there are
        // too few numbers. Only that case is logged.
        Assert.Equal(Vector2.Zero, Utility.ParseVector("", 7, 8));
        Assert.Equal(new Vector2(1, 2), Utility.ParseVector("1,2,3", 7, 8));
        Assert.Equal(new Vector2(7, 8), Utility.ParseVector("5", 7, 8));
        Assert.Equal(["Scenario ParseVector error: (5)"], Logged.TakeErrors());
        Assert.Throws<FormatException>(static () => Utility.ParseVector("1,,3"));
        Assert.Equal(new Vector3(0, -35, 0), Utility.HeadRot("右"));
        // Channels are divided by 255, so 51 becomes 0.2.
        Assert.Equal(new Color(1, 0.2f, 0), Utility.ParseNomalizeColor("255,51,0,255", Color.Clear));
        Assert.Equal(Color.Black, Utility.ParseNomalizeColor("black", Color.Clear));
        Assert.Equal(Color.White, Utility.ParseColor("0,0,0"));
    }

    [Fact]
    public void Words_are_read_exactly()
    {
        Assert.Equal((9, -1), (Utility.GetFocusValue("F1", 9), Utility.GetFocusValue("F-1", 9)));
        Assert.Equal(["chara012", "chara1234", "guide"], Array.ConvertAll(["12", "1234", "guide"], Utility.GetCharacterCID));
        Assert.Equal(EasingPattern.Linear, Utility.StringToAnimationPattern("Bezier"));
        Assert.Equal(EasingPattern.BackOut, Utility.StringToAnimationPattern("BackOut"));
        Assert.Null(Utility.ParseVoice("laugh"));
        Assert.Equal("b", Utility.ParseVoice("a/b/c")!.VoiceName);
        // Scaled by 100 the values are 50 and 51, one apart, which a tolerance of 1 accepts and 0
        // does not.
        Assert.Equal((false, true), (Utility.RoughlyMatch(0.5f, 0.51f, 100, 0), Utility.RoughlyMatch(0.5f, 0.51f, 100, 1)));
    }
}
