using System.Diagnostics;
using Microsoft.AspNetCore.Http;

namespace Nerith.Server;

/// <summary>
/// A connection of limited speed that all downloads share, so that a server on this machine feels like a far one.
/// </summary>
public class DownloadThrottle(long bytesPerSecond)
{
    const int Piece = 1 << 16;

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly Lock gate = new();
    TimeSpan busyUntil;

    /// <summary>Ten megabytes in a second, at which the whole game takes a few seconds.</summary>
    public static DownloadThrottle Broadband => new(10_000_000);

    internal async Task Carry(HttpContext context, RequestDelegate next)
    {
        var wire = context.Response.Body;
        using var whole = new MemoryStream();
        context.Response.Body = whole;
        await next(context);
        context.Response.Body = wire;
        var rest = whole.GetBuffer().AsMemory(0, (int)whole.Length);
        while (rest.Length > 0)
        {
            var piece = rest[..Math.Min(Piece, rest.Length)];
            await Pass(context, piece);
            await wire.WriteAsync(piece, context.RequestAborted);
            rest = rest[piece.Length..];
        }
    }

    /// <summary>Waits until a piece of a file may go out.</summary>
    protected virtual Task Pass(HttpContext context, Memory<byte> piece)
    {
        lock (gate)
        {
            var now = clock.Elapsed;
            busyUntil = (busyUntil > now ? busyUntil : now) + TimeSpan.FromSeconds((double)piece.Length / bytesPerSecond);
            return Task.Delay(busyUntil - now, context.RequestAborted);
        }
    }
}
