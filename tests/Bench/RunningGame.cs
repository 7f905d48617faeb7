using Nerith.Formats;
using Nerith.General;
using Nerith.Server;

namespace Nerith.Bench;

/// <summary>The whole game with its server, on the device of a <see cref="Regular"/>, just before the title opens.</summary>
sealed class RunningGame : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("bench");
    readonly Display display;

    public RunningGame()
    {
        DataFolder.Use(folder.FullName);
        Log.Sink = static (level, text) => Console.Error.Write(level == LogLevel.Error ? text + "\n" : "");
        Application.Prepare();
        Server = Task.Run(() => GameServer.Start(
            new ServerOptions(ContentFolder.Public, DataFolder.At("players.db"), HasResidents: true))).Result;
        Environment.Server = Server.Address;
        display = Display.Open("Bench", (int)Canvas.Reference.X, (int)Canvas.Reference.Y, hidden: true);
        Loop.Start();
        var settling = Routine.Start(Regular.Settle());
        PlayUntil(() => settling.IsDone);
    }

    public GameServer Server { get; }

    /// <summary>Without drawing; afterwards, frames are drawn.</summary>
    public void PlayUntil(Func<bool> isThere)
    {
        var limit = DateTime.UtcNow.AddMinutes(2);
        for (Loop.IsDrawing = false; !isThere(); Thread.Sleep(5))
        {
            if (DateTime.UtcNow > limit)
                throw new TimeoutException($"The game does not get past the scene \"{Scenes.Active.Name}\".");
            Loop.Step(1 / 30f);
        }
        Loop.IsDrawing = true;
    }

    public void Dispose()
    {
        Loop.Stop();
        display.Dispose();
        Task.Run(() => Server.DisposeAsync().AsTask()).Wait();
        folder.Delete(recursive: true);
    }
}
