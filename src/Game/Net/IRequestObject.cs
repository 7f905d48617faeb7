using Google.Protobuf;

namespace Nerith.Networking;

/// <summary>What the queue needs to know of a request.</summary>
public interface IRequestObject
{
    /// <summary>Whether the request was cancelled, so that the queue skips it.</summary>
    bool IsCanceled { get; }

    /// <summary>Whether the call is declared to take something from the player.</summary>
    bool Spends => false;

    void Run();

    void Cancel();
}

/// <summary>The report of a battle's end, which is on its way before anybody waits for its answer.</summary>
public interface IReport
{
    /// <summary>What is sent, so that it can be repeated after a restart.</summary>
    SentCall Call { get; }

    /// <summary>Subscribing sends the call, once; later subscribers get the same answer.</summary>
    Observable<IMessage> Answer { get; }
}
