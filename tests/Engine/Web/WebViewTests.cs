using System.Text;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class WebViewTests
{
    const string Page = """
        <!DOCTYPE html>
        <html><head><title>not shown</title><style>p { color: red }</style></head>
        <body>
          <h1>お知らせ</h1>
          <p>いつもミラヴェイルを遊んでいただき、ありがとうございます。<br>新しい
             章を公開しました。</p>
          <ul><li>第二章「湖上の調べ」</li><li>A &lt; B &amp; C</li></ul>
          <img alt="no picture" src="news"><img src="/valley.png">
          <script>alert("<p>never</p>")</script>
          <a href="/help?a=1&amp;b=2">くわしく見る</a><!-- <p>hidden</p> -->
        </body></html>
        """;

    [Theory]
    [InlineData("seen<!-- <p>hidden</p>")]
    [InlineData("seen<script>hidden")]
    [InlineData("<head><title>hidden</title><body>seen")]
    public void What_a_page_never_closes_is_not_shown(string page) =>
        Assert.Equal("seen", Assert.Single(WebPage.Read(page)).Text);

    [Fact]
    public async Task A_page_is_shown_in_the_looks_of_the_game_and_its_links_open_outside()
    {
        using var painted = SKSurface.Create(new SKImageInfo(2000, 400));
        painted.Canvas.Clear(SKColors.Teal);
        var valley = painted.Snapshot().Encode().ToArray();
        using var server = new LoopbackServer(async (request, stream) =>
        {
            var body = request.Contains("valley") ? valley : Encoding.UTF8.GetBytes(Page);
            await LoopbackServer.Write(stream, $"HTTP/1.1 200 OK\r\nContent-Length: {body.Length}\r\n\r\n");
            await stream.WriteAsync(body);
        });
        var former = Device.Browser;
        var opened = "";
        Device.Browser = address => opened = address;
        try
        {
            await using var player = await TestPlayer.Start(() => Snippet.Read("""
                <Shape style="sheet" size="700 500"><WebView name="news" fill="32"/></Shape>
                """).Instantiate(Canvas.Create("screen").Node));
            var view = Scenes.FindFirst<WebView>()!;
            view.Load(server.Url + "/news");
            await player.WaitFor("link(Clone)");
            await player.WaitFor("picture(Clone)");
            await player.Picture("webview");
            Assert.Equal(["お知らせ", "いつもミラヴェイルを遊んでいただき、ありがとうございます。\n新しい 章を公開しました。", "・第二章「湖上の調べ」", "・A < B & C", "くわしく見る"],
                view.Node.AllBelow<Text>().Select(text => text.Value));
            var picture = Assert.Single(view.Node.AllBelow<RawImage>()).Quad;
            Assert.Equal(((Quadnode)picture.Parent!).Width, picture.Width);
            Assert.Equal(5, picture.Width / picture.Height, precision: 3);
            await player.Tap("link(Clone)");
            Assert.Equal(server.Url + "/help?a=1&b=2", opened);

            view.Load(server.Url.Replace("127.0.0.1", "127.0.0.2"));
            while (view.Node.AllBelow<Text>().Count() > 1)
                await player.Wait(0.1);
            Assert.Contains("読み込めませんでした", view.Node.AllBelow<Text>().Single().Value);
        }
        finally
        {
            Device.Browser = former;
        }
    }
}
