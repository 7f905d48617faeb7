using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

namespace Nerith.Networking;

/// <summary>Sends HTTP requests. Transfers run in the background; their results arrive on the game's thread.</summary>
public static class HTTPRequestUtil
{
    const int RetrySpanSec = 2;

    static readonly PerGame<long> deviceTimeLag = new(static () => 0);
    static readonly PerGame<long> latestUnixTimestamp = new(static () => 0);

    /// <summary>Seconds by which the server's clock is ahead of the device's.</summary>
    public static long DeviceTimeLag => deviceTimeLag.Value;

    /// <summary>The server's time in its latest answer.</summary>
    public static long LatestUnixTimestamp => latestUnixTimestamp.Value;

    /// <param name="signature">What is signed at the end of a battle; empty for all other requests.</param>
    public static IReadOnlyList<(string Name, string Value)> CreateCommonHeaders(string iv, string path, long time,
        string signature, string? device = null) =>
    [
        ("X-APP-HUID", UID.GetUIDHash(device)),
        ("X-APP-HUID-TOKEN", UID.GetUIDToken(iv, device)),
        ("X-APP-ENCRYPT-IV", iv),
        ("X-APP-STORE-TYPE", $"{(int)Environment.CurrentAppStoreType}"),
        ("X-APP-DEVICE-NAME", "PC"),
        ("X-APP-DEVICE-OS-VER", Ascii(RuntimeInformation.OSDescription)),
        ("X-APP-DEVICE-GP-VER", "OpenGL 3.3"),
        ("X-APP-VERSION", Version.Text),
        ("X-APP-PC-TOKEN", PyrelleUtilities.GetORVEXTokenHash(iv)),
        ("X-APP-REQ-TOKEN", GetRetryToken(iv, path, time)),
        ("Paxora-ACCESS-TOKEN", Paxora.PaxoraAccessToken),
        ("Paxora-TOKEN-ID", Paxora.PaxoraTokenId),
        ("X-APP-REQ-SIG", SigToSHA256($"{signature}-{time}"))
    ];

    public static string GetRetryToken(string iv, string path, long time) =>
        Cipher.Seal($"{path},{time}", RequestKeys.ApiHeaderReqKey, iv);

    public static string SigToSHA256(string text) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Posts a body. When no answer comes, tries again a little later and each time waits longer.</summary>
    internal static Task<Answer<T>> Post<T>(string url, IReadOnlyList<(string Name, string Value)> headers, byte[] body,
        MessageParser<T> parser, double timeoutSec, int attempts, CancellationToken canceled) where T : IMessage<T>
    {
        var attempt = 0;
        return Observable.FromAsync(Try)
            .OnErrorRetry(static error => error is TimeoutException or CanNotReachableException, attempts,
                TimeSpan.FromSeconds(RetrySpanSec))
            .FirstAsync(canceled);

        async ValueTask<Answer<T>> Try(CancellationToken stopped)
        {
            attempt++;
            var exchange = new WebExchange("POST", url)
            {
                Body = body, ContentType = "application/x-google-protobuf", TimeLimit = timeoutSec * attempt
            };
            exchange.Headers.AddRange(headers);
            var answer = await PendingWork.Await(Ask(exchange, parser, stopped));
            latestUnixTimestamp.Value = answer.Header.Timestamp;
            deviceTimeLag.Value = LatestUnixTimestamp - DeviceClock.UnixTime;
            return answer;
        }
    }

    /// <summary>The bytes behind an address.</summary>
    public static Observable<byte[]> Get(string url, int timeoutSec) => Observable.FromAsync(async canceled =>
        (await PendingWork.Await(Send(new WebExchange("GET", url) { TimeLimit = timeoutSec }, canceled))).Body);

    public static Observable<Texture> GetTexture(string url, int timeoutSec) =>
        Get(url, timeoutSec).Select(url, static (file, url) => Texture.Decode(file, url));

    /// <summary>
    /// Writes what is behind an address into a file and tells the progress from 0 to 1 each frame. The file appears
    /// only when it is whole.
    /// </summary>
    public static Observable<float> Download(string url, string path, int timeoutSec) =>
        Observable.Create<float>(async (observer, canceled) =>
        {
            var part = path + ".part";
            var exchange = new WebExchange("GET", url) { File = part, TimeLimit = timeoutSec };
            using var telling = GameFrames.Every.Subscribe(_ => observer.OnNext(exchange.Progress));
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                File.Delete(part);
                await PendingWork.Await(Send(exchange, canceled));
                File.Move(part, path, overwrite: true);
                observer.OnNext(1);
                observer.OnCompleted();
            }
            catch (Exception error)
            {
                File.Delete(part);
                observer.OnCompleted(Result.Failure(error));
            }
        });

    /// <summary>Reads an answer. Everything in it comes from outside and may be wrong.</summary>
    internal static Answer<T> Parse<T>(IReadOnlyDictionary<string, string> headers, byte[] body, MessageParser<T> parser)
        where T : IMessage<T>
    {
        ResponseHeader header;
        try
        {
            header = new ResponseHeader(
                int.Parse(headers.GetValueOrDefault("X_RES_STATUS")
                    ?? throw new FormatException("X_RES_STATUS is missing.")),
                headers.GetValueOrDefault("X_ENCRYPT_IV"),
                headers.GetValueOrDefault("X_PC_TOKEN"),
                long.Parse(headers.GetValueOrDefault("X_TIMESTAMP")
                    ?? throw new FormatException("X_TIMESTAMP is missing.")),
                headers.GetValueOrDefault("X_ERROR_CODE") is { Length: > 0 } code ? int.Parse(code) : 0,
                Encoding.UTF8.GetString(Convert.FromBase64String(headers.GetValueOrDefault("X_ERROR_MSG") ?? "")),
                headers.GetValueOrDefault("X_ERROR_DETAIL"));
        }
        catch (Exception error)
        {
            throw new ResponseHeaderParseException(error);
        }
        try
        {
            var plain = Cipher.Decrypt(body, RequestKeys.ApiBodyKey, Encoding.ASCII.GetBytes(header.ResIv ?? ""));
            return new Answer<T>(MessageReader.Read(plain, parser), header);
        }
        catch (Exception error)
        {
            throw new ResponseBodyParseException(error);
        }
    }

    /// <summary>Reads the answer away from the game's thread.</summary>
    static async Task<Answer<T>> Ask<T>(WebExchange exchange, MessageParser<T> parser, CancellationToken canceled)
        where T : IMessage<T>
    {
        var result = await Send(exchange, canceled).ConfigureAwait(false);
        return Parse(result.Headers, result.Body, parser);
    }

    static async Task<WebResult> Send(WebExchange exchange, CancellationToken canceled)
    {
        using var leaving = canceled.Register(exchange.Abort);
        var result = await exchange.SendAsync().ConfigureAwait(false);
        canceled.ThrowIfCancellationRequested();
        return result.Error is null ? result : throw GetException(exchange.Url, result);
    }

    static Exception GetException(string url, WebResult result)
    {
        if (result.Error == WebResult.TimedOut || result.Status is 408 or 504)
            return new TimeoutException(result.Error);
        if (result.Status == 404)
            return new NotFoundException(url);
        return result.IsConnectionError
            ? new CanNotReachableException(result.Error!)
            : new HttpRequestException($"{result.Status} {result.Error}");
    }

    /// <summary>Keeps the printable ASCII characters, the only ones that a header may have.</summary>
    static string Ascii(string text) => string.Concat(text.Where(static letter => letter is >= ' ' and <= '~'));
}

/// <summary>An answer of the game server as it came: read, but not yet believed.</summary>
public sealed record Answer<T>(T Message, ResponseHeader Header);
