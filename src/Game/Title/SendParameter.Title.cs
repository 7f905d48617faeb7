using Nerith.Download;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

// What the download scene is told.
public static partial class SendParameter
{
    public const string DOWNLOAD_SCENE_KEY = "DSK";

    public static void AddDownloadSceneArgument(this Arguments? data, DownloadSceneArgument argument) =>
        data?[DOWNLOAD_SCENE_KEY] = argument;

    public static DownloadSceneArgument? GetDownloadSceneArgument(this Received? data, DownloadSceneArgument? fallback) =>
        data?.GetValueOrDefault(DOWNLOAD_SCENE_KEY) as DownloadSceneArgument ?? fallback;
}
