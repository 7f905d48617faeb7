/*
 * Checks the download manager and the two plain ways to download, DownloadView and DownloadFirst,
 * against a server whose line can be held or cut. Runs are started on the manager's shared
 * instance and observed through its events, its Failure and the bytes counted by TestLine. The
 * tests wait for a state instead of a fixed time where they can, since downloads go on between
 * frames. Success is judged by what is stored: a revision appears in the preferences after a
 * complete run and stays away otherwise.
 */
using Nerith.Download;

namespace Nerith.Game.Tests.Title;

public sealed class DownloadManagerTests
{
    static AssetBundleDownloadManager Manager => AssetBundleDownloadManager.Instance;

    /// <summary>
    /// The rate is the reference divided by 102,400, rounded, and at least 1. 153,600 is 1.5 times
    /// that and gives 2, one byte less gives 1, and 51,199 would round to 0 but is raised to 1.
    /// </summary>
    [Theory]
    [InlineData(51_199, 1)]
    [InlineData(153_599, 1)]
    [InlineData(153_600, 2)]
    [InlineData(307_200, 3)]
    public void Sizes_are_scaled_by_the_reference_label(long reference, long rate) =>
        Assert.Equal(rate, AssetBundleDownloadManager.SizeRate(reference));

    /// <summary>
    /// The full size picks the unit for both numbers, so nothing loaded of 1.2 GB reads 0.00GB. 900
    /// MB stays in megabytes, and 71,120,000 / 1,048,576 is 67.83.
    /// </summary>
    [Theory]
    [InlineData(0, 71_120_000, "0.00MB / 67.83MB", "67.8 MB")]
    [InlineData(850L << 20, 900L << 20, "850.00MB / 900.00MB", "900.0 MB")]
    [InlineData(0, 1_288_490_189, "0.00GB / 1.20GB", "1.2 GB")]
    public void The_progress_counts_in_the_units_of_the_question(long loaded, long full, string progress, string question) =>
        Assert.Equal((progress, question),
            (DownloadProgressUI.SizeText(loaded, full), AssetBundleDownloadManager.ByteSize(full)));

    [Fact]
    public void A_chain_tells_the_failure_of_a_step_that_follows_one_which_has_ended()
    {
        using var step = new Subject<int>();
        var isFailed = false;
        // ReturnUnit completes at once, so the outer stream has ended before step fails. The
        // failure of the inner one must still reach the subscriber.
        Observable.ReturnUnit().SelectMany(_ => step).Subscribe(static _ => { }, result => isFailed = result.IsFailure);
        step.OnCompleted(new IOException());
        Assert.True(isFailed);
    }

    [Fact]
    public async Task A_run_rises_steadily_rests_in_a_pause_and_is_not_disturbed_by_a_size_check()
    {
        // The line stops after a million bytes, which gives the test a point within the run at
        // which to pause.
        var line = new TestLine { HoldsAfter = 1_000_000 };
        await using var player = await Session.Connected(options: new(ContentFolder.Public, Throttle: line));
        var total = await player.WaitFor(Manager.DownloadSizeCheck(eDownloadType.InApp));
        Assert.Equal(102_400, await player.WaitFor(Manager.DownloadSizeCheck(eDownloadType.SizeChack)));
        GameQualitySettings.Instance.SetQuality(QualityLevels.LOW);
        var (rates, finishes) = (new List<float>(), 0);
        Manager.OnStartLoad += _ => Manager.OnChangeProgress += rates.Add;
        Manager.OnFinish += () => finishes++;
        Manager.Download(eDownloadType.InApp);
        await player.WaitFor(() => line.IsHolding, "the first megabyte");

        Manager.Pause();
        // Released after the pause, so that the file on its way can finish while no new one is
        // begun.
        line.HoldsAfter = long.MaxValue;
        await player.WaitFor(static () => !PendingWork.Any, "the file on its way");
        await player.Wait(1);
        var left = await player.WaitFor(Manager.DownloadSizeCheck(eDownloadType.InApp));
        // What is left must match the bytes sent so far. The size check runs during the pause, and
        // the progress read after it must still be that of the paused run.
        Assert.Equal(total - line.Sent, left);
        Assert.Equal((float)line.Sent / total, Manager.CurrentProgress, 0.001f);
        Assert.InRange(left, 1, total - 1);

        Manager.UnPause();
        await player.WaitFor(static () => !Manager.IsDownloading, "the rest");
        // Equal to its sorted self, the list never falls. One finish and exactly total bytes sent
        // show that the pause made nothing load twice.
        Assert.Equal(rates.Order(), rates);
        Assert.Equal((1f, 1, total), (rates[^1], finishes, line.Sent));
        Assert.Equal((eDownloadType.Non, 0f, 0L),
            (Manager.CurrentDownloadType, Manager.CurrentProgress, Manager.DownloadingSize));
        // The default of -1 tells a stored revision 0 from none at all.
        Assert.Equal(0, Preferences.Game.GetInt("AssetBundleInAppRev", -1));
    }

    [Fact]
    public async Task A_run_that_nobody_stops_ends_unmarked_when_files_fail_and_the_next_one_is_heard()
    {
        var line = new TestLine { IsDown = true };
        await using var player = await Session.Connected(options: new(ContentFolder.Public, Throttle: line));
        await player.Fetch(eDownloadType.InApp);
        // Fetch returns although the files failed; the error is found in Failure, and the type
        // stays marked as not downloaded.
        Assert.Equal((true, false), (Manager.Failure is not null, Manager.IsDownloaded(eDownloadType.InApp)));
        line.IsDown = false;
        await player.Fetch(eDownloadType.InApp);
        // A new run clears the failure of the one before.
        Assert.Equal((null, true), (Manager.Failure, Manager.IsDownloaded(eDownloadType.InApp)));
    }

    [Fact]
    public async Task A_run_without_a_catalog_ends_with_an_error()
    {
        // An empty folder serves no catalog. The run reports that through Failure, while the size
        // check throws to its caller.
        var empty = Directory.CreateTempSubdirectory("server");
        await using var player = await Session.Connected(options: new(empty.FullName));
        await player.Fetch(eDownloadType.InApp);
        Assert.IsType<AssetException>(Manager.Failure);
        await Assert.ThrowsAsync<AssetException>(() => player.WaitFor(Manager.DownloadSizeCheck(eDownloadType.All)));
        // Not recursive, so this also fails if something was written into the server's folder.
        empty.Delete();
    }

    [Fact]
    public async Task The_cache_of_another_version_is_emptied_once()
    {
        await using var player = await Session.Offline();
        var bundles = Path.Combine(RemoteAssets.CacheFolders[0], "ab");
        // The first validation removes the folder and must leave a mark behind, by which the
        // second one knows the cache as its own and keeps it.
        foreach (var isKept in new[] { false, true })
        {
            Directory.CreateDirectory(bundles);
            await player.WaitFor(AssetBundleUtility.VersionValidation(null));
            Assert.Equal(isKept, Directory.Exists(bundles));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_plain_view_stores_a_revision_only_when_all_has_come(bool isDown)
    {
        await using var player = await Session.Connected(options: new(ContentFolder.Public,
            Throttle: new TestLine { IsDown = isDown }));
        var view = ResourceLoader.Load<Scenode>("Prefabs/Title/DownloadView")!.Instantiate(UI.UIManager.Instance.GetHeaderTransform().Node);
        var isFinished = false;
        view.Get<DownloadView>()!.StartDownload([new("first", 7)], () => isFinished = true);
        // Ends on either outcome: the callback after success, or an error dialog when the line is
        // down. Waiting for the callback alone would hang in the second case.
        await player.WaitFor(() => isFinished || Dialog.Instance.DialogCount > 0, "its end");
        // Revision 7 was asked for; GetInt gives 0 when nothing is stored.
        Assert.Equal((!isDown, isDown ? 0 : 7), (isFinished, Preferences.Game.GetInt("first")));
        if (isDown)
            return;
        await player.WaitFor(() => view.Find("bg")!.ActiveSelf, "its background");
        await player.Picture("title/plain-download");
    }

    [Fact]
    public async Task A_plain_download_that_is_declined_fetches_nothing()
    {
        await using var player = await Session.Connected();
        var download = new DownloadFirst();
        var end = Routine.Start(download.Download([new("first", 7)]));
        await player.WaitFor(static () => Dialog.Instance.DialogCount > 0, "the question");
        await player.Wait(0.5);
        await player.Back();
        await player.WaitFor(() => end.IsDone, "its end");
        // Declining counts as failed, and the revision's key must not even exist.
        Assert.True(download.failed && !Preferences.Game.Has("first"));
    }
}
