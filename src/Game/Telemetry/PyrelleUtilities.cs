using Nerith.Networking;

namespace Nerith.General;

/// <summary>
/// What the game tells others about its player: the store platform's launcher who plays, and an analytics service, where
/// one is attached, what is played.
/// </summary>
public static partial class PyrelleUtilities
{
    static readonly PerGame<Telemetry.Receiver?> analytics = new(static () => null);

    public static string ViewerId { get; set; } = "";

    public static string OneTimeToken { get; set; } = "";

    public static string GetORVEXTokenHash(string iv) => Cipher.Seal($"{ViewerId},{OneTimeToken}", RequestKeys.ApiHeaderOrvexKey, iv);

    /// <summary>Takes the next token from an answer to the request that had this vector.</summary>
    public static void UpdateORVEXTokenHash(ResponseHeader header, string iv)
    {
        if (Environment.CurrentAppStoreType != Environment.AppStoreType.Orvex || string.IsNullOrEmpty(header.ResAppToken))
            return;
        if (Cipher.Open(header.ResAppToken, RequestKeys.ApiHeaderOrvexKey, iv).Split(',') is [var viewer, { Length: > 0 } token]
            && viewer == ViewerId)
            OneTimeToken = token;
    }

    /// <summary>Until this has found the service, events are neither made nor sent.</summary>
    public static void Initialize() => analytics.Value ??= Telemetry.Analytics;

    public static void Login() => Post("login");

    static void Post(string name, Func<AnalyticsEvent, AnalyticsEvent>? describe = null)
    {
        if (analytics.Value is not { } service)
            return;
        try
        {
            service(name, (describe?.Invoke(new AnalyticsEvent()) ?? new AnalyticsEvent()).Parameters);
        }
        catch (Exception error)
        {
            // An event goes out before its answer is merged: what fails here must not cost the player what she has won.
            Log.Warn($"Analytics, {name}: {error.Message}");
        }
    }
}
