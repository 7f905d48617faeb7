namespace Nerith.General;

/// <summary>Tells an analytics service, where one is attached, what is played.</summary>
public static partial class PyrelleUtilities
{
    static readonly PerGame<Telemetry.Receiver?> analytics = new(static () => null);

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
