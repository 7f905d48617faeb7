/*
 * Breaks the first download in seven ways, then restarts the game and checks that the second run
 * completes the cache. Suffer drives the title screen up to the fault, with Prepare arming those
 * that strike during the transfer. The test then waits until nothing is being written, measures
 * the cache, repairs line and disk, and compares the next run with that measurement. The server's
 * traffic goes through the TestLine, which can alter, hold or cut it and counts what it sent. The
 * bundles labelled inApp are the yardstick throughout.
 */
using System.Security.Cryptography;
using Nerith.Download;

namespace Nerith.Game.Tests.Title;

public sealed class DownloadFaultTests
{
    public enum Fault { ServerGone, CutFile, WrongHash, DiskFills, NoRoom, Refused, Killed }

    static readonly Bundle[] bundles =
        [.. Catalog.Read(File.ReadAllBytes(Path.Combine(ContentFolder.Public, "catalog"))).Bundles
            .Where(static bundle => bundle.Labels.Contains("inApp"))];

    static readonly Bundle largest = bundles.MaxBy(static bundle => bundle.Size)!;
    static readonly long total = bundles.Sum(static bundle => bundle.Size);

    readonly TestLine line = new();

    static AssetBundleDownloadManager Downloads => AssetBundleDownloadManager.Instance;

    /// <summary>
    /// Lists the disk anew at each call, and gives nothing while the cache folder does not exist
    /// yet.
    /// </summary>
    static FileInfo[] Cached => new DirectoryInfo(RemoteAssets.CacheFolders[0]) is { Exists: true } cache
        ? cache.GetFiles("*", SearchOption.AllDirectories)
        : [];

    [Theory]
    [InlineData(Fault.ServerGone, "通信環境が不安定")]
    [InlineData(Fault.CutFile, "通信環境が不安定")]
    [InlineData(Fault.WrongHash, "タイトルに戻ります")]
    [InlineData(Fault.DiskFills, "空き容量不足")]
    [InlineData(Fault.NoRoom, "空き容量不足", "タイトルに戻ります")]
    [InlineData(Fault.Refused)]
    [InlineData(Fault.Killed)]
    public async Task No_broken_file_is_kept_and_the_next_start_fetches_only_what_is_missing(Fault fault,
        params string[] dialogs)
    {
        await using var player = await Session.AtTitle(options: new(ContentFolder.Public, Throttle: line));
        Road.Agree();
        await Suffer(player, fault);
        foreach (var words in dialogs)
            await player.Confirm(words);
        await player.WaitForTitle();
        // Files still being written would change the sums taken below.
        await player.WaitFor(static () => !PendingWork.Any, "the last files");

        Assert.Contains(eDownloadType.InApp, Downloads.NeedsUpdateTypes());
        Assert.False(Downloads.IsDownloaded(eDownloadType.InApp));
        var whole = AssertWhole();
        // Unlike whole, this includes unfinished .part files. If 100 bytes are needed, 40 are
        // whole and 10 lie in a part, the question must name 60 and the line must send 50.
        var kept = Cached.Sum(static file => file.Length);
        Assert.True(whole < total);
        Assert.Equal(fault is not (Fault.NoRoom or Fault.Refused), kept > 0);

        (line.Meddle, line.IsDown, line.HoldsAfter, Device.Disk) = (null, false, long.MaxValue, Session.RoomyDisk);
        // DiskFills leaves a folder where the part file belongs, and it would block the second run
        // too.
        if (Directory.Exists(PartOf(largest)))
            Directory.Delete(PartOf(largest));
        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.Read(AssetBundleDownloadManager.ByteSize(total - whole));
        // Taken before the download is confirmed, so the difference below is what the second run
        // sends.
        var sent = line.Sent;
        await player.Tap("btnYes");
        await player.WaitFor(static () => Downloads.IsDownloaded(eDownloadType.InApp), "the rest");
        Assert.Equal((total, total - kept), (AssertWhole(), line.Sent - sent));
        Assert.DoesNotContain(eDownloadType.InApp, Downloads.NeedsUpdateTypes());
    }

    static string PartOf(Bundle bundle) =>
        Path.Combine(RemoteAssets.CacheFolders[0], bundle.Hash[..2], bundle.Hash + ".part");

    /// <summary>Every file that has a bundle's name is that bundle; gives their size.</summary>
    static long AssertWhole()
    {
        // A finished file is named after its hash and has no extension, which sets it apart from a
        // .part file.
        var named = Cached.Where(static file => file.Extension == "").ToList();
        Assert.All(named, static file =>
            Assert.Equal(file.Name, Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file.FullName)))));
        return named.Sum(static file => file.Length);
    }

    async Task Suffer(TestPlayer player, Fault fault)
    {
        // Has to be in place before the tap, as this fault is met before the size question
        // appears. Room for the bundles plus two billion bytes is still refused.
        if (fault == Fault.NoRoom)
            Device.Disk = static () => 2_000_000_000 + total;
        await player.Tap("btnTapStart");
        if (fault == Fault.NoRoom)
            return;
        await player.Read(AssetBundleDownloadManager.ByteSize(total));
        await player.Wait(0.5);
        if (fault == Fault.Refused)
        {
            await player.Back();
            return;
        }
        Prepare(fault);
        await player.Tap("btnYes");
        if (fault is Fault.ServerGone or Fault.Killed)
        {
            // The line holds at half of the largest bundle. Waiting for a part file with content
            // makes sure that there is something to resume.
            await player.WaitFor(() => line.IsHolding
                && Cached.Any(static file => file is { Extension: ".part", Length: > 0 }), "half of a file");
            // The restart comes while the line still holds, so the game dies in the middle of a
            // file; cutting the line afterwards releases the old connections.
            if (fault == Fault.Killed)
                await player.RestartGame();
            line.IsDown = true;
            await player.WaitFor(() => Cached.All(IsClosed), "the connections to end");
        }
        await player.WaitFor(static () => !Downloads.IsDownloading, "the run to end");
    }

    void Prepare(Fault fault)
    {
        // Counts the bytes of the largest bundle alone, because the || below skips the addition
        // for other files. It is not set back, so a further request for that file is hit from its
        // first piece.
        var passed = 0L;
        if (fault == Fault.DiskFills)
        {
            // A folder in the file's place makes the write fail as a full disk does.
            Directory.CreateDirectory(PartOf(largest));
            // Lowered only now, after the size question, so that the shortage is met during the
            // run and not before it.
            Device.Disk = static () => 4096;
        }
        else
            line.Meddle = (context, piece) =>
            {
                if (!context.Request.Path.Value!.EndsWith(largest.File, StringComparison.Ordinal)
                    || (passed += piece.Length) < largest.Size / 2)
                    return;
                if (fault == Fault.CutFile)
                    context.Abort();
                else if (fault == Fault.WrongHash)
                    piece.Span[0] ^= 1;
                else
                    line.HoldsAfter = 0;
            };
    }

    /// <summary>
    /// What a killed program was writing is nobody's any more; here its threads need a moment to notice.
    /// </summary>
    static bool IsClosed(FileInfo file)
    {
        try
        {
            // OpenRead does not share the file with writers, so it throws while one has it open. A
            // file that vanished since the listing throws as well, and the caller's next poll
            // lists the folder again.
            file.OpenRead().Dispose();
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
