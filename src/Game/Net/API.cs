using Google.Protobuf;

namespace Nerith.Networking;

/// <summary>The operations of the game server. Each builds a request; subscribing to the request sends it.</summary>
public static partial class API
{
    static readonly PerLogin<RequestQueue> queue = new(static () => new RequestQueue());

    /// <summary>Whether a request is running or one of its dialogs waits for the player.</summary>
    public static bool IsRunning => queue.Value.IsRunning;

    /// <summary>Cancels all requests, the running one too.</summary>
    public static void ClearRequestQueue() => queue.Reset();

    internal static RequestQueue Queue => queue.Value;

    /// <summary>
    /// An operation that may change the player's record. Once it has been sent, it runs to its end even if nobody waits
    /// for the answer.
    /// </summary>
    /// <param name="attempts">How often the request is sent when the server does not answer; 1 leaves the failure to the caller.</param>
    static RequestObject<T> Post<T>(string path, IMessage body, MessageParser<T> answer,
        int attempts = RequestObject.DefaultAttempts)
        where T : IMessage<T> =>
        new(Environment.GameServerURLRoot + path, body, answer, attempts: attempts);

    /// <summary>
    /// An operation that takes something from the player. What leads to it is a button with <c>costs="true"</c>, so that
    /// keys don't begin there; the log names one that lacks the mark.
    /// </summary>
    static RequestObject<T> Spend<T>(string path, IMessage body, MessageParser<T> answer,
        int attempts = RequestObject.DefaultAttempts)
        where T : IMessage<T> =>
        new(Environment.GameServerURLRoot + path, body, answer, attempts: attempts, spends: true);

    /// <summary>An operation that changes nothing. It is cancelled when nobody waits for its answer any more.</summary>
    static RequestObject<T> Read<T>(string path, IMessage body, MessageParser<T> answer,
        int attempts = RequestObject.DefaultAttempts)
        where T : IMessage<T> =>
        new(Environment.GameServerURLRoot + path, body, answer, attempts: attempts, changesRecord: false);

    /// <summary>Ids for a request. An empty place is 0 in the game and −1 for the server.</summary>
    static IEnumerable<int> Ids(IEnumerable<int> ids) =>
        ids.Select(static id => id == UI.Parameter.REMOVAL_INVENTORY_ID ? -1 : id);
}
