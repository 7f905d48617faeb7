using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace Nerith.Game.Tests;

/// <summary>Stands between the game and its server, and can change, delay or lose the answers.</summary>
sealed class Middleman : IAsyncDisposable
{
    readonly HttpClient server = new();
    readonly WebApplication app;

    /// <param name="pass">Gets the server's answer, already read, and writes what the game shall see.</param>
    /// <param name="stop">True for a call that it has answered itself, and that never reaches the server.</param>
    public Middleman(string address, Func<HttpResponseMessage, HttpContext, Task> pass, Func<HttpContext, Task<bool>>? stop = null)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(static kestrel => kestrel.Listen(IPAddress.Loopback, 0));
        app = builder.Build();
        app.Run(async context =>
        {
            if (stop is not null && await stop(context))
                return;
            var body = new MemoryStream();
            await context.Request.Body.CopyToAsync(body);
            var request = new HttpRequestMessage(new HttpMethod(context.Request.Method), address + context.Request.Path.Value![1..])
            {
                Content = new ByteArrayContent(body.ToArray()),
                // The server names its files by the address under which it was reached.
                Headers = { Host = context.Request.Host.Value }
            };
            foreach (var (name, values) in context.Request.Headers)
                if (name.StartsWith("X-", StringComparison.Ordinal) || name.StartsWith("Paxora-", StringComparison.Ordinal))
                    request.Headers.TryAddWithoutValidation(name, (IEnumerable<string>)values);
            await pass(await server.SendAsync(request), context);
        });
        app.StartAsync().GetAwaiter().GetResult();
    }

    public string Address => app.Urls.Single() + "/";

    public async ValueTask DisposeAsync()
    {
        server.Dispose();
        await app.DisposeAsync();
    }

    /// <summary>Hands the answer on as it is, or with another body and other headers.</summary>
    public static async Task Forward(
        HttpResponseMessage answer, HttpContext context, byte[]? body = null, params (string Name, string? Value)[] changes)
    {
        context.Response.StatusCode = (int)answer.StatusCode;
        foreach (var (name, values) in answer.Headers.Where(static header => header.Key.StartsWith("X_", StringComparison.Ordinal)))
            context.Response.Headers[name] = values.ToArray();
        foreach (var (name, value) in changes)
            context.Response.Headers[name] = value?.Split('|');
        await context.Response.Body.WriteAsync(body ?? await answer.Content.ReadAsByteArrayAsync());
    }
}
