using Google.Protobuf;
using Google.Protobuf.Collections;

namespace Nerith.Networking;

/// <summary>
/// The operations of the game server. Each builds a request; subscribing to the request sends it. Requests go out
/// one at a time, in the order in which they were subscribed to.
/// </summary>
public static partial class API
{
    static readonly Queue<IRequestObject> queue = new();
    static IRequestObject? running;

    /// <summary>Whether a request is under way, which includes the time that its dialogs wait for the player.</summary>
    public static bool IsRunning => running is not null;

    /// <summary>Hangs the queue into the frame, once for each start of the game.</summary>
    public static void Start()
    {
        ClearRequestQueue();
        Loop.On(Phase.Update, Pump);
    }

    public static void Enqueue(IRequestObject request) => queue.Enqueue(request);

    /// <summary>Drops all requests for the return to the title. No answer that is still to come reaches anyone.</summary>
    public static void ClearRequestQueue()
    {
        var dropped = running is null ? queue.ToList() : [running, .. queue];
        queue.Clear();
        running = null;
        dropped.ForEach(static request => request.Cancel());
    }

    internal static void Begin(IRequestObject request) =>
        running = running is null ? request : throw new InvalidOperationException("Already running!");

    /// <summary>Lets the next request start. A request that was dropped has no hold on the one that runs now.</summary>
    internal static void End(IRequestObject request)
    {
        if (running == request)
            running = null;
    }

    static void Pump()
    {
        while (running is null && queue.TryDequeue(out var next))
            if (!next.IsCanceled)
            {
                next.Run();
                return;
            }
    }

    /// <param name="attempts">How often the request is sent when the server does not answer; 1 leaves the failure to the caller.</param>
    static RequestObject<T> Post<T>(string path, IMessage body, MessageParser<T> answer, int attempts = RequestObject.DefaultAttempts) where T : IMessage<T> =>
        new(Environment.GameServerURLRoot + path, body, answer, attempts: attempts);

    /// <summary>Ids for a request. An empty place, which is 0 on this side, is -1 over there.</summary>
    static IEnumerable<int> Ids(IEnumerable<int> ids) => ids.Select(static id => id == UI.Parameter.REMOVAL_INVENTORY_ID ? -1 : id);
}
