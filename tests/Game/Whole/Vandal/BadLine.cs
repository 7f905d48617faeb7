using System.Text;
using Microsoft.AspNetCore.Http;
using Nerith.Networking;

namespace Nerith.Game.Tests;

/// <summary>
/// A line to the running server on which calls come late, are turned away, or break off before or after the server has done its
/// work. Files pass unharmed.
/// </summary>
sealed class BadLine
{
    enum Trouble { Late, Lost, Unheard, Refused, Gone }

    /// <summary>Of a thousand calls, so many meet each trouble; on some lines twice as many, on others four times.</summary>
    static readonly (Trouble Trouble, int Share)[] troubles =
        [(Trouble.Late, 40), (Trouble.Lost, 15), (Trouble.Unheard, 10), (Trouble.Refused, 5), (Trouble.Gone, 3)];

    readonly Lock gate = new();
    readonly Random luck;
    readonly int badness;
    readonly List<string> met = [];
    int goneFor;
    bool isDue;

    public BadLine(TestPlayer player, int seed)
    {
        luck = new Random(seed);
        badness = 1 << luck.Next(3);
        var middleman = new Middleman(Environment.Server, Pass, Stop);
        Environment.Server = middleman.Address;
        player.AtEnd(middleman.DisposeAsync);
    }

    /// <summary>Whether there is any trouble at present.</summary>
    public bool IsBad { get; set; }

    /// <summary>The next call is lost in some way for certain, once there is trouble.</summary>
    public void StrikeNext()
    {
        lock (gate)
            isDue = true;
    }

    /// <summary>What has happened to calls since this was asked last.</summary>
    public List<string> TakeTroubles()
    {
        lock (gate)
        {
            var taken = met.ToList();
            met.Clear();
            return taken;
        }
    }

    async Task<bool> Stop(HttpContext context)
    {
        if (!context.Request.Path.StartsWithSegments("/api") || Draw(context.Request.Path) is not { } trouble)
            return false;
        switch (trouble)
        {
            case Trouble.Late:
                await Task.Delay(500);
                return false;
            case Trouble.Lost:
                context.Items[Trouble.Lost] = true;
                return false;
            case Trouble.Refused:
                Refuse(context.Response);
                return true;
            default:
                context.Abort();
                return true;
        }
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

    Trouble? Draw(string path)
    {
        lock (gate)
        {
            if (!IsBad)
                return null;
            var trouble = goneFor-- > 0 ? Trouble.Gone : Next();
            if (trouble is not null)
                met.Add($"{trouble} {path}");
            return trouble;
        }
    }

    Trouble? Next()
    {
        var trouble = isDue ? (Trouble)luck.Next((int)Trouble.Lost, (int)Trouble.Gone + 1) : ByOdds();
        isDue = false;
        // More calls than one has attempts.
        goneFor = trouble == Trouble.Gone ? luck.Next(3, 12) : 0;
        return trouble;
    }

    Trouble? ByOdds()
    {
        var drawn = luck.Next(1000);
        foreach (var (trouble, share) in troubles)
            if ((drawn -= share * badness) < 0)
                return trouble;
        return null;
    }
}
