using Microsoft.AspNetCore.Http;
using Nerith.Server;

namespace Nerith.Game.Tests.Title;

/// <summary>A line of any speed that counts its bytes, can hold them back, and lets a test meddle with them.</summary>
sealed class TestLine() : DownloadThrottle(0)
{
    long sent;
    int held;

    public long Sent => Interlocked.Read(ref sent);

    /// <summary>Beyond this many bytes nothing passes, until it is raised.</summary>
    public long HoldsAfter { get; set; } = long.MaxValue;

    public bool IsHolding => Volatile.Read(ref held) > 0;

    /// <summary>Sees each piece before it goes out.</summary>
    public Action<HttpContext, Memory<byte>>? Meddle { get; set; }

    /// <summary>Breaks every connection, also those that are held.</summary>
    public bool IsDown { get; set; }

    protected override async Task Pass(HttpContext context, Memory<byte> piece)
    {
        while (Sent >= HoldsAfter && !IsDown && !context.RequestAborted.IsCancellationRequested)
        {
            Interlocked.Increment(ref held);
            await Task.Delay(10);
            Interlocked.Decrement(ref held);
        }
        if (IsDown)
            context.Abort();
        Meddle?.Invoke(context, piece);
        Interlocked.Add(ref sent, piece.Length);
    }
}
