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

    /// <param name="attempts">How often the request is sent when the server does not answer; 1 leaves the failure to the caller.</param>
    static RequestObject<T> Post<T>(string path, IMessage body, MessageParser<T> answer, int attempts = RequestObject.DefaultAttempts)
        where T : IMessage<T> =>
        new(Environment.GameServerURLRoot + path, body, answer, attempts: attempts);

    /// <summary>Ids for a request. An empty place, which is 0 on this side, is -1 over there.</summary>
    static IEnumerable<int> Ids(IEnumerable<int> ids) => ids.Select(static id => id == UI.Parameter.REMOVAL_INVENTORY_ID ? -1 : id);
}
