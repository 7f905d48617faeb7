using System.Runtime.InteropServices;
using Microsoft.Extensions.Configuration;
using Microsoft.Extensions.Logging;

namespace Nerith.Server;

/// <summary>The server as a program of its own, for any number of games.</summary>
static class Program
{
    const string Usage =
        "Usage: --data FOLDER [--urls http://127.0.0.1:5100] [--files FOLDER] [--log Debug|Information|Warning] [--development true]";

    static async Task<int> Main(string[] arguments)
    {
        var settings = new ConfigurationBuilder().AddCommandLine(arguments).Build();
        if (settings["data"] is not { } data
            || !Enum.TryParse(settings["log"] ?? "Information", ignoreCase: true, out LogLevel level))
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        using var logs = LoggerFactory.Create(logging => logging
            .SetMinimumLevel(level)
            .AddFilter("Microsoft", LogLevel.Warning)
            .AddSimpleConsole(static console =>
            {
                console.SingleLine = true;
                console.TimestampFormat = "yyyy-MM-dd HH:mm:ss ";
            }));
        var log = logs.CreateLogger(typeof(Program));
        try
        {
            var files = settings["files"] ?? ContentFolder.Public;
            if (!MasterRows.AreIn(files))
                throw new FileNotFoundException(
                    $"{files} has no master data. Build the game, or name its public folder with --files.");
            var database = Path.Combine(Directory.CreateDirectory(data).FullName, "players.db");
            await using var server = await GameServer.Start(
                new ServerOptions(files, database, settings["urls"] ?? "http://127.0.0.1:5100", Logs: logs, HasResidents: true,
                    IsForDevelopment: settings["development"] == "true"));
            log.LogInformation("Listening at {Address}; the players are kept in {Database}.", server.Address, database);
            await Interruption();
            log.LogInformation("Stopping.");
            return 0;
        }
        catch (Exception error)
            when (error is IOException or InvalidDataException or UnauthorizedAccessException or FormatException)
        {
            log.LogCritical("{Reason}", error.Message);
            return 1;
        }
    }

    static async Task Interruption()
    {
        var interrupted = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var byKey = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var bySystem = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        await interrupted.Task;

        void Stop(PosixSignalContext signal)
        {
            signal.Cancel = true;
            interrupted.TrySetResult();
        }
    }
}
