using System.Net;
using System.Net.Http.Headers;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Google.Protobuf;

namespace Nerith.Networking;

/// <summary>An answer of the game server as it came: read, but not yet believed.</summary>
public sealed record Answer<T>(T Message, ResponseHeader Header);

/// <summary>Everything that goes over HTTP. Transfers run beside the game; what they bring arrives in a frame.</summary>
public static class HTTPRequestUtil
{
    const int RetrySpanSec = 2;

    // Redirections would hand the headers, and with them the player, to somebody else.
    static readonly HttpClient http = new(new SocketsHttpHandler { AllowAutoRedirect = false, UseCookies = false })
    {
        Timeout = Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = 64 << 20
    };

    /// <summary>Seconds by which the server's clock is ahead of the device's.</summary>
    public static long DeviceTimeLag { get; private set; }

    public static long LatestUnixTimestamp { get; private set; }

    /// <param name="signature">What the end of a battle vouches for; empty for all other requests.</param>
    public static IReadOnlyList<(string Name, string Value)> CreateCommonHeaders(string iv, string path, long time, string signature) =>
    [
        ("X-APP-HUID", UID.GetUIDHash()),
        ("X-APP-HUID-TOKEN", UID.GetUIDToken(iv)),
        ("X-APP-ENCRYPT-IV", iv),
        ("X-APP-STORE-TYPE", $"{(int)Environment.CurrentAppStoreType}"),
        ("X-APP-DEVICE-NAME", "PC"),
        ("X-APP-DEVICE-OS-VER", Ascii(RuntimeInformation.OSDescription)),
        ("X-APP-DEVICE-GP-VER", "OpenGL 3.3"),
        ("X-APP-VERSION", typeof(HTTPRequestUtil).Assembly.GetName().Version!.ToString(3)),
        ("X-APP-PC-TOKEN", PyrelleUtilities.GetORVEXTokenHash(iv)),
        ("X-APP-REQ-TOKEN", GetRetryToken(iv, path, time)),
        ("Paxora-ACCESS-TOKEN", Paxora.PaxoraAccessToken),
        ("Paxora-TOKEN-ID", Paxora.PaxoraTokenId),
        ("X-APP-REQ-SIG", SigToSHA256($"{signature}-{time}"))
    ];

    public static string GetRetryToken(string iv, string path, long time) => Cipher.Seal($"{path},{time}", RequestKeys.ApiHeaderReqKey, iv);

    public static string SigToSHA256(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Posts a body. When no answer comes, tries again a little later and each time waits longer.</summary>
    internal static async Task<Answer<T>> Post<T>(string url, IReadOnlyList<(string Name, string Value)> headers, byte[] body,
        MessageParser<T> parser, double timeoutSec, int attempts, CancellationToken canceled) where T : IMessage<T>
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = new ByteArrayContent(body) };
                foreach (var (name, value) in headers)
                    request.Headers.TryAddWithoutValidation(name, value);
                request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-google-protobuf");
                var answer = await Send(request, timeoutSec * attempt, canceled, async (response, limit) =>
                    Parse(response.Headers, await response.Content.ReadAsByteArrayAsync(limit).ConfigureAwait(false), parser));
                LatestUnixTimestamp = answer.Header.Timestamp;
                DeviceTimeLag = LatestUnixTimestamp - Time.Clock.GetUtcNow().ToUnixTimeSeconds();
                return answer;
            }
            catch (Exception error) when (error is TimeoutException or CanNotReachableException && attempt < attempts)
            {
                await Task.Delay(TimeSpan.FromSeconds(RetrySpanSec), GameClock.Unscaled, canceled);
            }
        }
    }

    /// <summary>The bytes behind an address.</summary>
    public static Observable<byte[]> Get(string url, int timeoutSec) => Observable.FromAsync(async canceled =>
        await Send(new HttpRequestMessage(HttpMethod.Get, url), timeoutSec, canceled, static async (response, limit) =>
            await response.Content.ReadAsByteArrayAsync(limit).ConfigureAwait(false)));

    public static Observable<Texture> GetTexture(string url, int timeoutSec) => Get(url, timeoutSec).Select(url, static (file, url) => Texture.Decode(file, url));

    /// <summary>
    /// Writes what is behind an address into a file and tells the progress from 0 to 1 each frame. The file appears
    /// only when it is whole.
    /// </summary>
    public static Observable<float> Download(string url, string path, int timeoutSec) => Observable.Create<float>(async (observer, canceled) =>
    {
        var progress = 0f;
        using var telling = GameFrames.Every.Subscribe(_ => observer.OnNext(progress));
        try
        {
            await Save(url, path, timeoutSec, canceled, now => progress = now);
            observer.OnNext(1);
            observer.OnCompleted();
        }
        catch (Exception error)
        {
            observer.OnCompleted(Result.Failure(error));
        }
    });

    /// <summary>Reads an answer. Everything in it comes from outside and may be wrong.</summary>
    internal static Answer<T> Parse<T>(HttpResponseHeaders headers, byte[] body, MessageParser<T> parser) where T : IMessage<T>
    {
        ResponseHeader header;
        try
        {
            header = new ResponseHeader(
                int.Parse(Only(headers, "X_RES_STATUS") ?? throw new FormatException("X_RES_STATUS is missing.")),
                Only(headers, "X_ENCRYPT_IV"),
                Only(headers, "X_PC_TOKEN"),
                long.Parse(Only(headers, "X_TIMESTAMP") ?? throw new FormatException("X_TIMESTAMP is missing.")),
                Only(headers, "X_ERROR_CODE") is { Length: > 0 } code ? int.Parse(code) : 0,
                Encoding.UTF8.GetString(Convert.FromBase64String(Only(headers, "X_ERROR_MSG") ?? "")),
                Only(headers, "X_ERROR_DETAIL"));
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

    static async Task Save(string url, string path, int timeoutSec, CancellationToken canceled, Action<float> tell)
    {
        var part = path + ".part";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            await Send(new HttpRequestMessage(HttpMethod.Get, url), timeoutSec, canceled, async (response, limit) =>
            {
                await using var source = await response.Content.ReadAsStreamAsync(limit).ConfigureAwait(false);
                await using var file = File.Create(part);
                var buffer = new byte[1 << 16];
                for (int read; (read = await source.ReadAsync(buffer, limit).ConfigureAwait(false)) > 0;)
                {
                    await file.WriteAsync(buffer.AsMemory(0, read), limit).ConfigureAwait(false);
                    tell(response.Content.Headers.ContentLength is { } length and > 0 ? (float)file.Length / length : 0);
                }
                return true;
            });
            File.Move(part, path, overwrite: true);
        }
        finally
        {
            File.Delete(part);
        }
    }

    static string? Only(HttpResponseHeaders headers, string name) =>
        headers.TryGetValues(name, out var values) ? values.Single() : null;

    /// <summary>Sends a request and reads the answer, both within the time limit, away from the game's thread.</summary>
    static async Task<T> Send<T>(HttpRequestMessage request, double timeoutSec, CancellationToken canceled, Func<HttpResponseMessage, CancellationToken, Task<T>> read)
    {
        var url = request.RequestUri!.ToString();
        using var work = Outstanding.Begin();
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(canceled);
        limit.CancelAfter(TimeSpan.FromSeconds(timeoutSec));
        using (request)
            try
            {
                using var response = await http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token).ConfigureAwait(false);
                return response.StatusCode switch
                {
                    HttpStatusCode.NotFound => throw new NotFoundException(url),
                    HttpStatusCode.RequestTimeout or HttpStatusCode.GatewayTimeout => throw new TimeoutException(response.ReasonPhrase),
                    _ when !response.IsSuccessStatusCode => throw new HttpRequestException($"{(int)response.StatusCode} {response.ReasonPhrase}", null, response.StatusCode),
                    _ => await read(response, limit.Token).ConfigureAwait(false)
                };
            }
            catch (OperationCanceledException) when (!canceled.IsCancellationRequested)
            {
                throw new TimeoutException($"No whole answer within {timeoutSec} s.");
            }
            catch (Exception error) when (error is IOException or HttpRequestException { StatusCode: null, HttpRequestError: not HttpRequestError.ConfigurationLimitExceeded })
            {
                throw new CanNotReachableException(error);
            }
    }

    /// <summary>Headers carry nothing else.</summary>
    static string Ascii(string text) => string.Concat(text.Where(static letter => letter is >= ' ' and <= '~'));
}
