using System.Text;
using Microsoft.AspNetCore.Http;
using Nerith.Networking;
using Nerith.Robot;

namespace Nerith.Game.Tests;

/// <summary>
/// A line to the running server on which calls come late, are turned away, or break off before or after the server has done its
/// work. Files pass unharmed.
/// </summary>
sealed class BadLine
{
    /// <summary>Of a thousand calls, so many meet each trouble; on some lines twice as many, on others four times.</summary>
    const int Late = 40, Lost = 15, Unheard = 10, Refused = 5, Gone = 3;

    readonly Random luck;
    readonly int badness;
    int goneFor;

    public BadLine(Player player, int seed)
    {
        luck = new Random(seed);
        badness = 1 << luck.Next(3);
        var middleman = new Middleman(Environment.Server, Pass, Stop);
        Environment.Server = middleman.Address;
        player.AtEnd(middleman.DisposeAsync);
    }

    /// <summary>Whether there is any trouble at present.</summary>
    public bool IsBad { get; set; }

    /// <summary>What has happened to calls since this was asked last.</summary>
    public List<string> TakeTroubles()
    {
        lock (luck)
        {
            var taken = troubles.ToList();
            troubles.Clear();
            return taken;
        }
    }

    readonly List<string> troubles = [];

    async Task<bool> Stop(HttpContext context)
    {
        if (!context.Request.Path.StartsWithSegments("/api"))
            return false;
        var drawn = Draw();
        if (drawn == Trouble.Late)
            await Task.Delay(luck.Next(100, 900));
        if (drawn is Trouble.Unheard or Trouble.Gone)
            context.Abort();
        if (drawn == Trouble.Refused)
            Refuse(context.Response);
        if (drawn != Trouble.None)
            Note(drawn, context);
        if (drawn == Trouble.Lost)
            context.Items[Trouble.Lost] = true;
        return context.RequestAborted.IsCancellationRequested || drawn is Trouble.Unheard or Trouble.Gone or Trouble.Refused;
    }

    static Task Pass(HttpResponseMessage answer, HttpContext context)
    {
        if (!context.Items.ContainsKey(Trouble.Lost))
            return Middleman.Forward(answer, context);
        context.Abort();
        return Task.CompletedTask;
    }

    static void Refuse(HttpResponse response)
    {
        response.Headers["X_RES_STATUS"] = $"{(int)ResStatusCode.Error}";
        response.Headers["X_ERROR_CODE"] = $"{(int)ErrorCode.Error}";
        response.Headers["X_TIMESTAMP"] = $"{Session.Clock.GetUtcNow().ToUnixTimeSeconds()}";
        response.Headers["X_ERROR_MSG"] = Convert.ToBase64String(Encoding.UTF8.GetBytes(Wiretap.Refusal));
    }

    Trouble Draw()
    {
        lock (luck)
        {
            if (!IsBad)
                return Trouble.None;
            if (goneFor > 0)
            {
                goneFor--;
                return Trouble.Gone;
            }
            var drawn = luck.Next(1000);
            foreach (var (trouble, share) in ((Trouble, int)[])[(Trouble.Late, Late), (Trouble.Lost, Lost), (Trouble.Unheard, Unheard),
                (Trouble.Refused, Refused), (Trouble.Gone, Gone)])
                if ((drawn -= share * badness) < 0)
                {
                    // More than a call has attempts.
                    goneFor = trouble == Trouble.Gone ? luck.Next(3, 12) : 0;
                    return trouble;
                }
            return Trouble.None;
        }
    }

    void Note(Trouble trouble, HttpContext context)
    {
        lock (luck)
            troubles.Add($"{trouble} {context.Request.Path}");
    }

    enum Trouble { None, Late, Lost, Unheard, Refused, Gone }
}
