namespace Nerith.General;

/// <summary>Reports a player's milestones to the service that finds out where players come from.</summary>
public static class ZephrinMeasurement
{
    static (string, string) Store => ("af_store_type", Environment.StoreType());

    public static void TrackEvent_TermsOfService() => Track("af_complete_registration", Store);

    public static void TrackEvent_Login() => Track("af_login", Store);

    public static void TrackEvent_PlayerLevel(int level) => Track("af_level_achieved", Store, ("af_level", $"{level}"));

    public static void TrackEvent_TutorialComplete(int tutorialId) =>
        Track("af_tutorial_completion", ("af_success", "true"), ("af_tutorial_id", $"{tutorialId}"));

    public static void TrackEvent_Purchase(string productId, string price) =>
        Track("af_purchase", ("af_revenue", price), ("af_content_id", productId), ("af_currency", "JPY"));

    static void Track(string name, params (string Key, string Value)[] values)
    {
        try
        {
            Telemetry.Attribution?.Invoke(name,
                [.. values.Select(static value => KeyValuePair.Create(value.Key, (object)value.Value))]);
        }
        catch (Exception error)
        {
            // A failure of that service must not keep the player from playing.
            Log.Info($"Attribution: {error.Message}");
        }
    }
}
