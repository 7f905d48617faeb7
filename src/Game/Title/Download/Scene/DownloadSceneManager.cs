using Nerith.UI;

namespace Nerith.Download;

/// <summary>
/// The scene in which the game downloads files. It measures them, asks the player, downloads them, and changes to the
/// next scene. After an error or the answer No it leads to the title; files that were completed by then are kept.
/// </summary>
public sealed class DownloadSceneManager : SceneManagerBase
{
    const string ViewPath = "ViewNew/UI_view_FirstDownLoad";

    [Authored] readonly Canvas canvas = null!;

    DownloadTipsPresenter? presenter;
    DownloadSceneArgument argument = new() { DownloadTags = [] };
    bool errorHappen, isExit;

    static AssetBundleDownloadManager Manager => AssetBundleDownloadManager.Instance;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        UIManager.Instance.SetUiCamera(canvas);
        HeaderHideHandle().AddTo(this);
        Device.KeepsScreenAwake = true;
        argument = data.GetDownloadSceneArgument(argument)!;
        NotifyOnSceneInitialized();
    }

    public override void ChangeToComplete()
    {
        if (Manager is { IsDownloading: true, DownloadingSize: > 0 })
        {
            Follow(Manager.DownloadingSize);
            if (Manager.Failure is { } earlier)
                OnErrorDownload(earlier);
        }
        else if (argument.DownloadTags is [])
            FinishDownload();
        else
            Manager.DownloadSizeCheck(argument.DownloadTags).Subscribe(Measured, OnFailure).AddTo(this);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Device.KeepsScreenAwake = false;
    }

    /// <summary>Hides all screens and the header until the result is disposed.</summary>
    static IDisposable HeaderHideHandle()
    {
        UIManager.Instance.SetUIObjectActive(false);
        return Disposable.Create(static () =>
        {
            if (UIManager.IsInstance)
                UIManager.Instance.SetUIObjectActive(true);
        });
    }

    static void ToTitle() => LevelManager.Instance.ResetToFirstScene();

    void Measured(long size)
    {
        if (size < 1)
        {
            FinishDownload();
            return;
        }
        // While a loading screen is shown, the back key would not work in the dialog.
        Loading.Instance.Hide();
        if (!DiskSpace.HasDownloadSize(size))
            Dialog.Instance.NoDiskSpaceDialog(DiskSpace.MissingFor(size))
                .SelectMany(static _ => Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, Word.RETURN_TITLE_MESSAGE))
                .Subscribe(static _ => ToTitle()).AddTo(this);
        else
            DownloadConfirm().Subscribe(isAgreed =>
            {
                if (!isAgreed)
                {
                    ToTitle();
                    return;
                }
                Follow(size);
                Manager.Download(argument.DownloadTags);
            }, OnFailure).AddTo(this);
    }

    Observable<bool> DownloadConfirm() => Manager.IsDownloading || argument.IsConfirmed
        ? Observable.Return(true)
        : Manager.DownloadConfirmation(new(Title: argument.DialogTitle), argument.DownloadTags).IsYes();

    /// <summary>
    /// Shows the progress of a download that is running or about to start, and listens to it until the scene is
    /// destroyed.
    /// </summary>
    void Follow(long size)
    {
        var manager = Manager;
        manager.HideProgressUI();
        Loading.Instance.Hide();
        var view = ResourceLoader.Load<Scenode>(ViewPath)!.Instantiate(canvas.Node).Get<DownloadTipsPresenter>()!;
        presenter = view;
        view.SetDownloadSize(size, argument.Mode);
        view.SetProgress(manager.CurrentProgress);
        manager.OnChangeProgress += view.SetProgress;
        manager.OnError += OnErrorDownload;
        manager.OnFinish += FinishDownload;
        Node.WhenDestroyed(() =>
        {
            manager.OnChangeProgress -= view.SetProgress;
            manager.OnError -= OnErrorDownload;
            manager.OnFinish -= FinishDownload;
        });
    }

    void FinishDownload()
    {
        if (errorHappen)
            return;
        if (presenter is { CanExit: false })
            presenter.DownloadFinish(ExitScene);
        else
            ExitScene();
    }

    void ExitScene()
    {
        if (isExit)
            return;
        isExit = true;
        (argument.OnEnd ?? Observable.Empty<Unit>()).Subscribe(static _ => { }, result =>
        {
            OnFailure(result);
            if (result.IsSuccess)
                GotoNextScene();
        }).AddTo(this);
    }

    void GotoNextScene()
    {
        if (argument.SceneType != LevelManager.SceneType.Download)
            LevelManager.Instance.ChangeTo(argument.SceneType, argument.SceneDatas);
    }

    void OnFailure(Result result)
    {
        if (result.IsFailure)
            OnErrorDownload(result.Exception);
    }

    void OnErrorDownload(Exception error)
    {
        if (errorHappen)
            return;
        errorHappen = true;
        Log.Warn($"The download has failed: {error.Message}");
        Manager.Stop();
        AssetBundleUtility.FailureDialog(error).Subscribe(static _ => ToTitle()).AddTo(this);
    }
}
