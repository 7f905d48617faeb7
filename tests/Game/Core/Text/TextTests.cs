namespace Nerith.Game.Tests;

public sealed class TextTests
{
    static readonly int[,] values = { { 1500, 250, 0, 0, 0 }, { 7, 0, 0, 0, 0 } };

    [Theory]
    [InlineData("威力<%p(value_1_1)%>%", "威力150%")]
    [InlineData("<% q(value_1_2) %>/<%int(value_1_2 / 4)%>", "75/62")]
    [InlineData("<%value_1_2/1000%>", "0.2")]              // a half goes to the even neighbour
    [InlineData("<%-(2+value_2_1)*3%>", "-27")]
    [InlineData("<%p(value_1_2/4)%>の", "<%p(value_1_2/4)%>の")]   // p wants a whole number: the text stays readable
    [InlineData("<%value_9_9%>", "<%value_9_9%>")]
    [InlineData("計算なし", "計算なし")]
    public void Descriptions_show_their_numbers(string text, string expected)
    {
        Assert.Equal(expected, SkillDescriptionGenerator.Evaluate(text, values));
        Assert.Equal(expected.Contains("<%") ? 1 : 0, Robot.Logged.TakeErrors().Count);
    }

    [Fact]
    public void A_players_name_is_no_tag_within_a_text()
    {
        LocalUser.Instance.UpdateUserName("<b>");
        Assert.Equal("＜b＞、<b>急いで</b>", MessageUtility.DescriptionReplace("<USER_NAME>、<b>急いで</b>"));
        Assert.Equal("＜USER_NAME＞", MessageUtility.DescriptionReplace(MessageUtility.Quote("<USER_NAME>")));
    }

    [Fact]
    public void Code_built_tables_hold_all_their_rows()
    {
        Assert.Equal((1251, 426, 162, 24, 65), (MasterData.GetMAnimationAllDatas().Count(), MasterData.GetMPhotoBodyMotionAllDatas().Count,
            MasterData.GetMPhotoFaceMotionAllDatas().Count, MasterData.GetMPhotoCostumeAllDatas().Count, MasterData.GetMCardOffsetAllDatas().Count()));
        Assert.Equal(("PCFs/PCF_00041.anim", 655), (MasterData.GetMAnimation(593)!.filePath, MasterData.GetMAnimation(656)!.nextAnimID));
        Assert.Equal((1172, 8), (MasterData.GetMPhotoFaceMotion(160)!.animation_id, MasterData.GetMPhotoFaceMotion(160)!.character_id));
    }
}
