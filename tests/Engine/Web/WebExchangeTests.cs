using System.Net;
using System.Net.Sockets;

namespace Nerith.Engine.Tests;

public sealed class WebExchangeTests : IDisposable
{
    public WebExchangeTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    static WebResult Finish(Pending<WebResult> pending) => World.Finish(pending).Value!;

    [Fact]
    public void Headers_go_out_in_order_and_come_back_by_name()
    {
        using var server = new LoopbackServer(async (_, stream) =>
            await LoopbackServer.Write(stream,
                "HTTP/1.1 200 OK\r\nX_RES_STATUS: 200\r\nX-Twice: a\r\nX-Twice: b\r\nContent-Length: 2\r\n\r\nok"));
        var exchange = new WebExchange("POST", server.Url + "/api/pvp/end")
        {
            Body = "1234"u8.ToArray(),
            ContentType = "application/x-google-protobuf"
        };
        exchange.Headers.AddRange([("X_LAST", "1"), ("Accept", "*/*"), ("X-APP-HUID", "b"), ("A", "3")]);
        var result = Finish(exchange.Send());

        Assert.Equal((200, "ok", null), (result.Status, System.Text.Encoding.UTF8.GetString(result.Body), result.Error));
        Assert.Equal(("200", "a, b"), (result.Headers["x_res_status"], result.Headers["X-Twice"]));
        Assert.True(server.Requests.TryDequeue(out var head));
        Assert.Equal(["X_LAST", "Accept", "X-APP-HUID", "A"],
            head.Split("\r\n").Select(line => line.Split(':')[0])
                .Where(name => name is "X_LAST" or "Accept" or "X-APP-HUID" or "A"));
        Assert.Contains("Content-Type: application/x-google-protobuf\r\n", head);
    }

    [Theory]
    [InlineData("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", 404, "HTTP/1.1 404 Not Found", false)]
    [InlineData("HTTP/1.1 302 Found\r\nLocation: http://example.com\r\nContent-Length: 0\r\n\r\n", 302, "HTTP/1.1 302 Found", false)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\ncut", 200, "The connection broke", true)]
    [InlineData("no answer at all\r\n\r\n", 0, "The connection broke", true)]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nnever|", null, WebResult.TimedOut, true)]
    [InlineData("|", 0, WebResult.TimedOut, true)]
    public void Every_failure_is_told_in_words_that_callers_know(string answer, int? status, string error,
        bool isConnectionError)
    {
        using var server = new LoopbackServer(async (_, stream) =>
        {
            await LoopbackServer.Write(stream, answer.TrimEnd('|'));
            // The line stands for a server that keeps the connection and falls silent.
            await Task.Delay(answer.EndsWith('|') ? Timeout.Infinite : 0);
        });
        var result = Finish(new WebExchange("GET", server.Url) { TimeLimit = answer.EndsWith('|') ? 0.3 : 30 }.Send());
        Assert.StartsWith(error, result.Error);
        Assert.Equal((status ?? result.Status, isConnectionError), (result.Status, result.IsConnectionError));
    }

    [Fact]
    public void A_server_that_is_not_there_cannot_be_reached()
    {
        // A port that is taken but not listened on: one that was given up may close late, or be somebody else's by now.
        using var port = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        port.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        var result = Finish(new WebExchange("GET", $"http://{port.LocalEndPoint}").Send());
        Assert.Equal((WebResult.CannotConnect, true), (result.Error, result.IsConnectionError));
    }

    [Fact]
    public void An_aborted_exchange_ends_soon()
    {
        using var server = new LoopbackServer((_, _) => Task.Delay(Timeout.Infinite));
        var exchange = new WebExchange("GET", server.Url);
        var pending = exchange.Send();
        exchange.Abort();
        Assert.Equal(WebResult.Aborted, Finish(pending).Error);
    }
}
