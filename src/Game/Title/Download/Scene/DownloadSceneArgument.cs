using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.Download;

/// <summary>What the download scene downloads, and which scene follows.</summary>
public sealed record DownloadSceneArgument
{
    public required eDownloadType[] DownloadTags { get; init; }

    public string DialogTitle { get; init; } = "ダウンロード";

    /// <summary>Whether the player sees the movie or the tips first.</summary>
    public DownloadTipsPresenter.Mode Mode { get; init; } = DownloadTipsPresenter.Mode.Invalid;

    /// <summary>Is subscribed to after the download. The next scene waits until it has ended.</summary>
    public Observable<Unit>? OnEnd { get; init; }

    /// <summary>The next scene. <see cref="SceneType.Download"/> changes no scene.</summary>
    public SceneType SceneType { get; init; } = SceneType.Title;

    public Dictionary<string, object?> SceneDatas { get; init; } = [];

    /// <summary>Whether the player has already agreed to the download.</summary>
    public bool IsConfirmed { get; init; }

    /// <summary>Changes to the download scene with this argument.</summary>
    public bool Enter()
    {
        var data = new Dictionary<string, object?>();
        data.AddDownloadSceneArgument(this);
        return LevelManager.Instance.ChangeTo(SceneType.Download, data);
    }
}
