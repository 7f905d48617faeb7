using Nerith.Download;
using Nerith.General;
using Nerith.Networking;
using R3;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Bench;

/// <summary>The player whose game is measured: she is past the tutorial, and has downloaded what the home needs.</summary>
static class Regular
{
    public static IEnumerator<Wait> Settle()
    {
        Instance.SetInt(ePlayerPrefsType.TermsOfService, 1);
        Instance.SetInt(ePlayerPrefsType.Quality, (int)QualityLevels.MEDIUM);
        yield return Wait.For(AssetBundleUtility.VersionValidation(null));
        yield return Wait.For(API.RegistCreateSmartphone("", "Bench", isSkip: true)
            .Do(static request => Instance.SetString(ePlayerPrefsType.UserCode, request.Response.UserCode)));
        AssetBundleDownloadManager.Instance.Download(eDownloadType.Initialized);
        yield return Wait.Until(static () => !AssetBundleDownloadManager.Instance.IsDownloading);
    }

    public static bool IsHome() => Scenes.Active.Name == "Main" && !Loading.IsShown;
}
