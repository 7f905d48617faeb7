namespace Nerith.Engine.Tests;

public sealed class TextTests
{
    /// <summary>A text of 20 units a character in a room of this many characters and lines.</summary>
    static Text Make(Scenode root, string value, float characters, int lines)
    {
        var text = Sheet.Add<Text>(root, 0, 0, characters * 20 + 1, lines * 30);
        text.Size = 20;
        text.LineHeight = 30;
        text.Value = value;
        return text;
    }

    static string Lines(Text text) => string.Join('|', text.LinesShown);

    [Theory]
    [InlineData("これは長い文です", 4, "これは長|い文です")]
    [InlineData("これは文。次の文", 4, "これは|文。次の|文")]       // no line begins with a full stop
    [InlineData("彼は「言葉」", 3, "彼は|「言|葉」")]                 // or ends with an opening bracket
    [InlineData("ああ……だめだ", 3, "ああ|……だ|めだ")]         // dots stay together
    [InlineData("残り60%です", 3.5f, "残り|60%で|す")]          // and so do figures and words
    [InlineData("Good morning all", 4.5f, "Good |morning |all")]
    [InlineData("Unbreakable", 3.3f, "Unbre|akable")]              // unless they have no room in any line
    [InlineData("一行\n二行", 10, "一行|二行")]
    [InlineData("<ruby=やくそく>約束</ruby>の鐘", 2, "約束|の鐘")]
    public Task Lines_end_where_a_reader_expects_it(string value, float width, string expected) =>
        Sheet.Draw(900, 400, root =>
        Assert.Equal(expected, Lines(Make(root, value, width, 10))));

    [Fact]
    public Task A_text_without_room_ends_in_dots() => Sheet.Draw(900, 400, root =>
    {
        Assert.Equal("これは…", Lines(Make(root, "これは長い文です", 4, 1)));
        Assert.Equal("これは長|い文で…", Lines(Make(root, "これは長い文ですから", 4, 2)));
        var text = Make(root, "これは長い文です", 4, 1);
        text.Overflow = Overflow.Spill;
        Assert.Equal("これは長|い文です", Lines(text));
        text.Overflow = Overflow.Shrink;
        text.Wraps = false;
        Assert.Equal("これは長い文です", Lines(text));
    });

    [Theory]
    [InlineData("<color=vale>緑</color>の<b>谷</b>", "緑の谷")]
    [InlineData("<size=30>大<color=#FF0000>赤</color></size>", "大赤")]
    [InlineData("1 < 2 <b>3", "1 < 2 <b>3")]                  // what is not a pair is text
    [InlineData("<color=nothing>灰</color>", "<color=nothing>灰</color>")]
    [InlineData("<<b>x</b>>", "<x>")]
    public Task Only_complete_tags_are_read_as_tags(string value, string expected) => Sheet.Draw(900, 400, root =>
    {
        var text = Make(root, value, 40, 3);
        Assert.Equal(expected, Lines(text));
        text.IsLiteral = true;
        Assert.Equal(value, Lines(text));
    });

    [Fact]
    public Task A_text_tells_how_much_fits() => Sheet.Draw(900, 400, root =>
    {
        var text = Make(root, "", 3, 2);
        Assert.Equal(6, text.CountFitting("一二三四五六"));
        Assert.Equal(6, text.CountFitting("<b>一二三</b>四五六七八"));
        Assert.Equal(4, text.CountFitting("一\n二三四五六"));
        text.Value = "一二三四";
        text.Wraps = false;
        Assert.Equal(80, text.DesiredSizeFor(0)!.Value.Preferred, 0.5f);
        Assert.Equal(30, text.DesiredSizeFor(1)!.Value.Preferred, 0.5f);
        Assert.Equal(4, text.Length);
    });

    [Fact]
    public Task Broken_characters_of_other_players_do_no_harm() => Sheet.Draw(400, 100, root =>
    {
        var text = Make(root, "名\uD83D前\uDE00 한국 😀 ไทย", 20, 1);
        text.IsLiteral = true;
        Sheet.Show();
        Assert.Equal(text.Value, Lines(text));
    });
}
