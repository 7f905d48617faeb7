using Nerith.Battle;
using Nerith.Download;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// What this device keeps of the account that plays on it, beside the secrets that prove who it is. Whoever forgets an
/// account deletes it here, so that nothing of it meets the next player.
/// </summary>
static class AccountTraces
{
    /// <summary>
    /// The settings that hold for whoever plays on this device. All others belong to the account, also those that a later
    /// feature adds.
    /// </summary>
    static readonly ePlayerPrefsType[] ofDevice =
    [
        ePlayerPrefsType.Quality, ePlayerPrefsType.BGMVolume, ePlayerPrefsType.SEVolume, ePlayerPrefsType.VoiceVolume,
        ePlayerPrefsType.Notification, ePlayerPrefsType.TermsOfService, ePlayerPrefsType.IDFA, ePlayerPrefsType.DownloadMovie
    ];

    /// <summary>
    /// Deletes the traces. The preferences are written when the caller saves them, together with what it stores of the next
    /// account.
    /// </summary>
    public static void Delete(bool keepsSettings = false)
    {
        ResumeSettings.Reset();
        StoredMoves.Delete();
        Interrupt.Delete();
        // Without the version of the downloaded files, all of them would be downloaded again.
        HashSet<string> kept = [AssetBundleUtility.VersionKey];
        if (keepsSettings)
        {
            kept.UnionWith(ofDevice.Select(static type => Instance.GetKey(type)));
            kept.UnionWith(Enum.GetValues<eDownloadType>()
                .Select(static files => Instance.GetKey(ePlayerPrefsType.AssetBundleRev, $"{files}")));
        }
        Preferences.Game.DeleteAll(kept);
    }
}
