using Nerith.Auralis;
using Nerith.Download;

namespace Nerith.UI;

/// <summary>
/// Downloads all missing files of the game. The download scene is loaded over the present one, which goes on
/// afterwards.
/// </summary>
sealed class FullDownload
{
    readonly List<Camera> activeMainCameras = [.. Scenes.FindAll<Camera>()
        .Where(static camera => camera.IsActive && camera.Node.Tag == Camera.MainTag
            && camera != UIManager.Instance.UICamera)];

    readonly MSoundData? currentSound = SoundManager.Instance.AudioPlayer.Sounds is [.., var last] ? last.SoundData : null;

    /// <summary>Measures the missing files, asks the player, and starts the download after the answer Yes.</summary>
    public static Observable<bool> Offer() => AssetBundleDownloadManager.Instance.DownloadSizeCheck(eDownloadType.All)
        .SelectMany(AssetBundleDownloadManager.OfferAll)
        .Catch(static (Exception _) =>
            Dialog.Instance.AddConfirmDialog(Word.ERROR_CONNECTION_TITLE, Word.ERROR_CONNECTION).Select(static _ => false))
        .Where(static isAgreed => isAgreed)
        .Do(static _ => new FullDownload().Start());

    void Start()
    {
        var data = new Dictionary<string, object?>();
        data.AddDownloadSceneArgument(new()
        {
            DownloadTags = [eDownloadType.All], Mode = DownloadTipsPresenter.CurrentDownloadUIMode, IsConfirmed = true,
            SceneType = LevelManager.SceneType.Download, OnEnd = OnDownloadEnd()
        });
        SoundSettings.Instance.VoiceVolume = 0;
        Loading.Instance.Show(LoadingType.Connecting);
        LevelManager.Instance.AddTo(LevelManager.SceneType.Download, data).Finished += OnCompletedLoadScene;
    }

    void OnCompletedLoadScene(Pending<Scene> load)
    {
        SetCameras(false);
        // The voices are muted during the download. This restores them however the scene ends.
        load.Value!.Roots.First().WhenDestroyed(SoundSettings.Instance.LoadVolume);
    }

    Observable<Unit> OnDownloadEnd() => Dialog.Instance.AddConfirmDialog(
        Word.ALL_DOWNLOAD_COMPLETE_DIALOG_TITLE, Word.ALL_DOWNLOAD_COMPLETE_DIALOG).Do(_ =>
        {
            SetCameras(true);
            Loading.Instance.Hide();
            if (currentSound is not null)
                SoundManager.Instance.AudioPlayer.Play(currentSound);
            if (Scenes.Find(nameof(LevelManager.SceneType.Download)) is { } scene)
                Scenes.Unload(scene);
        });

    void SetCameras(bool isOn) => activeMainCameras.ForEach(camera => camera.Alive()?.Enabled = isOn);
}
