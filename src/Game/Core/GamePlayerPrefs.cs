using System.Globalization;

namespace Nerith.General;

/// <summary>The small things that the game remembers on this device. Every write is kept at once.</summary>
public sealed class GamePlayerPrefs
{
    public enum ePlayerPrefsType
    {
        /// <summary>Who the device is to the server. Like the payment password it lies in the protected store.</summary>
        UserId,
        /// <summary>The account's code from the server; without it the device has no account yet.</summary>
        UserCode,
        PaxoraCode, PaxoraUserId, Quality, Battle, UserName, AssetBundleRev, IDFA, PushNotification, TermsOfService,
        Notification, Prologue, DownloadMovie, LatestRanking, BGMVolume, SEVolume, VoiceVolume, AutoMode, FastMode,
        FirstEventBadge, TransitionCount, Timezone, AgeType, AgeDate, FinishTutorial, BattleSpeed, BattleAuto, RequestInAppReview
    }

    /// <summary>In the order of the types. A place "{0}" takes a name, such as an event's id.</summary>
    static readonly string[] patterns =
    [
        "USER_UID", "USER_CODE", "PAXORA_CODE", "PAXORA_USER_ID", "SkellanQuality", "SkellanBattle{0}", "UserName",
        "AssetBundle{0}Rev", "idfa", "push", "tos", "Notification", "Pev{0}", "DownloadMovie", "LatestRanking{0}", "BGMVolume",
        "SEVolume", "VoiceVolume", "AutoMode", "FastMode", "FirstEventBadge", "TransitionCount", "Timezone", "AgeType", "AgeDate",
        "FinishTutorial", "BattleSpeed", "BattleAuto", "RequestInAppReview"
    ];

    public static GamePlayerPrefs Instance { get; } = new();

    public string GetKey(ePlayerPrefsType type, string? name = null)
    {
        if ((uint)type >= patterns.Length)
            throw new ArgumentOutOfRangeException("GetFormatkey", "OutOfRange");
        var pattern = patterns[(int)type];
        return ToDefinitionKey(string.IsNullOrEmpty(name) ? pattern : string.Format(CultureInfo.InvariantCulture, pattern, name));
    }

    /// <summary>While a store reviews the game, its values lie apart from the player's own.</summary>
    public string ToDefinitionKey(string key) => Environment.Examination ? "QA_" + key : key;

    public bool HasKey(ePlayerPrefsType type, string? name = null) => Of(type).Has(GetKey(type, name));

    public bool HasKey(string key) => Preferences.Game.Has(key);

    public void DeleteKey(string key) => Preferences.Game.Delete(key);

    public void DeleteKey(ePlayerPrefsType type)
    {
        Of(type).Delete(GetKey(type));
        Of(type).Save();
    }

    public void Save() => Preferences.Game.Save();

    public int GetInt(ePlayerPrefsType type, int missing) => Of(type).GetInt(GetKey(type), missing);

    public int GetInt(string key, int missing) => Preferences.Game.GetInt(key, missing);

    public string GetString(ePlayerPrefsType type, string missing) => Of(type).GetString(GetKey(type), missing);

    public string GetString(string key, string missing) => Preferences.Game.GetString(key, missing);

    public void SetInt(ePlayerPrefsType type, int value)
    {
        Of(type).Set(GetKey(type), value);
        Of(type).Save();
    }

    public void SetInt(string key, int value)
    {
        Preferences.Game.Set(key, value);
        Preferences.Game.Save();
    }

    public void SetString(ePlayerPrefsType type, string value)
    {
        Of(type).Set(GetKey(type), value);
        Of(type).Save();
    }

    public void SetString(string key, string value)
    {
        Preferences.Game.Set(key, value);
        Preferences.Game.Save();
    }

    /// <summary>Remembers the event whose banner the player has seen, one place for each type of event.</summary>
    public void UpdateFirstEventBadge(int eventType, int eventId)
    {
        var seen = GetString(ePlayerPrefsType.FirstEventBadge, "").Split(',');
        if (eventType >= seen.Length || int.TryParse(seen[eventType], out var known) && known == eventId)
            return;
        seen[eventType] = $"{eventId}";
        SetString(ePlayerPrefsType.FirstEventBadge, string.Join(',', seen).TrimEnd(','));
    }

    /// <summary>Whether an event's banner stands at the lower left of the home screen.</summary>
    public bool IsLeftDownBunner(int eventType) => eventType is >= (int)eEventTypes.MarathonA and <= (int)eEventTypes.MarathonB;

    static Preferences Of(ePlayerPrefsType type) => type is ePlayerPrefsType.UserId or ePlayerPrefsType.PaxoraCode ? Preferences.Secret : Preferences.Game;
}
