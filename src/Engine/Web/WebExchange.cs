using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Nerith.Engine;

/// <summary>
/// One HTTP request and its answer. The transfer runs in the background, and its end is reported in a frame. Headers
/// are sent in the order in which they were added.
/// </summary>
public sealed class WebExchange(string method, string url)
{
    const int chunk = 1 << 16;
    const int mostInMemory = 64 << 20;

    // The headers prove who the player is, and must not follow a redirection to another server.
    static readonly HttpClient client = new(new SocketsHttpHandler
    {
        AllowAutoRedirect = false, UseCookies = false, UseProxy = false
    })
    {
        Timeout = Timeout.InfiniteTimeSpan
    };

    readonly CancellationTokenSource abort = new();
    long received, expected;

    public string Url { get; } = url;

    public List<(string Name, string Value)> Headers { get; } = [];

    public byte[] Body { get; init; } = [];

    public string ContentType { get; init; } = "application/octet-stream";

    /// <summary>
    /// The seconds that the whole exchange may take. A transfer into a file may take longer, as long as it never stands
    /// still for this time.
    /// </summary>
    public double TimeLimit { get; init; } = 30;

    /// <summary>
    /// The file for the answer's body, which otherwise stays in memory. If the file exists, it is taken for the
    /// beginning, and only the rest is requested.
    /// </summary>
    public string? File { get; init; }

    /// <summary>The length that the file should have. An answer that goes on beyond it fails.</summary>
    public long MostInFile { get; init; } = long.MaxValue;

    /// <summary>The bytes of the body so far, including those that were in the file before.</summary>
    public long Received => Interlocked.Read(ref received);

    /// <summary>
    /// The share of the body that has arrived, from 0 to 1; 0 where the server does not say how long it is.
    /// </summary>
    public float Progress
    {
        get
        {
            var whole = Interlocked.Read(ref expected);
            return whole > 0 ? Math.Min(1, (float)Received / whole) : 0;
        }
    }

    public Pending<WebResult> Send()
    {
        var pending = new Pending<WebResult>();
        PendingWork.Run(async () => pending.Finish(await SendAsync().ConfigureAwait(false)));
        return pending;
    }

    /// <summary>Cancels the exchange. What is in the file by then stays, so that a later one can continue.</summary>
    public void Abort() => abort.Cancel();

    public async Task<WebResult> SendAsync()
    {
        using var work = PendingWork.BeginInBackground();
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(abort.Token, work.Abandoned);
        limit.CancelAfter(TimeSpan.FromSeconds(TimeLimit));
        var status = 0;
        IReadOnlyDictionary<string, string> headers = new Dictionary<string, string>();
        try
        {
            using var request = Request();
            using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token)
                .ConfigureAwait(false);
            status = (int)response.StatusCode;
            headers = Map(response);
            await using var source = await response.Content.ReadAsStreamAsync(limit.Token).ConfigureAwait(false);
            if (!response.IsSuccessStatusCode)
                return Answered(await ReadAll(source, null, limit).ConfigureAwait(false),
                    $"HTTP/{response.Version} {status} {response.ReasonPhrase}");
            if (File is null)
                return Answered(await ReadAll(source, response.Content.Headers.ContentLength, limit).ConfigureAwait(false));
            await Save(source, response, limit).ConfigureAwait(false);
            return Answered([]);
        }
        catch (OperationCanceledException)
        {
            return abort.IsCancellationRequested || work.Abandoned.IsCancellationRequested
                ? Failed(WebResult.Aborted)
                : Failed(WebResult.TimedOut, inTransit: true);
        }
        catch (StorageException)
        {
            return Failed(WebResult.CannotWrite);
        }
        catch (Exception error) when (error is HttpRequestException or IOException)
        {
            return Failed(Describe(error), inTransit: true);
        }
        catch (Exception error)
        {
            return Failed(error.Message);
        }

        WebResult Answered(byte[] body, string? error = null) =>
            new(status, headers, body, error, IsConnectionError: false);
        WebResult Failed(string error, bool inTransit = false) => new(status, headers, [], error, inTransit);
    }

    HttpRequestMessage Request()
    {
        var request = new HttpRequestMessage(new HttpMethod(method), Url) { Version = HttpVersion.Version11 };
        foreach (var (name, value) in Headers)
            request.Headers.TryAddWithoutValidation(name, value);
        if (method != "GET")
        {
            request.Content = new ByteArrayContent(Body);
            request.Content.Headers.TryAddWithoutValidation("Content-Type", ContentType);
        }
        if (File is not null && new FileInfo(File) is { Exists: true, Length: > 0 } begun)
            request.Headers.Range = new(begun.Length, null);
        return request;
    }

    async Task<byte[]> ReadAll(Stream source, long? length, CancellationTokenSource limit)
    {
        using var body = new MemoryStream();
        await Copy(source, length, limit.Token, piece =>
        {
            if (body.Length + piece.Length > mostInMemory)
                throw new InvalidDataException($"The answer is larger than {mostInMemory >> 20} MB.");
            body.Write(piece.Span);
        }).ConfigureAwait(false);
        return body.ToArray();
    }

    async Task Save(Stream source, HttpResponseMessage response, CancellationTokenSource limit)
    {
        var isRest = response.StatusCode == HttpStatusCode.PartialContent;
        var mode = isRest ? FileMode.Append : FileMode.Create;
        using var file = Storage(() => new FileStream(File!, mode, FileAccess.Write, FileShare.None, bufferSize: 0));
        received = isRest ? file.Length : 0;
        await Copy(source, received + response.Content.Headers.ContentLength, limit.Token, piece =>
        {
            Storage(() =>
            {
                file.Write(piece.Span);
                return true;
            });
            if (file.Length > MostInFile)
                throw new InvalidDataException($"The answer is larger than the {MostInFile} bytes that it should have.");
            limit.CancelAfter(TimeSpan.FromSeconds(TimeLimit));
        }).ConfigureAwait(false);
    }

    async Task Copy(Stream source, long? length, CancellationToken canceled, Action<ReadOnlyMemory<byte>> write)
    {
        Interlocked.Exchange(ref expected, length ?? 0);
        var buffer = new byte[chunk];
        while (true)
        {
            var read = await source.ReadAsync(buffer, canceled).ConfigureAwait(false);
            if (read == 0)
                return;
            write(buffer.AsMemory(0, read));
            Interlocked.Add(ref received, read);
        }
    }

    /// <summary>
    /// Runs an action on the file. Its errors become a <see cref="StorageException"/>, because those of the connection
    /// have the same types.
    /// </summary>
    static T Storage<T>(Func<T> use)
    {
        try
        {
            return use();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StorageException(error);
        }
    }

    string Describe(Exception error)
    {
        if (!new Uri(Url).IsLoopback && !NetworkInterface.GetIsNetworkAvailable())
            return WebResult.NoNetwork;
        return NeverBegan(error) ? WebResult.CannotConnect : $"The connection broke: {error.GetBaseException().Message}";
    }

    static bool NeverBegan(Exception error) =>
        error.GetBaseException() is SocketException { SocketErrorCode: not (SocketError.ConnectionReset or SocketError.ConnectionAborted) };

    /// <summary>The headers by their names, regardless of case. Repeated ones are joined.</summary>
    static Dictionary<string, string> Map(HttpResponseMessage response) =>
        response.Headers.Concat(response.Content.Headers)
            .GroupBy(header => header.Key, StringComparer.OrdinalIgnoreCase)
            .ToDictionary(group => group.Key, group => string.Join(", ", group.SelectMany(header => header.Value)),
                StringComparer.OrdinalIgnoreCase);

    sealed class StorageException(Exception cause) : Exception(cause.Message, cause);
}
