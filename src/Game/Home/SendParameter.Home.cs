using Arguments = System.Collections.Generic.Dictionary<string, object?>;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// What a scene that a campaign leads to is told.
public static partial class SendParameter
{
    public const string CAMPAIGN_TRANSIT_KEY = "CampaignTransit";

    public static void AddIsExistFromCampaignTransit(this Arguments data, bool isTransit) => Put(data, CAMPAIGN_TRANSIT_KEY, isTransit);

    public static bool GetIsExistFromCampaignTransit(this Received? data, bool defaultValue) =>
        data?.GetValueOrDefault(CAMPAIGN_TRANSIT_KEY) as bool? ?? defaultValue;
}
