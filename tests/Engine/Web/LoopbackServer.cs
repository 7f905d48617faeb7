using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Nerith.Engine.Tests;

/// <summary>A server that says exactly what a test wants, byte by byte, and remembers what it was asked.</summary>
sealed class LoopbackServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Func<string, Stream, Task> answer;

    // An answer that never ends has no other owner: the garbage collector would close its connection.
    readonly ConcurrentBag<Task> answers = [];

    /// <param name="answer">
    /// Gets the head of each request and writes the whole answer; returning closes the connection.
    /// </param>
    public LoopbackServer(Func<string, Stream, Task> answer)
    {
        this.answer = answer;
        listener.Start();
        _ = Listen();
    }

    public ConcurrentQueue<string> Requests { get; } = new();

    public string Url => $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";

    public static ValueTask Write(Stream stream, string text) => stream.WriteAsync(Encoding.UTF8.GetBytes(text));

    public void Dispose() => listener.Stop();

    async Task Listen()
    {
        try
        {
            while (true)
                answers.Add(Serve(await listener.AcceptTcpClientAsync().ConfigureAwait(false)));
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    async Task Serve(TcpClient client)
    {
        using (client)
            try
            {
                var stream = client.GetStream();
                var head = new StringBuilder();
                var one = new byte[1];
                while (!head.ToString().EndsWith("\r\n\r\n") && await stream.ReadAsync(one).ConfigureAwait(false) > 0)
                    head.Append((char)one[0]);
                // Closing with an unread body would reset the connection, and the answer could be lost.
                if (head.ToString().Split("Content-Length: ") is [_, var length])
                    await stream.ReadExactlyAsync(new byte[int.Parse(length.Split('\r')[0])]).ConfigureAwait(false);
                Requests.Enqueue(head.ToString());
                await answer(head.ToString(), stream).ConfigureAwait(false);
            }
            catch (IOException)
            {
                // The other side has left.
            }
    }
}
