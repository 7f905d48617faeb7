using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.FileProviders;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace Nerith.Server;

/// <summary>The game server: enciphered calls, and the plain files that players download.</summary>
public sealed class GameServer : IAsyncDisposable
{
    /// <summary>The limit for one call. The longest, a purchase with its receipt, has a few thousand bytes.</summary>
    const int MostBytesInCall = 1 << 18;

    static readonly Lazy<ILoggerFactory> faultsOnly = new(static () => LoggerFactory.Create(static logging => logging
        .SetMinimumLevel(LogLevel.Warning)
        .AddConsole(static console => console.LogToStandardErrorThreshold = LogLevel.Warning)));

    readonly ILogger log;
    readonly Dispatcher dispatcher;
    readonly WebApplication app;
    readonly ServerOptions options;
    readonly DatabaseCopy? copy;
    readonly Task copying = Task.CompletedTask;

    GameServer(ServerOptions options)
    {
        log = (options.Logs ?? faultsOnly.Value).CreateLogger<GameServer>();
        var calendar = new EventCalendar(MasterRows.Load(options.Files));
        this.options = options;
        copy = options.KeepsCopy ? new DatabaseCopy(options.Database) : null;
        var database = copy is null ? Database.Open(options.Database, Migrations.All, log)
            : Database.OpenOrRestore(options.Database, copy, Migrations.All, log);
        RestoredFrom = database.RestoredFrom;
        dispatcher = new Dispatcher(database, calendar.At, options.Clock ?? TimeProvider.System,
            options.Luck ?? new SecureRandom());
        dispatcher.Realm.IsForDevelopment = options.IsForDevelopment;
        if (options.HasResidents)
            dispatcher.Prepare(Residents.Settle);

        if (copy is not null)
            copying = Task.Run(TakeCopy);

        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls(options.Urls)
            .ConfigureKestrel(static kestrel => kestrel.Limits.MaxRequestBodySize = MostBytesInCall);
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, EmbeddedLifetime>();
        if (options.Logs is { } logs)
            builder.Services.AddSingleton(logs);
        app = builder.Build();
        if (options.Throttle is { } throttle)
            app.UseWhen(static context => context.Request.Path.StartsWithSegments("/files/bundles"),
                bundles => bundles.Use(throttle.Carry));
        if (MasterRows.AreIn(options.Files))
        {
            var tables = new DatedTables(options.Files);
            app.Map("/files/masterdata/masterdata2", dated => dated.Run(context => Send(context, tables)));
        }
        Serve(options.Files, "/files");
        Serve(ContentFolder.At("Webview"), "/webview");
        var sounds = Path.Combine(options.Files, "sound");
        if (Directory.Exists(sounds))
            Serve(sounds, "/sound");
        app.UseRouting();
        app.MapGet("/movie/{name}", context => SendMovie(context, Path.Combine(options.Files, "movie")));
        app.MapGet("/webview/gacha/gacha_{id:int}.html", SendGachaPage);
        app.MapPost("/api/{area}/{operation}", Answer);
    }

    /// <summary>Where the server listens, with a "/" at the end.</summary>
    public string Address => app.Urls.First().TrimEnd('/') + "/";

    /// <summary>
    /// The time of the copy from which the players' file was restored, because it was damaged or gone; null if it was
    /// sound.
    /// </summary>
    public DateTime? RestoredFrom { get; }

    /// <exception cref="IOException">The players' file cannot be used, or the address is taken; the message tells what
    /// to do.</exception>
    public static async Task<GameServer> Start(ServerOptions options)
    {
        var server = Open(options);
        try
        {
            await server.app.StartAsync();
            return server;
        }
        catch
        {
            await server.DisposeAsync();
            throw;
        }
    }

    /// <summary>
    /// Finds the account of a device that has lost its own record of either. Only for the program that keeps the server
    /// for itself, since it asks for no password: whoever has the players' file has all that is in it.
    /// </summary>
    /// <param name="userCode">The account that the device remembers. If no account has this device, that one gets it.</param>
    /// <returns>The code of the device's account; null if there is none.</returns>
    public string? Recognise(string userCode, string device)
    {
        string? found = null;
        dispatcher.Prepare(realm =>
        {
            var player = realm.ByCredential(Credential.Device, device);
            if (player is null && (player = realm.ByUserCode(userCode)) is not null)
                realm.AddCredential(player, Credential.Device, device);
            found = player is null ? null : realm.UserCodeOf(player);
        });
        return found;
    }

    /// <inheritdoc cref="Dispatcher.With"/>
    internal T With<T>(string? followCode, Func<Player, T> work) => dispatcher.With(followCode, work);

    public async ValueTask DisposeAsync()
    {
        await app.DisposeAsync();
        await copying;
        if (copy is not null)
            TakeCopy();
        dispatcher.Dispose();
    }

    static GameServer Open(ServerOptions options)
    {
        try
        {
            return new GameServer(options);
        }
        catch (SqliteException error)
        {
            throw Database.Explain(options.Database, error);
        }
    }

    void TakeCopy()
    {
        try
        {
            copy!.Take();
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            log.LogWarning("{File} has no new copy: {Reason}", options.Database, error.Message);
        }
    }

    void Serve(string folder, string path)
    {
        var files = new PhysicalFileProvider(Path.GetFullPath(folder));
        app.UseDefaultFiles(new DefaultFilesOptions { FileProvider = files, RequestPath = path });
        // A path that still ends in a slash has no index page. A file of that name would be found, but could not be
        // opened.
        app.UseWhen(static context => !context.Request.Path.Value!.EndsWith('/'), pages => pages.UseStaticFiles(
            new StaticFileOptions { FileProvider = files, RequestPath = path, ServeUnknownFileTypes = true }));
    }

    async Task Send(HttpContext context, DatedTables tables)
    {
        var bytes = tables.At(GameCalendar.DateOf(dispatcher.Realm.Now));
        context.Response.ContentLength = bytes.Length;
        await context.Response.Body.WriteAsync(bytes, context.RequestAborted);
    }

    Task SendGachaPage(HttpContext context)
    {
        var page = GachaPage.Of(dispatcher.Realm.Master, int.Parse((string)context.Request.RouteValues["id"]!));
        context.Response.StatusCode = page is null ? StatusCodes.Status404NotFound : StatusCodes.Status200OK;
        context.Response.ContentType = "text/html; charset=utf-8";
        return context.Response.WriteAsync(page ?? "", context.RequestAborted);
    }

    /// <summary>
    /// Sends the movie of that name. The ending in the address does not matter: all movies are AVI files.
    /// </summary>
    static Task SendMovie(HttpContext context, string folder)
    {
        var file = Path.Combine(folder,
            Path.GetFileNameWithoutExtension((string)context.Request.RouteValues["name"]!) + ".avi");
        context.Response.StatusCode = File.Exists(file) ? StatusCodes.Status200OK : StatusCodes.Status404NotFound;
        return File.Exists(file) ? context.Response.SendFileAsync(file, context.RequestAborted) : Task.CompletedTask;
    }

    async Task Answer(HttpContext context)
    {
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body, context.RequestAborted);
        var reply = await Reply(context.Request, body.ToArray());
        var headers = context.Response.Headers;
        headers["X_RES_STATUS"] = $"{(int)reply.Status}";
        headers["X_TIMESTAMP"] = $"{dispatcher.Realm.Now}";
        if (reply.Status != ResStatusCode.Success)
        {
            headers["X_ERROR_CODE"] = $"{(int)reply.Code}";
            headers["X_ERROR_MSG"] = Convert.ToBase64String(Encoding.UTF8.GetBytes(reply.Text));
        }
        else if (reply.Body.Length > 0)
        {
            var iv = Cipher.NewIv();
            headers["X_ENCRYPT_IV"] = iv;
            await context.Response.Body.WriteAsync(Cipher.Encrypt(reply.Body, Deployment.Current.ApiBodyKey, iv),
                context.RequestAborted);
        }
    }

    async Task<Reply> Reply(HttpRequest request, byte[] secret)
    {
        var path = request.Path.Value![1..];
        try
        {
            var (visitor, body) = Decipher(request, path, secret);
            var answer = await dispatcher.Call(visitor, path, body);
            log.LogDebug("{Path} is answered.", request.Path);
            return new Reply(ResStatusCode.Success, answer);
        }
        catch (GameError error)
        {
            log.LogInformation("{Path} is refused with {Code}.", request.Path, error.Code);
            return new Reply(error.Status, [], error.Code, error.Message);
        }
        catch (OperationCanceledException)
        {
            log.LogDebug("{Path} came too late: the server is closing.", request.Path);
            return new Reply(ResStatusCode.Error, [], ErrorCode.Error, "サーバーを停止しています");
        }
        catch (SqliteException error) when (Deployment.Current.IsLocal && Database.IsForLackOfRoom(options.Database, error))
        {
            log.LogError("{Path} has failed: the disk is full.", request.Path);
            return new Reply(ResStatusCode.Error, [], ErrorCode.DiskSpaceShortage, "空き容量が不足しているため、保存できませんでした");
        }
        catch (Exception error)
        {
            log.LogError(error, "{Path} has failed.", request.Path);
            return new Reply(ResStatusCode.Error, [], ErrorCode.Error, "サーバーでエラーが発生しました");
        }
    }

    (Visitor, byte[] Body) Decipher(HttpRequest request, string path, byte[] secret)
    {
        try
        {
            var visitor = Identify(request, path);
            return (visitor, Cipher.Decrypt(secret, Deployment.Current.ApiBodyKey, Encoding.UTF8.GetBytes(visitor.Iv)));
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            throw new GameError(ErrorCode.UserAuthenticationError, "認証に失敗しました");
        }
    }

    Visitor Identify(HttpRequest request, string path)
    {
        const int ivLength = 16;
        var iv = Header("X-APP-ENCRYPT-IV");
        if (iv.Length != ivLength || !Ascii.IsValid(iv))
            throw new FormatException("The IV must be 16 ASCII characters.");
        var device = Cipher.Open(Header("X-APP-HUID-TOKEN"), Deployment.Current.ApiHeaderHuidKey, iv);
        var token = Cipher.Open(Header("X-APP-REQ-TOKEN"), Deployment.Current.ApiHeaderReqKey, iv).Split(',');
        if (device == "" || token is not [var signedPath, var time] || "api/" + signedPath != path
            || !long.TryParse(time, CultureInfo.InvariantCulture, out var sentAt))
            throw new FormatException("The call is nobody's, or its token belongs to another path.");
        return new Visitor(dispatcher.Realm, device, iv, sentAt)
        {
            // Behind a proxy that ends the encrypted connection, only the deployment knows the public address.
            Root = Deployment.Current.IsLocal ? $"{request.Scheme}://{request.Host}/" : Deployment.Current.Server,
            PaymentToken = request.Headers["Paxora-ACCESS-TOKEN"].ToString(),
            Signature = request.Headers["X-APP-REQ-SIG"].ToString()
        };

        string Header(string name) =>
            request.Headers[name] is [{ } only] ? only : throw new FormatException($"{name} is missing or there twice.");
    }
}

/// <param name="Files">The folder with game data, bundles and pages; players can read all that lies in it.</param>
/// <param name="Database">The file that keeps the players; without one they live as long as the server.</param>
/// <param name="Urls">The addresses on which it listens, with ";" between several. Port 0 is any free one.</param>
/// <param name="Throttle">Slows the download of bundles; without one they go as fast as the machine can.</param>
/// <param name="Logs">Without them, faults go to the standard error.</param>
/// <param name="HasResidents">Makes the <see cref="Residents"/>, unless the database has them already.</param>
/// <param name="IsForDevelopment">Answers the call that grants crystals.</param>
/// <param name="Luck">The random numbers of draws and battles. Without it, numbers that no player can work out.</param>
/// <param name="KeepsCopy">Keeps a copy of the players' file beside it, and restores it from there when it is damaged.</param>
public sealed record ServerOptions(string Files, string Database = ":memory:", string Urls = "http://127.0.0.1:0",
    TimeProvider? Clock = null, DownloadThrottle? Throttle = null, ILoggerFactory? Logs = null, bool HasResidents = false,
    bool IsForDevelopment = false, IRandom? Luck = null, bool KeepsCopy = false);

/// <summary>The answer to a call: a message, or the reason why there is none.</summary>
readonly record struct Reply(ResStatusCode Status, byte[] Body, ErrorCode Code = ErrorCode.None, string Text = "");
