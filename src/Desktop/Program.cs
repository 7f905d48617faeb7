using Nerith;
using Nerith.Desktop;
#if DEBUG
using Nerith.Developer;
#endif
using Nerith.Engine;
using Nerith.Formats;
using Nerith.General;
using Nerith.Server;
using Nerith.Title;

// The window belongs to the first thread, so nothing here awaits.
IDisposable? claim = null;
GameServer? server = null;
try
{
    claim = DataFolder.Claim();
    Application.Prepare();
    UnusedTypes.Load();
    var starting = Deployment.Current.IsLocal ? Task.Run(StartServer) : null;
    using var display = Display.Open(Nerith.Environment.ApplicationTitle, (int)Canvas.Reference.X, (int)Canvas.Reference.Y);
    display.SetIcon(ContentFolder.FileAt("Pictures/Icon/miravale.png")!);
    Speakers.Open();
    server = starting?.GetAwaiter().GetResult();
    if (server is not null)
    {
        Nerith.Environment.Server = server.Address;
        MendedFiles.RecordsAreOf = server.RestoredFrom;
        Registrant.Recall(server.Recognise);
    }

    Loop.Start();
#if DEBUG
    Log.Sink = static (_, text) => Console.Error.WriteLine(text);
    Authors.WatchContent();
    ContentWatch.Start();
    DeveloperMenu.Start();
#endif
    var title = Application.Start();
    Pace.RunUntilQuit();
    Loop.Stop();
    return title.Error is { } fault ? throw new InvalidDataException(fault.Message, fault) : 0;
}
catch (Exception error)
{
    Fault.Tell(error);
    return 1;
}
finally
{
    Speakers.Close();
    SynchronizationContext.SetSynchronizationContext(null);
    server?.DisposeAsync().AsTask().Wait();
    claim?.Dispose();
}

static Task<GameServer> StartServer()
{
    var folder = Directory.CreateDirectory(DataFolder.At("Server")).FullName;
    return GameServer.Start(
        new ServerOptions(
            ContentFolder.Public, Path.Combine(folder, "players.db"), Throttle: DownloadThrottle.Broadband,
            HasResidents: true, KeepsCopy: true));
}
