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

    /// <summary>Sends the call. Who subscribes to it later gets the same answer.</summary>
    void Send();
}
