using Nerith.Networking;

namespace Nerith.Game.Tests;

/// <summary>Lets a piece of the game run against a server, frame by frame, until what it waits for has come.</summary>
static class Online
{
    /// <summary>Plays as a device of its own that knows the server at this address.</summary>
    public static Task<T> Play<T>(string server, Func<Task<T>> play) => GameThread.Run(() =>
    {
        var folder = Directory.CreateTempSubdirectory("player").FullName;
        var before = Environment.Server;
        try
        {
            DataFolder.Use(folder);
            Environment.Server = server;
            Loop.Start();
            var playing = play();
            for (var since = DateTime.UtcNow; !playing.IsCompleted; Thread.Sleep(1))
            {
                Loop.Step(1 / 30f);
                if (DateTime.UtcNow - since > TestPlayer.LongestLoading)
                    throw new TimeoutException("The game still waits.");
            }
            return playing.GetAwaiter().GetResult();
        }
        finally
        {
            API.ClearRequestQueue();
            Loop.Stop();
            Environment.Server = before;
            Directory.Delete(folder, recursive: true);
        }
    });
}
