using Nerith.Master;
using Nerith.Networking;

namespace Nerith.General;

/// <summary>
/// The tables of the game: three files that the server publishes, fetched anew with every login. Rows are shared and
/// read-only. What is derived from the tables is dropped with them.
/// </summary>
public sealed partial class MasterData
{
    const int DownloadTimeoutSec = 60;
    const int MasterDataSplitCount = MasterFiles.Count;
    const long NEED_DISK_SPACE_SIZE = 3 * GameDefine.MiB;

    static readonly PerGame<MasterData> instance = new(static () => new MasterData());
    static readonly PerGame<MasterTables> tables = new(static () => new((new(), new(), new())));

    Observable<Unit>? loading;

    MasterData() => PerLogin.OnEnd(Reset);

    public static MasterData Instance => instance.Value;

    /// <summary>Whether the tables of this login are there.</summary>
    public bool Loaded { get; private set; }

    /// <summary>The tables as the rules take them.</summary>
    public static MasterTables Tables
    {
        get => tables.Value;
        private set => tables.Value = value;
    }

    static Derived derived => Tables.Derive(static _ => new Derived());
    static MasterData0 Data0 => Tables.File0;
    static MasterData1 Data1 => Tables.File1;
    static MasterData2 Data2 => Tables.File2;

    /// <summary>
    /// Fetches and reads the three files, and loads the catalogue of bundles that belongs to them. Callers during a
    /// load wait for it. After a failure, a dialog lets the player retry or leads to the title, and the stream delivers
    /// nothing.
    /// </summary>
    public Observable<Unit> Load()
    {
        if (Loaded)
            return Observable.Return(Unit.Default);
        return loading ??= Environment.GetURL()
            .SelectMany(environment =>
            {
                ResourceLoader.LoadCatalog(environment.AssetbundleEndpoint);
                return Download(environment);
            })
            .SelectMany(static _ => Read())
            .Do(onDispose: () => loading = null)
            .Publish().RefCount();
    }

    /// <summary>
    /// Fetches the tables again if the server names an event as running that does not run by the present tables. A
    /// round or a season has turned since the login then.
    /// </summary>
    public static Observable<Unit> CatchUp(IEnumerable<int> runningEvents) =>
        runningEvents.Select(GetMEvent).OfType<MEvent>().All(static row => TimeEx.IsWithInPeriod(row.StartAt, row.EndAt))
            ? Observable.Return(Unit.Default)
            : Environment.GetURL().SelectMany(static environment => Download(environment)).SelectMany(static _ => Read());

    /// <summary>
    /// Deletes the files, so that the next load fetches them again. Until then, lookups answer from the old tables.
    /// </summary>
    public void Reset()
    {
        Loaded = false;
        RemoveAllLocalMasterDataFile();
    }

    /// <summary>Replaces all tables, together with everything derived from them.</summary>
    internal static void Install(MasterData0 file0, MasterData1 file1, MasterData2 file2) =>
        Tables = new((file0, file1, file2));

    /// <summary>Replaces all tables by those of the three files. If one can't be read, the old tables stay.</summary>
    internal static void Install(string path0, string path1, string path2) =>
        Tables = new(new MasterFiles(RequestKeys.LocalMasterKey, RequestKeys.LocalMasterIv).Read(path0, path1, path2));

    static Observable<Unit> Download(Api.Env.ResponseGetUrl environment)
    {
        string[] addresses =
            [environment.Masterdata0Endpoint, environment.Masterdata1Endpoint, environment.Masterdata2Endpoint];
        if (DiskSpace.FreeSize is >= 0 and < NEED_DISK_SPACE_SIZE)
        {
            Log.Error(new DiskspaceShortageException(NEED_DISK_SPACE_SIZE, DiskSpace.FreeSize), "Master data");
            return ErrorHandler.WaitInputStreamToTitle<Unit>((int)ErrorCode.DiskSpaceShortage,
                DiskSpace.Explain(DiskSpace.Missing(NEED_DISK_SPACE_SIZE)));
        }
        RemoveAllLocalMasterDataFile();
        var all = Observable.Zip(addresses.Select(static (address, i) =>
            HTTPRequestUtil.Download(address, PathOf(i), DownloadTimeoutSec).TakeLast(1)))
                .Select(static _ => Unit.Default);
        return all.Catch((Exception error) => error switch
        {
            TimeoutException => Retry(ErrorCode.ConnectionTimeout, error),
            CanNotReachableException => Retry(ErrorCode.ConnectionNotReachable, error),
            _ => Fail(ErrorCode.UnknownError, error)
        });

        Observable<Unit> Retry(ErrorCode code, Exception error)
        {
            Log.Warn($"Master data: {error.Message}");
            return ErrorHandler.WaitSelectionStreamToTitleOrRetry(code, Observable.Defer(() => Download(environment)));
        }
    }

    static Observable<Unit> Read()
    {
        try
        {
            Install(PathOf(0), PathOf(1), PathOf(2));
            Instance.Loaded = true;
            return Observable.Return(Unit.Default);
        }
        catch (Exception error)
        {
            RemoveAllLocalMasterDataFile();
            return Fail(ErrorCode.MasterLoadFailed, error);
        }
    }

    static void RemoveAllLocalMasterDataFile()
    {
        for (var i = 0; i < MasterDataSplitCount; i++)
        {
            try
            {
                if (File.Exists(PathOf(i)))
                    File.Delete(PathOf(i));
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error($"File削除に失敗({PathOf(i)}): {error.Message}");
            }
        }
    }

    /// <summary>
    /// The files have fixed names, so that no address from outside can decide where a file is written.
    /// </summary>
    static string PathOf(int index) => DataFolder.At($"masterdata/{index}");

    static Observable<Unit> Fail(ErrorCode code, Exception error)
    {
        Log.Error(error, "Master data");
        return ErrorHandler.WaitInputStreamToTitle<Unit>(code);
    }

    /// <summary>What is derived from the tables on demand.</summary>
    sealed class Derived
    {
        public readonly Dictionary<int, IReadOnlyList<MHeartScope>> HeartScopes = [];
        public readonly BuiltTable<MCommentWordData> CommentWords = new(MakeCommentWords, static row => row.ID);
        public IReadOnlyList<MHeroineScenario>? ScenariosByNumber;
    }
}
