/*
 * Extends the arguments passed between scenes with the view to reopen and a campaign flag. The
 * readers accept null arguments, which count as holding neither entry.
 */
using static Nerith.Home.HomeManager;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// What the home is told to open again, and what a scene is told that a campaign leads to.
public static partial class SendParameter
{
    public const string CAMPAIGN_TRANSIT_EXIST_KEY = "CampaignTransit";

    public static bool HasSubView(this Received? data) => data?.ContainsKey(DATA_KEY_SUB) ?? false;

    public static void AddSubView(this Arguments data, RestoreView view)
    {
        // Splits a view into its main screen and an optional detail: Character_Date gives
        // SUB_CHARACTER and DATA_KEY_CHARACTER_DATE, Raid only SUB_RAID. The detail is put with a
        // null value, so its key alone carries the message.
        var (sub, further) = view switch
        {
            RestoreView.Raid => (SUB_RAID, null),
            RestoreView.Character => (SUB_CHARACTER, null),
            RestoreView.Character_Date => (SUB_CHARACTER, DATA_KEY_CHARACTER_DATE),
            RestoreView.Character_HeartScope => (SUB_CHARACTER, DATA_KEY_CHARACTER_HEART_SCOPE),
            RestoreView.PvP => (SUB_PVP, null),
            RestoreView.PvP_Gumbit => (SUB_PVP, DATA_KEY_PVP_MOCK),
            RestoreView.Shop => (SUB_SHOP, null),
            _ => ("", (string?)null)
        };
        Put(data, DATA_KEY_SUB, sub);
        if (further is not null)
            Put(data, further, null);
    }

    public static void AddIsExistFromCampaignTransit(this Arguments data, bool isTransit) =>
        Put(data, CAMPAIGN_TRANSIT_EXIST_KEY, isTransit);

    /// <summary>
    /// A missing key or a value that is not a bool gives the default; a stored false stays false.
    /// </summary>
    public static bool GetIsExistFromCampaignTransit(this Received? data, bool defaultValue) =>
        data?.GetValueOrDefault(CAMPAIGN_TRANSIT_EXIST_KEY) as bool? ?? defaultValue;
}
