namespace Nerith.General;

/// <summary>Reports what is played to an analytics service, if one is attached.</summary>
public static partial class PyrelleUtilities
{
    static readonly PerGame<Telemetry.Receiver?> analytics = new(static () => null);

    /// <summary>Looks for the service. Before that, events are neither made nor sent.</summary>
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
            // An event is sent before its answer is merged, so a failure here must not keep the player from the
            // rewards.
            Log.Warn($"Analytics, {name}: {error.Message}");
        }
    }
}
