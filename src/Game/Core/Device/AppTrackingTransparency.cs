using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// The consent to tracking, for which the title waits. A desktop has no advertising identifier, so nothing is asked.
/// </summary>
public static class AppTrackingTransparency
{
    /// <summary>The status of a platform that asks for no consent.</summary>
    public const int SDKErrorValue = -1;

    public static string IDFA => "";

    public static bool HasIDFA => IDFA.Length > 0;

    public static bool IsFirstLaunch => !Instance.HasKey(ePlayerPrefsType.IDFA);

    public static int GetATTStatus() => SDKErrorValue;

    public static bool IsNeedRequest() => GetATTStatus() != SDKErrorValue;

    public static string GetAdvertisingIdentifier() => IDFA;

    /// <summary>
    /// Asks for consent where the platform demands it, and then delivers the advertising identifier. Here both need no
    /// wait.
    /// </summary>
    public static Observable<string> Initialize() => Observable.Return(GetAdvertisingIdentifier());
}
