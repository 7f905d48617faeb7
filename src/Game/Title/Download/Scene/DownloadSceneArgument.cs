using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.Download;

/// <summary>What the download scene is to fetch, and where the player goes then.</summary>
public sealed record DownloadSceneArgument
{
    public required eDownloadType[] DownloadTags { get; init; }

    public string DialogTitle { get; init; } = "ダウンロード";

    /// <summary>What the player sees first.</summary>
    public DownloadTipsPresenter.Mode Mode { get; init; } = DownloadTipsPresenter.Mode.Invalid;

    /// <summary>Runs when all is here; the next scene waits for its end.</summary>
    public Observable<Unit>? OnEnd { get; init; }

    /// <summary>The download scene itself means to stay.</summary>
    public SceneType SceneType { get; init; } = SceneType.Title;

    public Dictionary<string, object?> SceneDatas { get; init; } = [];

    /// <summary>The player has agreed already.</summary>
    public bool IsConfirmed { get; init; }

    /// <summary>Changes to the download scene with this argument.</summary>
    public bool Enter()
    {
        var data = new Dictionary<string, object?>();
        data.AddDownloadSceneArgument(this);
        return LevelManager.Instance.ChangeTo(SceneType.Download, data);
    }
}
