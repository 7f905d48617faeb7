using Google.Protobuf;
using Nerith.Api.User;

namespace Nerith.Server.Tests;

/// <summary>Calls operations as a game would, and looks at its player behind the server's back.</summary>
sealed class Device(Testbed server, string? id = null)
{
    public string Id { get; } = id ?? Guid.NewGuid().ToString();

    public UserData User => Read(static player => player.User);

    /// <summary>Who the device is for one call. The same visitor again is the same call again.</summary>
    public Visitor Visit(string signed = "")
    {
        var now = server.Now.ToUnixTimeSeconds();
        return new(server.Dispatcher.Realm, Id, Cipher.NewIv(), now) { Signature = Realm.Hash($"{signed}-{now}") };
    }

    public T Call<T>(string path, IMessage request, Visitor? visitor = null) where T : IMessage, new()
    {
        var answer = new T();
        answer.MergeFrom(Send(path, request, visitor));
        return answer;
    }

    /// <summary>
    /// Why the server refuses a call, or null. A refusal must leave no trace in the database, unless it says so.
    /// </summary>
    public GameError? Refusal(string path, IMessage request, Visitor? visitor = null)
    {
        var before = Everything();
        try
        {
            Send(path, request, visitor);
            return null;
        }
        catch (GameError error)
        {
            return error.KeptChange is not null || Everything().SequenceEqual(before) ? error
                : throw new InvalidOperationException($"\"{path}\" refused with \"{error.Message}\", and yet changed something.");
        }
    }

    public T Read<T>(Func<Player, T> read) => server.Dispatcher.Run(() =>
    {
        var realm = server.Dispatcher.Realm;
        realm.Clear();
        var result = read(Visit().Player);
        realm.Save();
        return result;
    }).GetAwaiter().GetResult();

    public void Change(Action<Player> change) => Read(player =>
    {
        change(player);
        return player;
    });

    public byte[] Send(string path, IMessage request, Visitor? visitor) =>
        Task.Run(() => server.Dispatcher.Call(visitor ?? Visit(), "api/" + path, request.ToByteArray())).GetAwaiter()
            .GetResult();

    List<string> Everything() =>
        server.Database.Rows($"SELECT hex(body) FROM records UNION ALL SELECT body FROM states",
            static row => row.GetString(0));
}
