using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>The title's gate for the consent to tracking. A desktop has no advertising identifier, so that it opens at once.</summary>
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

    /// <summary>Gives the advertising identifier when the title may go on.</summary>
    public static Observable<string> Initialize() => Observable.Return(GetAdvertisingIdentifier());
}
