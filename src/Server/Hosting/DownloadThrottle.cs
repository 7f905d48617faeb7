using System.Diagnostics;
using System.IO.Pipelines;
using Microsoft.AspNetCore.Http;

namespace Nerith.Server;

/// <summary>
/// A connection of limited speed that all downloads share, so that a server on this machine feels like a far one.
/// </summary>
public class DownloadThrottle(long bytesPerSecond)
{
    const int Piece = 1 << 16;

    /// <summary>
    /// How far a download may run ahead of the line, or catch up with it. A piece takes a few milliseconds, for which the timers
    /// of some systems wake too late.
    /// </summary>
    static readonly TimeSpan slack = TimeSpan.FromMilliseconds(30);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly Lock gate = new();
    TimeSpan busyUntil;

    /// <summary>Ten megabytes in a second, at which the whole game takes half a minute.</summary>
    public static DownloadThrottle Broadband => new(10_000_000);

    /// <summary>Sends an answer piece by piece while it is being read, so that the player sees it arrive.</summary>
    internal async Task Carry(HttpContext context, RequestDelegate next)
    {
        var wire = context.Response.Body;
        var pipe = new Pipe();
        context.Response.Body = pipe.Writer.AsStream();
        var answering = Answer();
        try
        {
            // Closed when the player leaves, so that the answer isn't held up by what nobody takes.
            await using var answer = pipe.Reader.AsStream();
            var piece = new byte[Piece];
            while (await answer.ReadAtLeastAsync(piece, Piece, throwOnEndOfStream: false, context.RequestAborted) is > 0 and var length)
            {
                await Pass(context, piece.AsMemory(0, length));
                await wire.WriteAsync(piece.AsMemory(0, length), context.RequestAborted);
            }
        }
        finally
        {
            await answering;
            context.Response.Body = wire;
        }

        async Task Answer()
        {
            try
            {
                await next(context);
            }
            finally
            {
                await pipe.Writer.CompleteAsync();
            }
        }
    }

    /// <summary>Waits until a piece of a file may go out.</summary>
    protected virtual Task Pass(HttpContext context, Memory<byte> piece)
    {
        lock (gate)
        {
            var now = clock.Elapsed;
            busyUntil = (busyUntil > now - slack ? busyUntil : now - slack)
                + TimeSpan.FromSeconds((double)piece.Length / bytesPerSecond);
            return busyUntil - now < slack ? Task.CompletedTask : Task.Delay(busyUntil - now, context.RequestAborted);
        }
    }
}
