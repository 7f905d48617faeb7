using Nerith.Download;
using Nerith.General;
using Nerith.Networking;
using R3;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Bench;

/// <summary>The player whose game is measured: past the tutorial, has had the day's news, and has downloaded what the home needs.</summary>
static class Regular
{
    public static IEnumerator<Wait> Settle()
    {
        Instance.SetInt(ePlayerPrefsType.TermsOfService, 1);
        Instance.SetInt(ePlayerPrefsType.Quality, (int)QualityLevels.MEDIUM);
        Instance.SetString(Instance.GetKey(ePlayerPrefsType.Prologue, "2"), "0");
        Instance.SetInt(GameDefine.sKEY_NOTICE_DAYCOUNT, Home.HomeManager.GetLoginDayCount());
        yield return Wait.For(AssetBundleUtility.VersionValidation(null));
        yield return Wait.For(API.RegistCreateSmartphone("", "Bench", isSkip: true)
            .Do(static request => Instance.SetString(ePlayerPrefsType.UserCode, request.Response.UserCode)));
        AssetBundleDownloadManager.Instance.Download(eDownloadType.Initialized);
        yield return Wait.Until(static () => !AssetBundleDownloadManager.Instance.IsDownloading);
    }

    public static bool IsHome() => Scenes.Active.Name == "Main" && !Loading.IsShown;

    /// <summary>Closes the login bonus and the campaigns that open after the title, and tells when nothing covers the terrace.</summary>
    public static bool SeesTerrace()
    {
        var front = UI.MainCanvas.Instance.CurrentView;
        if (front is not Home.HomeTopView)
            front?.Close();
        return IsHome() && Home.HomeManager.Instance.IsReady && front is Home.HomeTopView;
    }
}
