using Google.Protobuf;

namespace Nerith.Networking;

/// <summary>The operations of the game server. Each builds a request; subscribing to the request sends it.</summary>
public static partial class API
{
    static readonly PerLogin<RequestQueue> queue = new(static () => new RequestQueue());

    /// <summary>Whether a request is under way, which includes the time that its dialogs wait for the player.</summary>
    public static bool IsRunning => queue.Value.IsRunning;

    /// <summary>Drops all requests, also the one that is under way.</summary>
    public static void ClearRequestQueue() => queue.Reset();

    internal static RequestQueue Queue => queue.Value;

    /// <summary>An operation that may change the player's record. Once sent it is seen to its end, whoever has asked.</summary>
    /// <param name="attempts">How often the request is sent when the server does not answer; 1 leaves the failure to the caller.</param>
    static RequestObject<T> Post<T>(string path, IMessage body, MessageParser<T> answer, int attempts = RequestObject.DefaultAttempts)
        where T : IMessage<T> =>
        new(Environment.GameServerURLRoot + path, body, answer, attempts: attempts);

    /// <summary>An operation that gives the player nothing and takes nothing. It is dropped when nobody waits for its answer any more.</summary>
    static RequestObject<T> Read<T>(string path, IMessage body, MessageParser<T> answer, int attempts = RequestObject.DefaultAttempts)
        where T : IMessage<T> =>
        new(Environment.GameServerURLRoot + path, body, answer, attempts: attempts, changesRecord: false);

    /// <summary>Ids for a request. An empty place, which is 0 on this side, is -1 over there.</summary>
    static IEnumerable<int> Ids(IEnumerable<int> ids) => ids.Select(static id => id == UI.Parameter.REMOVAL_INVENTORY_ID ? -1 : id);
}
