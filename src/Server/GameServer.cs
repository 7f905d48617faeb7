using System.Net;
using System.Text;
using Google.Protobuf;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.FileProviders;
using Microsoft.Extensions.Hosting;

namespace Nerith.Server;

/// <param name="Files">The folder with game data, bundles and pages; players can read all that lies in it.</param>
/// <param name="Database">The file that keeps the players; without one they live as long as the server.</param>
/// <param name="Port">0 for any free port.</param>
/// <param name="Line">What bundles pass through on their way; without one they go as fast as the machine can.</param>
public sealed record ServerOptions(string Files, string Database = ":memory:", int Port = 0, TimeProvider? Clock = null, Line? Line = null);

/// <summary>The game server on this machine. Calls come in as enciphered messages; plain files lie beside them.</summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>The longest call, a purchase with its receipt, has a few thousand.</summary>
    const int MostBytesInCall = 1 << 18;

    readonly Lock gate = new();
    readonly Database database;
    readonly Receipts receipts;
    readonly Realm realm;
    readonly WebApplication app;

    GameServer(ServerOptions options)
    {
        database = new Database(options.Database);
        receipts = new Receipts(database);
        realm = new Realm(database, MasterRows.Load(Path.Combine(options.Files, "masterdata")), options.Clock ?? TimeProvider.System);

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, options.Port);
            kestrel.Limits.MaxRequestBodySize = MostBytesInCall;
        });
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, GuestLifetime>();
        app = builder.Build();
        if (options.Line is { } line)
            app.UseWhen(static context => context.Request.Path.StartsWithSegments("/files/bundles"), bundles => bundles.Use(line.Carry));
        Serve(options.Files, "/files");
        Serve(ContentFolder.At("Webview"), "/webview");
        if (Path.Combine(options.Files, "sound") is var sounds && Directory.Exists(sounds))
            Serve(sounds, "/sound");
        app.UseRouting();
        app.MapGet("/movie/{name}", context => SendMovie(context, Path.Combine(options.Files, "movie")));
        app.MapPost("/api/{area}/{operation}", Answer);
    }

    /// <summary>Ends with a "/".</summary>
    public string Address => app.Urls.Single().TrimEnd('/') + "/";

    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = new GameServer(options);
        await server.app.StartAsync();
        return server;
    }

    /// <summary>Works on a player as a call would, for tests that need her in some state. Without a code, it is a new one.</summary>
    internal T With<T>(string? followCode, Func<Player, T> work)
    {
        lock (gate)
            return database.InTransaction(() =>
            {
                realm.Clear();
                var player = followCode is null ? Account.Register(realm, "", isTaught: true).Player : realm.ByFollowCode(followCode)!;
                var result = work(player);
                realm.Save();
                return result;
            });
    }

    public async ValueTask DisposeAsync()
    {
        await app.DisposeAsync();
        database.Dispose();
    }

    void Serve(string folder, string path) => app.UseFileServer(new FileServerOptions
    {
        FileProvider = new PhysicalFileProvider(Path.GetFullPath(folder)),
        RequestPath = path,
        StaticFileOptions = { ServeUnknownFileTypes = true }
    });

    /// <summary>As with every asset, the ending that is asked for has no say in the format.</summary>
    static Task SendMovie(HttpContext context, string folder)
    {
        var file = Path.Combine(folder, Path.GetFileNameWithoutExtension((string)context.Request.RouteValues["name"]!) + ".avi");
        context.Response.StatusCode = File.Exists(file) ? StatusCodes.Status200OK : StatusCodes.Status404NotFound;
        return File.Exists(file) ? context.Response.SendFileAsync(file, context.RequestAborted) : Task.CompletedTask;
    }

    async Task Answer(HttpContext context)
    {
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        var reply = Reply(context.Request, body.ToArray());
        var headers = context.Response.Headers;
        headers["X_RES_STATUS"] = $"{(int)reply.Status}";
        headers["X_TIMESTAMP"] = $"{realm.Now}";
        if (reply.Status != ResStatusCode.Success)
        {
            headers["X_ERROR_CODE"] = $"{(int)reply.Code}";
            headers["X_ERROR_MSG"] = Convert.ToBase64String(Encoding.UTF8.GetBytes(reply.Text));
        }
        else if (reply.Body.Length > 0)
        {
            var iv = Cipher.NewIv();
            headers["X_ENCRYPT_IV"] = iv;
            await context.Response.Body.WriteAsync(Cipher.Encrypt(reply.Body, Deployment.Current.ApiBodyKey, iv), context.RequestAborted);
        }
    }

    Reply Reply(HttpRequest request, byte[] secret)
    {
        try
        {
            var path = request.Path.Value![1..];
            var visitor = Identify(request, path);
            var body = Cipher.Decrypt(secret, Deployment.Current.ApiBodyKey, Encoding.UTF8.GetBytes(visitor.Iv));
            lock (gate)
                return new Reply(ResStatusCode.Success, database.InTransaction(() => Run(path, visitor, body)));
        }
        catch (GameError error)
        {
            return new Reply(error.Status, [], error.Code, error.Message);
        }
        catch (Exception error) when (error is FormatException or System.Security.Cryptography.CryptographicException)
        {
            return new Reply(ResStatusCode.Error, [], ErrorCode.UserAuthenticationError, "認証に失敗しました");
        }
        catch (Exception error)
        {
            Console.Error.WriteLine($"{request.Path}: {error}");
            return new Reply(ResStatusCode.Error, [], ErrorCode.Error, "サーバーでエラーが発生しました");
        }
    }

    byte[] Run(string path, Visitor visitor, byte[] body) => receipts.Once(visitor, path, () =>
    {
        realm.Clear();
        var answer = Operations.Run(path, visitor, body).ToByteArray();
        realm.Save();
        return answer;
    });

    Visitor Identify(HttpRequest request, string path)
    {
        const int ivLength = 16;
        var iv = Header("X-APP-ENCRYPT-IV");
        if (iv.Length != ivLength || !Ascii.IsValid(iv))
            throw new FormatException("This is no vector.");
        var device = Cipher.Open(Header("X-APP-HUID-TOKEN"), Deployment.Current.ApiHeaderHuidKey, iv);
        var token = Cipher.Open(Header("X-APP-REQ-TOKEN"), Deployment.Current.ApiHeaderReqKey, iv);
        if (device == "" || !token.StartsWith(path["api/".Length..] + ",", StringComparison.Ordinal))
            throw new FormatException("The call is nobody's, or its token belongs to another path.");
        return new Visitor(realm, device, iv, $"{request.Scheme}://{request.Host}/", request.Headers["Paxora-ACCESS-TOKEN"].ToString());

        string Header(string name) =>
            request.Headers[name] is [{ } only] ? only : throw new FormatException($"{name} is missing or there twice.");
    }
}

/// <summary>What goes back: a message, or why there is none.</summary>
readonly record struct Reply(ResStatusCode Status, byte[] Body, ErrorCode Code = ErrorCode.None, string Text = "");
