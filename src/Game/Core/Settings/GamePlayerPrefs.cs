using System.Globalization;

namespace Nerith.General;

/// <summary>
/// The game's settings and marks on this device, by typed key. In review mode, the keys have a prefix of their own.
/// Every write is safe on disk when the call returns.
/// </summary>
public sealed class GamePlayerPrefs
{
    public enum ePlayerPrefsType
    {
        UserId, UserCode, PaxoraCode, PaxoraUserId, Quality, Battle, UserName, AssetBundleRev, IDFA,
        PushNotification, TermsOfService, Notification, Prologue, DownloadMovie, LatestRanking, BGMVolume,
        SEVolume, VoiceVolume, AutoMode, FastMode, FirstEventBadge, TransitionCount, Timezone, AgeType,
        AgeDate, FinishTutorial, BattleSpeed, BattleAuto, RequestInAppReview
    }

    /// <summary>How many event types the badge list has room for.</summary>
    const int BadgeCount = 20;

    /// <summary>The stored keys, in the order of the types.</summary>
    static readonly string[] keys =
    [
        "USER_UID", "USER_CODE", "PAXORA_CODE", "PAXORA_USER_ID", "SkellanQuality", "SkellanBattle{0}",
        "UserName", "AssetBundle{0}Rev", "idfa", "push", "tos", "Notification", "Pev{0}", "DownloadMovie",
        "LatestRanking{0}", "BGMVolume", "SEVolume", "VoiceVolume", "AutoMode", "FastMode", "FirstEventBadge",
        "TransitionCount", "Timezone", "AgeType", "AgeDate", "FinishTutorial", "BattleSpeed", "BattleAuto",
        "RequestInAppReview"
    ];

    public static GamePlayerPrefs Instance { get; } = new();

    /// <summary>
    /// The stored key of a type. Some keys have a placeholder, which <paramref name="name"/> fills, an id or a tag.
    /// </summary>
    public string GetKey(ePlayerPrefsType type, string? name = null)
    {
        if ((int)type < 0 || (int)type >= keys.Length)
            throw new ArgumentOutOfRangeException("GetFormatkey", "OutOfRange");
        var pattern = keys[(int)type];
        return ToDefinitionKey(string.IsNullOrEmpty(name) ? pattern
            : string.Format(CultureInfo.InvariantCulture, pattern, name));
    }

    public string ToDefinitionKey(string key) => Environment.Examination ? "QA_" + key : key;

    public bool HasKey(ePlayerPrefsType type, string? name = null) =>
        IsSecret(type) ? ReadSecret(type) is not null : HasKey(GetKey(type, name));

    public bool HasKey(string key) => Preferences.Game.Has(key);

    public void DeleteKey(string key) => Preferences.Game.Delete(key);

    public void DeleteKey(ePlayerPrefsType type)
    {
        Preferences.Secret.Delete(GetKey(type));
        Preferences.Secret.Save();
        Preferences.Game.Delete(GetKey(type));
        Save();
    }

    /// <summary>Deletes all settings and secrets, those of the review mode too.</summary>
    public void DeleteAll()
    {
        Preferences.Game.DeleteAll();
        Preferences.Secret.DeleteAll();
        Save();
        Preferences.Secret.Save();
    }

    /// <summary>
    /// Deletes everything and stores another account. The device's id and the payment password are written together, so
    /// that the device never has only one of them.
    /// </summary>
    public void ReplaceAccount(string userCode, string deviceId, string paymentPassword)
    {
        Preferences.Secret.DeleteAll();
        Preferences.Secret.Set(GetKey(ePlayerPrefsType.PaxoraCode), paymentPassword);
        SetString(ePlayerPrefsType.UserId, deviceId);
        AccountTraces.Delete();
        SetString(ePlayerPrefsType.UserCode, userCode);
    }

    public void Save() => Preferences.Game.Save();

    public void SetInt(ePlayerPrefsType type, int value) => SetInt(GetKey(type), value);

    public void SetInt(string key, int value)
    {
        Preferences.Game.Set(key, value);
        Save();
    }

    public void SetString(ePlayerPrefsType type, string value)
    {
        if (IsSecret(type))
            WriteSecret(GetKey(type), value);
        else
            SetString(GetKey(type), value);
    }

    public void SetString(string key, string value)
    {
        Preferences.Game.Set(key, value);
        Save();
    }

    public int GetInt(ePlayerPrefsType type, int otherwise = 0) => GetInt(GetKey(type), otherwise);

    public int GetInt(string key, int otherwise = 0) => Preferences.Game.GetInt(key, otherwise);

    public string GetString(ePlayerPrefsType type, string otherwise = "") =>
        IsSecret(type) ? ReadSecret(type) ?? otherwise : GetString(GetKey(type), otherwise);

    public string GetString(string key, string otherwise = "") => Preferences.Game.GetString(key, otherwise);

    /// <summary>Remembers which event of a type has been seen, so that its banner loses the "new" badge.</summary>
    public void UpdateFirstEventBadge(int eventType, int eventId)
    {
        var badges = GetString(ePlayerPrefsType.FirstEventBadge).Split(',');
        if (eventType >= badges.Length || badges[eventType].ToInt(0) == eventId)
            return;
        badges[eventType] = eventId.ToString(CultureInfo.InvariantCulture);
        SetString(ePlayerPrefsType.FirstEventBadge, string.Join(',', badges));
    }

    /// <summary>The event of each type that was seen last; 0 for none.</summary>
    public IReadOnlyList<int> FirstEventBadges
    {
        get
        {
            var badges = GetString(ePlayerPrefsType.FirstEventBadge).Split(',').Select(badge => badge.ToInt(0)).ToList();
            return [.. badges, .. Enumerable.Repeat(0, Math.Max(BadgeCount - badges.Count, 0))];
        }
    }

    /// <summary>Whether an event type's banner lies at the lower left of the home screen.</summary>
    public static bool IsLeftDownBunner(int eventType) => eventType is >= 2 and <= 5;

    /// <summary>
    /// Whether a value lies in the protected store. Whoever reads the device's id or the payment password can play as
    /// this player. Values that an older version has left among the ordinary settings are moved when they are read.
    /// </summary>
    static bool IsSecret(ePlayerPrefsType type) => type is ePlayerPrefsType.UserId or ePlayerPrefsType.PaxoraCode;

    string? ReadSecret(ePlayerPrefsType type)
    {
        var key = GetKey(type);
        if (Preferences.Secret.Has(key))
            return Preferences.Secret.GetString(key);
        if (!HasKey(key))
            return null;
        var plain = GetString(key);
        WriteSecret(key, plain);
        DeleteKey(key);
        Save();
        return plain;
    }

    static void WriteSecret(string key, string value)
    {
        Preferences.Secret.Set(key, value);
        Preferences.Secret.Save();
    }
}
